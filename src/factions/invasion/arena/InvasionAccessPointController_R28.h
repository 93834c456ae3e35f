#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Text;

// On the home: how far the faction's invasion and feud are. A tap leads to the one that is on.
class InvasionAccessPointController_R28 : public Component {
    COMPONENT(InvasionAccessPointController_R28, Component)
public:
    ENUM_IN_CLASS(DisplayMode, COMING_SOON = 0, STARTING_SOON, LIVE, SEARCHING, IN_PROGRESS, OVER)

    void OnClickInvasion();

    void OnCreated() override;
    void OnEnabled() override;

private:
    // ---- The invasion
    bool InvasionDisplayCondition() const;
    void PopulateInvasionAP();
    void ShowInvasionTime();
    std::string TeamLine() const;
    void OnUpdateAccessPoint();
    void onGetServerStateCallback();
    void GoToInvasion();

    // ---- The feud
    DisplayMode CalcCurDisplayMode() const;
    void UpdateFF();

    Ref<SceneObject> invasionPanel, invasionGlowBlue, invasionGlowGreen;
    Ref<Text> teamName, invasionState, invasionTime;
    Ref<SceneObject> factionPanel, factionGlowBlue, factionGlowGreen;
    Ref<Text> factionState, factionTime;

    DateTime timeToNext; // to which the invasion counts down; not set: to nothing
    RoutineHandle m_waitingForNext;
};
