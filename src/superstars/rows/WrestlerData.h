#pragma once
#include "data/DataManager.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

class Bundle;
class Routine;
struct WrestlerFlatBufferDataRaw;

// A superstar at one star count and tier. What all of its rows share, such as its name, stands in its group.
class WrestlerData : public FlatRow<WrestlerFlatBufferDataRaw> {
public:
    int Rarity() const;
    WrestlerTier Tier() const;
    std::string_view GroupID() const;
    const Ptr<SSGroupData>& SSGroup() const;

    GemType GetWrestlerClass() const;
    // Its class, era and stables; some of the six may be empty.
    const List<Ptr<EraAndStableData>>& Stables() const;
    bool IsStablesContains(std::string_view id) const;

    const Ptr<XPTableData>& XpTable() const;
    int MaxLevel() const;
    int MaxLevelAfterEvo() const { return MaxLevel(); }

    // From the first level to the highest. Recovery and luck are always 0.
    struct Range {
        int min = 0, max = 0;
    };
    Range GetRange(WrestlerStat stat) const;
    int MinHP() const { return GetRange(WrestlerStat::HP).min; }
    int MaxHP() const { return GetRange(WrestlerStat::HP).max; }
    int MinATK() const { return GetRange(WrestlerStat::ATK).min; }
    int MaxATK() const { return GetRange(WrestlerStat::ATK).max; }
    int MinRCV() const { return GetRange(WrestlerStat::RCV).min; }
    int MaxRCV() const { return GetRange(WrestlerStat::RCV).max; }
    int MinLCK() const { return GetRange(WrestlerStat::LCK).min; }
    int MaxLCK() const { return GetRange(WrestlerStat::LCK).max; }
    int MinPWR() const { return GetRange(WrestlerStat::PWR).min; }
    int MaxPWR() const { return GetRange(WrestlerStat::PWR).max; }
    int MinAGI() const { return GetRange(WrestlerStat::AGI).min; }
    int MaxAGI() const { return GetRange(WrestlerStat::AGI).max; }
    int MinTEC() const { return GetRange(WrestlerStat::TEC).min; }
    int MaxTEC() const { return GetRange(WrestlerStat::TEC).max; }
    int MinRES() const { return GetRange(WrestlerStat::RES).min; }
    int MaxRES() const { return GetRange(WrestlerStat::RES).max; }
    int MinCHT() const { return GetRange(WrestlerStat::CHT).min; }
    int MaxCHT() const { return GetRange(WrestlerStat::CHT).max; }
    int MinCritGemChance() const { return GetRange(WrestlerStat::CritGemChance).min; }
    int MaxCritGemChance() const { return GetRange(WrestlerStat::CritGemChance).max; }
    int MinCritMoveChance() const { return GetRange(WrestlerStat::CritMoveChance).min; }
    int MaxCritMoveChance() const { return GetRange(WrestlerStat::CritMoveChance).max; }
    int MinCritGemDmg() const { return GetRange(WrestlerStat::CritGemDmg).min; }
    int MaxCritGemDmg() const { return GetRange(WrestlerStat::CritGemDmg).max; }
    int MinCritMoveDmg() const { return GetRange(WrestlerStat::CritMoveDmg).min; }
    int MaxCritMoveDmg() const { return GetRange(WrestlerStat::CritMoveDmg).max; }
    int MinDodgeGemChance() const { return GetRange(WrestlerStat::DodgeGemChance).min; }
    int MaxDodgeGemChance() const { return GetRange(WrestlerStat::DodgeGemChance).max; }
    int MinDodgeMoveChance() const { return GetRange(WrestlerStat::DodgeMoveChance).min; }
    int MaxDodgeMoveChance() const { return GetRange(WrestlerStat::DodgeMoveChance).max; }
    int GetMaxStatForGemType(GemType color) const;
    float GrowthFactor() const;
    int MinTalentScoreStats() const;
    int MaxTalentScoreStats() const;
    float HpRecoveryRate() const; // points per second

    int AbilitySlot() const;                           // moves it takes into a battle
    const List<Ptr<AbilityData>>& InnateCards() const; // ten places; a gap keeps its place
    List<int> InnateCardUnlockLevels() const;          // by the same places
    Ptr<AbilityData> PassiveAbility() const;
    int PassiveAbilityUnlockLevel() const;

    int EvoMaxRarity() const;
    std::string_view EvoParameter() const;
    int SellValue() const;
    int BuyCost() const { return 1; }
    Ptr<CurrencyData> ContractBreakCurrency() const;
    int64_t ContractBreakCost() const;
    bool UseZombiePinStyle() const;

    // Of the group.
    std::string Name() const;
    std::string Title() const;
    std::string WrestlerGroup() const;
    std::string PortraitTexture() const;
    std::string PortraitTextureBig() const;
    std::string PortraitTextureODL() const;
    int Group() const; // the build of the body
    float SizeScale() const;
    std::string Bio() const;
    std::string IntroP1Trigger() const;
    std::string IntroP2Trigger() const;
    std::string IntroProp() const;
    std::string IntroFX() const;
    std::string IntroLights() const;
    std::string IntroWrestlerAnimator() const;
    std::string RawTemplate() const;
    std::string Template() const;
    std::string EntranceTemplate() const;

    // The bundles that its group holds: see SSGroupData. A row without a group has none and loads nothing.
    Ptr<Bundle> characterAssetBundle() const;
    Ptr<Bundle> rosterAssetBundle() const;
    std::string GetCharacterAssetBundleName(std::string_view skinVisualID) const;
    Ptr<Bundle> LoadCharacterAssetBundle() const; // at once
    Routine LoadCharacterAssetBundleRoutine(std::string_view skinVisualID) const;
    Routine LoadSSTextureAssetBundleRoutine(std::string_view skinVisualID) const;
    Routine LoadRosterAssetBundleRoutine() const;
    void UnloadCharacterAssetBundle() const;
    void UnloadSSTextureAssetBundle() const;
    void UnloadRosterAssetBundle() const;

    // Its rung: see WrestlerDataManager.
    int TierRarityToInt() const;
    int GetRarityTierLevel() const;
    std::string TierRarityToString() const;
    std::string TierRarityToStringForSCS() const;

    // Places in its entourage. Those for mentors open elsewhere and count as locked.
    bool IsTrainerSlotLockedForWrestler(int slot) const;
    int GetTrainerSlotCountForWrestler() const;
    int GetAvailableEntourageSlot() const; // mentors' places included
    void GetTrainerSlotRequirement(int slot, int& rarity, WrestlerTier& tier) const;
    bool GetRarityForRequiredTrainerCount(int count, int& rarity, WrestlerTier& tier) const;

    // Cells that do not parse give the default.
    static int GetIntValue(std::string_view text, int otherwise);
    static float GetFloatValue(std::string_view text, float otherwise);
    static bool GetBoolValue(std::string_view text);

    // Superstars that only subscribers may use.
    bool isJQVS() const;
    std::string JqvsSubsGroupID() const;
    bool CanBeAccessedByPlayer() const;

private:
    mutable int m_tier = -1;
    mutable Ptr<SSGroupData> m_group;
    mutable Ptr<XPTableData> m_xpTable;
    mutable List<Ptr<AbilityData>> m_innateCards;
    mutable List<Ptr<EraAndStableData>> m_stables;
    mutable std::optional<bool> m_isJQVS;
    mutable std::optional<std::string> m_subscription;
};

// Superstars are filed under their short ids; the server names them by long ones.
//
// A rung is a star count with a tier. Rungs have two numbers: without gaps from 0 (TierRarityToInt), and
// star count × 10 + tier (GetRarityLevelTier).
class WrestlerDataManager : public DataManager<WrestlerData> {
    BINARY_TABLE_MANAGER(WrestlerDataManager)
public:
    static constexpr int ABILITIES_PER_WRESTLER = 5;
    static constexpr int BADGES_PER_WRESTLER = 5;
    static constexpr int INNATE_PER_WRESTLER = 10;
    static constexpr int MAX_CARD_TO_LEARN = 5;
    static constexpr int MAX_LOADOUT = 5;
    static constexpr int MAX_STABLE_COUNT = 6;
    static constexpr int MAX_TOKEN_FOR_EVO_COUNT = 5;
    static constexpr int TIERS = 3;

    // By either id.
    Ptr<WrestlerData> GetData(std::string_view id);
    // By exactly this id.
    Ptr<WrestlerData> GetData(std::string_view id, bool allowNull) override { return DataManager::GetData(id, allowNull); }
    Ptr<WrestlerData> GetData(int index) const { return DataManager::GetData(index); }
    // A group's row on a rung, the first in the table's order; or none.
    Ptr<WrestlerData> FindRung(std::string_view groupID, int rung);
    Ptr<WrestlerData> FindRung(std::string_view groupID, int rarity, WrestlerTier tier)
    {
        return FindRung(groupID, TierRarityToInt(rarity, tier));
    }

    static int TierRarityToInt(int rarity, WrestlerTier tier) { return int(tier) + TIERS * (rarity - 1); }
    static void TierRarityFromInt(int number, int& rarity, WrestlerTier& tier);
    static int GetRarityLevelTier(int rarity, WrestlerTier tier) { return rarity * 10 + int(tier); }
    static int GetRarityFormRarityTierLevel(int level) { return level / 10; }
    static int GetTierFormRarityTierLevel(int level) { return level % 10; }
    static std::string TierRarityToString(int rarity, WrestlerTier tier);
    static std::string TierRarityToString(int number);
    static std::string TierRarityToStringForSCS(int rarity, WrestlerTier tier); // "3_star_gold"

protected:
    void Clear() override;
    void PostLoad() override;

private:
    Map<std::string_view, List<Ptr<WrestlerData>>> m_byGroup;
};

struct WrestlerTIerExtensions {
    static std::string ToLocalizedString(WrestlerTier tier); // "Bronze"; empty for what is no tier
};
