#include "factions/members/FactionPerksData.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "ui/text/Grouped.h"

TABLE(FactionPerksDataManager, "db_FactionPerks.json", TableFormat::OldJson)
COLUMNS(FactionPerkDataItem)
{
    COLUMN("Level", ID, "1")
    COLUMN("Desc", Description)
    COLUMN("Unlocks", Unlocks)
    COLUMN("Exp", Exp, 999999)
    for (const std::string& item : Split(Unlocks, ',')) {
        if (item.empty()) continue;
        const size_t colon = item.find(':');
        if (colon == std::string::npos) throw FormatError("an unlock of a faction's level without a count: " + item);
        UnlockDataEntries.Add({std::string(Trim(item.substr(0, colon))), ParseNumber<int>(item.substr(colon + 1))});
    }
    const std::string rewards = record.Text("RewardID");
    if (rewards.empty()) return;
    RewardIDs = Split(rewards, ',');
    for (const std::string& count : Split(record.Text("RewardQuantity"), ',')) RewardQuantities.Add(ParseNumber<int>(count));
}

// ---- Sums over the levels

void FactionPerksDataManager::Clear()
{
    DataManager::Clear();
    LevelMax = 0;
    ExpTableToNext.clear();
    ExpTableAccumurate.clear();
    AccumulatedPerks.clear();
}

void FactionPerksDataManager::Init()
{
    if (!AccumulatedPerks.empty() || GetDataCount() == 0) return;
    const size_t count = size_t(GetDataCount());
    ExpTableToNext.resize(count);
    for (const Ptr<FactionPerkDataItem>& row : GetDatabase()) {
        const int level = TFUtils::GetIntValue(row->ID);
        if (level < 1 || level > int(count)) continue; // there is no place for it
        ExpTableToNext[size_t(level - 1)] = row->Exp;
        LevelMax = std::max(LevelMax, level);
    }
    // The first level costs nothing, whatever its row says.
    int64_t exp = 0;
    Map<std::string, int> perks;
    for (size_t i = 0; i < count; ++i) {
        if (i > 0) exp += ExpTableToNext[i];
        ExpTableAccumurate.Add(Saturate<int>(exp));
        for (const FactionPerkDataItem::Unlock& unlock : GetDatabase()[i]->UnlockDataEntries)
            perks.Set(unlock.Item, perks.Get(unlock.Item) + unlock.Count);
        AccumulatedPerks.Add(perks);
    }
}

Ptr<FactionPerkDataItem> FactionPerksDataManager::GetPerkByLevel(int level) const
{
    return Find([level](const FactionPerkDataItem& row) { return TFUtils::GetIntValue(row.ID) == level; });
}

int FactionPerksDataManager::GetFactionLevelFromExp(int exp)
{
    Init();
    int level = 0;
    while (level < ExpTableAccumurate.Count() && (level == 0 || exp >= ExpTableAccumurate[size_t(level)])) ++level;
    return level;
}

int FactionPerksDataManager::GetFactionExpMax()
{
    Init();
    return ExpTableAccumurate.empty() ? std::numeric_limits<int>::max() : ExpTableAccumurate.back();
}

const Map<std::string, int>* FactionPerksDataManager::GetPerksForLevel(int level)
{
    Init();
    if (AccumulatedPerks.empty()) return nullptr;
    return &AccumulatedPerks[size_t(std::clamp(level, 1, AccumulatedPerks.Count()) - 1)];
}

bool FactionPerksDataManager::HasRoleAtLevel(std::string_view role, int level)
{
    const Map<std::string, int>* perks = GetPerksForLevel(level);
    return perks && perks->Get(role) > 0;
}

// ---- As the screens show it

std::string FactionPerksDataManager::GetFactionExpStrings(int exp, int toNext)
{
    return toNext < 1 ? ZQXLocalization::Get("!!MAX") : Grouped(exp) + " / " + Grouped(toNext);
}
float FactionPerksDataManager::GetFactionExpPercent(int exp, int toNext) { return toNext < 1 ? 1 : float(exp) / float(toNext); }
