#pragma once
#include "app/home/HomeTutorialTrigger.h"

class Any;

// Explains leagues to new players, then the daily missions.
class LeagueTutorialTrigger : public HomeTutorialTrigger {
    COMPONENT(LeagueTutorialTrigger, HomeTutorialTrigger)
public:
    void TriggerTutorials() override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnMissionsRevealed(const Any&) { TriggerTutorials(); }
};
