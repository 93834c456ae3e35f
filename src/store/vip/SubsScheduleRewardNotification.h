#pragma once
#include "engine/scene/Component.h"

// Tells on the home that rewards of a subscription wait.
class SubsScheduleRewardNotification : public Component {
    COMPONENT(SubsScheduleRewardNotification, Component)
public:
    void OnLeavingHome();
};
