#pragma once
#include "engine/scene/Component.h"

// On the home: shows that the day's rewards can be claimed, or counts down to the next ones.
class HomeDailyRewardButton_R52 : public Component {
    COMPONENT(HomeDailyRewardButton_R52, Component)
public:
    void UpdateDailyRewardState();
};
