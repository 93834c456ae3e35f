#include "factions/headquarters/FactionTiersData.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

BATCH_TABLE(61, FactionTiersDataManager, "db_FactionTiers.json", TableFormat::NewJson)
TABLE(FactionInventorySourceDataManager, "db_FactionInventorySource.json", TableFormat::NewJson)

// "5,10". Screens read them side by side with their items, so there are always as many as of those.
static List<int> ReadQuantities(std::string_view text, size_t itemCount)
{
    List<int> quantities;
    if (itemCount == 0) return quantities;
    for (const std::string& number : Split(text, ',')) quantities.Add(ParseNumber<int>(number));
    quantities.resize(itemCount);
    return quantities;
}

// ---- Tiers

COLUMNS(FactionTiersData)
{
    COLUMN("ID", ID, "0")
    COLUMN("TierName", TierName)
    COLUMN("LevelUnlock", LevelUnlock)
    COLUMN("MissionSlots", MissionSlots)
    COLUMN("SSPerMission", SSPerMission)
    COLUMN("XpMultiplier", XpMultiplier, 1)
    COLUMN("UpgradeItemType", UpgradeItemType)
    COLUMN("BOTierLimit", BOTierLimit, 1)
    COLUMN("gate", gate)
    UpgradeItemValue = ReadQuantities(record.Text("UpgradeItemValue"), UpgradeItemType.size());
    BOTierLimit = ToInt(BOTierLimit + 1.0); // the file counts from 0
}

Ptr<FactionTiersData> FactionTiersDataManager::GetTier(int level)
{
    Ptr<FactionTiersData> highest;
    for (const Ptr<FactionTiersData>& tier : GetDatabase())
        if (tier->LevelUnlock <= level && (!highest || tier->LevelUnlock >= highest->LevelUnlock)) highest = tier;
    return highest;
}

Ptr<FactionTiersData> FactionTiersDataManager::GetDataByUnlockLevel(int level) const
{
    return level == 1 ? GetData(0) : Find([&](const FactionTiersData& tier) { return tier.LevelUnlock == level; });
}

bool FactionTiersDataManager::isFactionAtTierUpLevel(int level) const { return level != 0 && level != 1 && GetDataByUnlockLevel(level); }

// ---- Where their items come from

COLUMNS(FactionInventorySourceData)
{
    const std::string source = record.Text("SourceType");
    const auto type = Parse<FactionInventorySourceType>(source, EnumText::AnyCase);
    if (!type) throw FormatError("there is no SourceType \"" + source + "\"");
    SourceType = *type;
    COLUMN("ID", ID, "0")
    COLUMN("ValueMin", ValueMin)
    COLUMN("ValueMax", ValueMax)
    COLUMN("RewardType", RewardIDs)
    COLUMN("gate", gate)
    for (std::string& id : RewardIDs) id = std::string(Trim(id));
    RewardQuantities = ReadQuantities(record.Text("RewardValue"), RewardIDs.size());
}

List<FactionInventorySourceType> FactionInventorySourceDataManager::GetSourceTypesForItem(std::string_view itemID)
{
    List<FactionInventorySourceType> types;
    for (const Ptr<FactionInventorySourceData>& source : GetDatabase())
        if (source->RewardIDs.Contains(itemID) && !types.Contains(source->SourceType)) types.Add(source->SourceType);
    return types;
}

List<Ptr<FactionInventorySourceData>> FactionInventorySourceDataManager::GetSourceDataByTypeForItem(
    std::string_view itemID, FactionInventorySourceType type)
{
    List<Ptr<FactionInventorySourceData>> sources;
    for (const Ptr<FactionInventorySourceData>& source : GetDatabase())
        if (source->SourceType == type && source->RewardIDs.Contains(itemID)) sources.Add(source);
    return sources;
}
