#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include <string_view>

class RewardEntry;

// What a gacha or a quest can give. It is only for display: the server draws.
class GachaWeightTable {
public:
    List<Ptr<RewardEntry>> AllPossibleRewards(int leagueLevel) const
    {
        NOT_BUILT();
        return {};
    }
};

class GachaWeightDataManager {
public:
    static GachaWeightDataManager& Instance()
    {
        static GachaWeightDataManager instance;
        return instance;
    }
    Ptr<GachaWeightTable> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
};
