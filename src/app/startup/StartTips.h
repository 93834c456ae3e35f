#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// Hints that take turns in the label beside it while the game starts. They are among the shipped texts: the tables are not there yet.
class StartTips : public Component {
    COMPONENT(StartTips, Component)
public:
    void OnEnabled() override;

    List<std::string> keys;
    float interval = 5; // s

private:
    Routine TakeTurns();
};
