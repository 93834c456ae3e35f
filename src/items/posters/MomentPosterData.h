#pragma once
#include "data/DataManager.h"

// The five tables of moment posters. They are small, so their rows copy the columns.

enum class MomentPosterGameMode : int;
enum class WrestlerTier : int;
struct MomentPosterBoostFlatBufferDataRaw;
struct MomentPosterFlatBufferDataRaw;
struct MomentPosterLevelFlatBufferDataRaw;
struct MomentPosterRarityFlatBufferDataRaw;
struct MomentPosterTierFlatBufferDataRaw;

// A poster of the catalogue.
class MomentPosterData {
public:
    std::string ID, PosterTier;
    std::string TokenID;           // the currency that unlocks it
    int64_t TokenAmount = 0;       // 0: unlocked from the start
    List<std::string> BoostIDs;    // rows of MomentPosterBoostData
    List<std::string> WrestlerIDs; // superstar groups
    std::string Name, Desc;        // text keys
    std::string IconTexture;

    std::string DisplayName() const;
    void Populate(const MomentPosterFlatBufferDataRaw& raw);
};
class MomentPosterDataManager : public DataManager<MomentPosterData> {
    BINARY_TABLE_MANAGER(MomentPosterDataManager)
};

class MomentPosterTierData {
public:
    std::string ID;
    int Priority = 0;            // its rank in lists
    std::string Name;            // a text key
    std::string HexColor;        // "#RRGGBB"
    int MinSSRequirement = 0;    // qualified superstars, before the boosts work
    int TokenConversionRate = 0; // moment coins for a surplus token

    void Populate(const MomentPosterTierFlatBufferDataRaw& raw);
};
class MomentPosterTierDataManager : public DataManager<MomentPosterTierData> {
    BINARY_TABLE_MANAGER(MomentPosterTierDataManager)
};

// What it takes to go from the level below to this one.
class MomentPosterLevelData {
public:
    std::string ID, PosterTier;
    int Level = 0;
    int64_t ExpRequirement = 0, SoftCurrencyRequirement = 0, MomentCoinRequirement = 0;

    void Populate(const MomentPosterLevelFlatBufferDataRaw& raw);
};
class MomentPosterLevelDataManager : public DataManager<MomentPosterLevelData> {
    BINARY_TABLE_MANAGER(MomentPosterLevelDataManager)
public:
    Ptr<MomentPosterLevelData> GetDataByTierAndLevel(std::string_view tier, int level) const;
};

// A star count of posters: the band of levels that it opens, and how far superstars must have come to count for it.
class MomentPosterRarityData {
public:
    std::string ID;
    int Rarity = 0; // from 1
    int MaxLevel = 0;
    int WresterStarRequirement = 0;
    WrestlerTier WrestlerTierRequirement{};

    void Populate(const MomentPosterRarityFlatBufferDataRaw& raw);
};
class MomentPosterRarityDataManager : public DataManager<MomentPosterRarityData> {
    BINARY_TABLE_MANAGER(MomentPosterRarityDataManager)
public:
    List<Ptr<MomentPosterRarityData>> SortedDatabaseArray; // the highest first

    Ptr<MomentPosterRarityData> GetDataByRarity(int rarity) const;
    Ptr<MomentPosterRarityData> GetDataByPosterLevel(int level) const; // the band it falls in
    int GetMaxRarity() const;
    int GetMaxLevel() const;

protected:
    void Clear() override;
    void PostLoad() override;
};

// A boost that posters grant. Its value rises evenly within each band of levels.
class MomentPosterBoostData {
public:
    std::string ID;
    std::string BoostID; // a row of BoostData
    MomentPosterGameMode AffectGameMode{};
    List<double> MinValues, MaxValues; // by rarity, from 1
    std::string Desc;                  // a text key

    double GetMinValueByRarity(int rarity) const;
    double GetMaxValueByRarity(int rarity) const;
    static double CalculateLevelPct(const MomentPosterRarityData& band, int level);
    double CalculateBoostValue(int level) const; // 0 above the last band
    void Populate(const MomentPosterBoostFlatBufferDataRaw& raw);
};
class MomentPosterBoostDataManager : public DataManager<MomentPosterBoostData> {
    BINARY_TABLE_MANAGER(MomentPosterBoostDataManager)
};
