#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class RewardEntry;

// A currency among the rewards of daily missions and of the calendar.
class CurrencyTileDailyMissionScript : public Component {
    COMPONENT(CurrencyTileDailyMissionScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void OnClickDefault(Ref<CurrencyTileDailyMissionScript> tile);
    Callback<Ref<CurrencyTileDailyMissionScript>> OnClickCallback;
};
