#include "items/belts/plates/RuneRarityData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Math.h"

TABLE(RuneRarityDataManager_R39, "db_BuffRuneRarities.json", TableFormat::Csv)
COLUMNS(RuneRarityData)
{
    COLUMN("ID", ID)
    COLUMN("MilestoneLvl", MilestoneLvls)
    COLUMN("SellPrice", m_sellingPrices)
    COLUMN("RemovalCost", m_removalCosts)
    COLUMN("UnlSecEffs", UnlockedSecondaryEffects)
    COLUMN("Name", m_name)
    COLUMN("Textures", Textures)
    Rarity = Parse(ID, RuneRarity::Common);
}

std::string RuneRarityData::Name() const { return ZQXLocalization::Get(m_name); }

int RuneRarityData::PriceForStar(const List<int>& prices, int star)
{
    return star >= 1 && star <= prices.Count() ? prices[size_t(star - 1)] : 0;
}

List<int> RuneRarityData::GetLevelUnlockSecondaryEffect() const
{
    const int skipped = std::clamp(UnlockedSecondaryEffects, 0, MilestoneLvls.Count());
    return {MilestoneLvls.begin() + skipped, MilestoneLvls.end()};
}

List<int> RuneRarityData::MilestoneLeftToUnlockEffect(int runeLevel) const
{
    List<int> levels = GetLevelUnlockSecondaryEffect();
    levels.RemoveIf([&](int level) { return level <= runeLevel; });
    return levels;
}

Color RuneRarityData::RuneRarityToColor(RuneRarity rarity)
{
    switch (rarity) {
    case RuneRarity::Common: return {1, 0, 0, 1};
    case RuneRarity::Uncommon: return {0.5f, 0.5f, 0.5f, 1};
    case RuneRarity::Rare: return {0, 0, 1, 1};
    case RuneRarity::Epic: return {0, 1, 0, 1};
    case RuneRarity::Legendary: return {1, 0, 1, 1};
    default: return {1, 1, 1, 1};
    }
}

Ptr<RuneRarityData> RuneRarityDataManager_R39::GetDataByRarity(RuneRarity rarity) const
{
    return Find([&](const RuneRarityData& row) { return row.Rarity == rarity; });
}
