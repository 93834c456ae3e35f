#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class RewardEntry;

// An older way to show what was won: rewards pass on two trays, and second outfits are counted as a currency. Templates may start it.
class GachaTray : public Component {
    COMPONENT(GachaTray, Component)
public:
    void InitCurrencyCounters(const List<Ptr<RewardEntry>>& entries);
    void Reset() {}

    Map<std::string, int64_t> currencyCounters; // what the player had before the pull
};
