#pragma once
#include "engine/scene/Component.h"

class RewardEntry;

// A poster or shard among the rewards of daily missions and of the calendar.
class PosterTileDailyMissionScript : public Component {
    COMPONENT(PosterTileDailyMissionScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void PopulateShard(const Ptr<RewardEntry>& reward);
};
