#pragma once
#include "data/DataManager.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

// Which rung bots of a range of talent stand on. Rows with the same id make a table.
class BotConstructionData {
public:
    void Populate(const Record& record);

    std::string ID;
    int TalentScoreMin = 0, TalentScoreMax = 0; // both count as inside
    int Rarity = 0;
    WrestlerTier Tier = WrestlerTier::Bronze;
};

class BotConstructionDataManager : public DataManager<BotConstructionData> {
    TABLE_MANAGER(BotConstructionDataManager)
public:
    // The superstar on the rung for that talent, still without levels. None when there is no such rung. Without moves it has its own.
    Ptr<WrestlerItem> BuildBaseSuperStar(
        std::string_view table, std::string_view superstar, int talent, const List<Ptr<AbilityItem>>& moves = {}) const;
};
