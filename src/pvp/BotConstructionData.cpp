/*
 * Loads the rows that tie a range of talent to a rarity and a tier, and builds a bot's superstar
 * from them.
 */
#include "pvp/BotConstructionData.h"

#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

TABLE(BotConstructionDataManager, "db_BotConstruction.json", TableFormat::OldJson)
COLUMNS(BotConstructionData)
{
    COLUMN("ID", ID)
    COLUMN("TalentScoreMin", TalentScoreMin)
    COLUMN("TalentScoreMax", TalentScoreMax)
    COLUMN("Rarity", Rarity)
    Tier = record.Member("Tier", WrestlerTier::Bronze);
}

Ptr<WrestlerItem> BotConstructionDataManager::BuildBaseSuperStar(
    std::string_view table, std::string_view superstar, int talent, const List<Ptr<AbilityItem>>& moves) const
{
    const Ptr<WrestlerData> named = WrestlerDataManager::Instance().GetData(superstar);
    const Ptr<BotConstructionData> rung = Find(
        [&](const BotConstructionData& row) { return row.ID == table && row.TalentScoreMin <= talent && talent <= row.TalentScoreMax; });
    if (!named || !rung) return nullptr;
    // The superstar asked for only gives its group; the form used is one in that group with the
    // rung's rarity and tier, so it may be another row than the named one.
    const Ptr<WrestlerData> form = WrestlerDataManager::Instance().Find([&](const WrestlerData& row) {
        return row.SSGroup() == named->SSGroup() && row.Rarity() == rung->Rarity && row.Tier() == rung->Tier;
    });
    if (!form) return nullptr;
    // An empty list picks the constructor that takes no moves.
    return moves.empty() ? New<WrestlerItem>(form, 0) : New<WrestlerItem>(form, moves, 0);
}
