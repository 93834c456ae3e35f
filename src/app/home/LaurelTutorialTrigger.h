#pragma once
#include "app/home/HomeTutorialTrigger.h"

// Explains the manager's rewards when the first one can be claimed.
class LaurelTutorialTrigger : public HomeTutorialTrigger {
    COMPONENT(LaurelTutorialTrigger, HomeTutorialTrigger)
public:
    void TriggerTutorials() override;
};
