#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Any;

// Begins tutorials when the player comes home and their time has come. Each trigger tries its blocks whenever something
// happens that might allow them.
class HomeTutorialTrigger : public Component {
    COMPONENT(HomeTutorialTrigger, Component)
public:
    void OnCreated() override;
    void OnDestroyed() override;
    virtual void TriggerTutorials() = 0;

protected:
    // Nothing else asks for the player's attention on the home, and he has learned nothing since his last match.
    static bool IsHomeFree(std::string_view firstState);
    static bool IsDone(const char* block);
    static std::string FirstStateOf(const char* block); // by the table of tutorials
    static void Start(const std::string& block);

private:
    void OnShowHomeScreen(const Any& shown);
    void OnLeagueKnown();
    Routine TriggerOnceReady();

    RoutineHandle m_wait;
};
