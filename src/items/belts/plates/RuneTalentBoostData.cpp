#include "items/belts/plates/RuneTalentBoostData.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "items/belts/plates/RuneItem_R39.h"

TABLE(RuneTalentBoostDataManager_R39, "db_RuneTalentBoost.json", TableFormat::OldJson)
COLUMNS(RuneTalentBoostData)
{
    COLUMN("ID", ID)
    COLUMN("TalentBoost", TalentBoost)

    const List<std::string> parts = Split(ID, '_');
    SlotID = parts[0];
    if (parts.size() > 1) TryParseNumber(parts[1], Star);
}

static bool HasLevel(const RuneTalentBoostData& row, int level) { return level >= 1 && level <= row.TalentBoost.Count(); }

int RuneTalentBoostDataManager_R39::GetTalentBoost(const RuneItem_R39& rune)
{
    if (!rune.data) return 0;
    const bool isSkill = rune.Type == RuneType::Skill; // these have neither stars nor levels
    const int star = isSkill ? 1 : rune.data->StarLvl();
    const int level = isSkill ? 1 : rune.Level;
    const Ptr<Row> row = GetData(Format("{0}_{1}", rune.data->SlotID, star));
    return row && HasLevel(*row, level) ? row->TalentBoost[size_t(level - 1)] : 0;
}

int RuneTalentBoostDataManager_R39::GetTalentBoost(std::string_view slotID, int level, int star) const
{
    const Ptr<Row> row = Find([&](const Row& candidate) { return candidate.SlotID == slotID && candidate.Star == star; });
    if (!row || row->TalentBoost.empty()) return 0;
    return HasLevel(*row, level) ? row->TalentBoost[size_t(level - 1)] : row->TalentBoost[0];
}
