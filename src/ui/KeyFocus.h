#pragma once
#include "engine/scene/Component.h"

// The button that the return key and the space bar press while the player has chosen no other one with the tab key. On what takes a
// tap anywhere they go on, and what a lesson waits for is one by itself.
class DefaultButton : public Component {
    COMPONENT(DefaultButton, Component)
public:
    bool isDefault = true; // buttons made of another one may take it back
};

// Chooses controls by keyboard, once per frame. What no finger could press can't be chosen either.
void ProcessKeyFocus();
