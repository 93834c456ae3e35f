#include "factions/invasion/InvasionBonusData.h"

PLAIN_TABLE(InvasionBonusDataManager, "db_InvasionBonus.json", TableFormat::OldJson)
PLAIN_TABLE(InvasionBonusLevelDataManager, "db_InvasionBonusLevel.json", TableFormat::OldJson)

DESCRIBE(InvasionBonusController_r28) {}

Ptr<InvasionBonusItem> InvasionBonusController_r28::GetBonusByID(const std::string&) const { return New<InvasionBonusItem>(); }

List<Ptr<InvasionBonusItem>> InvasionBonusController_r28::GetAllBonusesByCity(const std::string& cityId) const
{
    const auto bonus = New<InvasionBonusItem>();
    bonus->cityID = cityId;
    return {bonus};
}
