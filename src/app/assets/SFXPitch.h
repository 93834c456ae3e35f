#pragma once
#include "engine/scene/Component.h"

// Gives the sound of its object the next pitch of a group, each time that the object is switched on.
class SFXPitch : public Component {
    COMPONENT(SFXPitch, Component)
public:
    void OnEnabled() override;

    int pitch_group = 0;
    bool isAutoPlay = false;
};
