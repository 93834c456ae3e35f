#include "items/posters/MomentPosterData.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/MomentPoster_generated.h"
#include "data/tables/MomentPosterBoost_generated.h"
#include "data/tables/MomentPosterLevel_generated.h"
#include "data/tables/MomentPosterRarity_generated.h"
#include "data/tables/MomentPosterTier_generated.h"

FLAT_TABLE(0, MomentPosterDataManager, "db_MomentPoster.bin", MomentPosterFlatBuffer, ID)
FLAT_TABLE(0, MomentPosterTierDataManager, "db_MomentPosterTier.bin", MomentPosterTierFlatBuffer, ID)
FLAT_TABLE(0, MomentPosterLevelDataManager, "db_MomentPosterLevel.bin", MomentPosterLevelFlatBuffer, ID)
FLAT_TABLE(0, MomentPosterRarityDataManager, "db_MomentPosterRarity.bin", MomentPosterRarityFlatBuffer, ID)
FLAT_TABLE(0, MomentPosterBoostDataManager, "db_MomentPosterBoost.bin", MomentPosterBoostFlatBuffer, ID)

// ---- Posters and their tiers

void MomentPosterData::Populate(const MomentPosterFlatBufferDataRaw& raw)
{
    PosterTier = View(raw.A0());
    TokenID = View(raw.A1());
    TokenAmount = raw.A2();
    BoostIDs = ListOf(raw.A4());
    WrestlerIDs = ListOf(raw.A5());
    Name = View(raw.B0());
    IconTexture = View(raw.B1());
    Desc = View(raw.B2());
}

std::string MomentPosterData::DisplayName() const { return ZQXLocalization::Get(Name); }

void MomentPosterTierData::Populate(const MomentPosterTierFlatBufferDataRaw& raw)
{
    Priority = raw.A0();
    Name = View(raw.A1());
    HexColor = View(raw.A2());
    MinSSRequirement = raw.A3();
    TokenConversionRate = raw.A4();
}

// ---- Levels and rarities

void MomentPosterLevelData::Populate(const MomentPosterLevelFlatBufferDataRaw& raw)
{
    PosterTier = View(raw.A0());
    Level = raw.A1();
    ExpRequirement = raw.A2();
    SoftCurrencyRequirement = raw.A3();
    MomentCoinRequirement = raw.A4();
}

Ptr<MomentPosterLevelData> MomentPosterLevelDataManager::GetDataByTierAndLevel(std::string_view tier, int level) const
{
    return Find([&](const MomentPosterLevelData& row) { return row.Level == level && row.PosterTier == tier; });
}

void MomentPosterRarityData::Populate(const MomentPosterRarityFlatBufferDataRaw& raw)
{
    Rarity = raw.A0();
    MaxLevel = raw.A1();
    WresterStarRequirement = raw.A2();
    WrestlerTierRequirement = WrestlerTier(raw.A3());
}

void MomentPosterRarityDataManager::Clear()
{
    DataManager::Clear();
    SortedDatabaseArray.clear();
}

void MomentPosterRarityDataManager::PostLoad()
{
    SortedDatabaseArray = GetDatabase();
    std::ranges::stable_sort(SortedDatabaseArray, [](const auto& a, const auto& b) { return a->Rarity > b->Rarity; });
}

Ptr<MomentPosterRarityData> MomentPosterRarityDataManager::GetDataByRarity(int rarity) const
{
    return Find([&](const MomentPosterRarityData& row) { return row.Rarity == rarity; });
}

Ptr<MomentPosterRarityData> MomentPosterRarityDataManager::GetDataByPosterLevel(int level) const
{
    return Find([&](const MomentPosterRarityData& row) { return row.MaxLevel >= level; });
}

int MomentPosterRarityDataManager::GetMaxRarity() const { return SortedDatabaseArray.empty() ? 0 : SortedDatabaseArray.front()->Rarity; }

int MomentPosterRarityDataManager::GetMaxLevel() const
{
    const Ptr<MomentPosterRarityData> highest = GetDataByRarity(GetMaxRarity());
    return highest ? highest->MaxLevel : 1;
}

// ---- Boosts

void MomentPosterBoostData::Populate(const MomentPosterBoostFlatBufferDataRaw& raw)
{
    BoostID = View(raw.A0());
    AffectGameMode = MomentPosterGameMode(raw.A1());
    MinValues = ListOf(raw.A2());
    MaxValues = ListOf(raw.A3());
    Desc = View(raw.B1());
}

static double ValueOfRarity(const List<double>& values, int rarity)
{
    return rarity >= 1 && rarity <= values.Count() ? values[size_t(rarity - 1)] : 0;
}
double MomentPosterBoostData::GetMinValueByRarity(int rarity) const { return ValueOfRarity(MinValues, rarity); }
double MomentPosterBoostData::GetMaxValueByRarity(int rarity) const { return ValueOfRarity(MaxValues, rarity); }

double MomentPosterBoostData::CalculateLevelPct(const MomentPosterRarityData& band, int level)
{
    double bottom = 1;
    if (band.Rarity > 1) {
        const Ptr<MomentPosterRarityData> below = MomentPosterRarityDataManager::Instance().GetDataByRarity(band.Rarity - 1);
        if (!below) return 0;
        bottom = below->MaxLevel;
    }
    return band.MaxLevel == bottom ? 0 : (level - bottom) / (band.MaxLevel - bottom);
}

double MomentPosterBoostData::CalculateBoostValue(int level) const
{
    const Ptr<MomentPosterRarityData> band = MomentPosterRarityDataManager::Instance().GetDataByPosterLevel(level);
    if (!band) return 0;
    const double min = GetMinValueByRarity(band->Rarity), max = GetMaxValueByRarity(band->Rarity);
    return min + (max - min) * CalculateLevelPct(*band, level);
}
