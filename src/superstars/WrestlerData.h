#pragma once
#include "data/DataManager.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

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
    int MaxHP() const { return GetRange(WrestlerStat::HP).max; }
    int GetMaxStatForGemType(GemType color) const;
    float GrowthFactor() const;
    Range TalentScoreStats() const;
    float HpRecoveryRate() const; // points per second

    int AbilitySlot() const;                           // moves it takes into a battle
    const List<Ptr<AbilityData>>& InnateCards() const; // ten places; a gap keeps its place
    int InnateCardUnlockLevel(int place) const;
    const Ptr<AbilityData>& PassiveAbility() const;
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

    // Superstars that only subscribers may use.
    bool isJQVS() const;
    std::string JqvsSubsGroupID() const;
    bool CanBeAccessedByPlayer() const;

private:
    mutable int m_tier = -1;
    mutable Ptr<SSGroupData> m_group;
    mutable Ptr<XPTableData> m_xpTable;
    mutable List<Ptr<AbilityData>> m_innateCards;
    Ptr<AbilityData> m_passiveAbility;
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

std::string ToLocalizedString(WrestlerTier tier);
