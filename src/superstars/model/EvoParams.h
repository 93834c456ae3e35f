#pragma once
#include "data/DataManager.h"
#include "superstars/Enums.h"
#include <array>

// One named number of the file.
class EvoParamsDataRaw {
public:
    std::string ID; // "FuseUpCost_r4_silver"
    float Value = 0;
    void Populate(const Record& record);
};

// What the steps up the ladder of rungs cost, and how much stronger evolved superstars are.
class EvoParams : public DataManager<EvoParamsDataRaw> {
    TABLE_MANAGER(EvoParams)
public:
    static constexpr int MAX_RARITY = 10;
    static constexpr int64_t kUnaffordable = INT64_MAX; // of rungs that there are none

    // Of the step that leaves a rung; counted from 0, so callers pass the rarity - 1.
    int64_t EvoCostInSoftCurrency(int rarityIndex, WrestlerTier tier) const { return Price(m_evoCosts, rarityIndex, tier); }
    float EvoModifier(int startedRarity, int rarity) const; // 0 outside the table
    // Of a fusion that reaches a rung, by a poster or by shards.
    int64_t FuseUpCostInSoftCurrency(int rarity, WrestlerTier tier) const { return Price(m_fuseUpCosts, rarity - 1, tier); }
    int64_t FuseUpByShardCostInSoftCurrency(int rarity, WrestlerTier tier) const { return Price(m_fuseUpByShardCosts, rarity - 1, tier); }

protected:
    void Clear() override;
    void PostLoad() override;

private:
    using Prices = std::array<std::array<int64_t, 3>, MAX_RARITY>;
    static int64_t Price(const Prices& prices, int rarityIndex, WrestlerTier tier);

    Prices m_evoCosts{}, m_fuseUpCosts{}, m_fuseUpByShardCosts{};
    std::array<std::array<float, MAX_RARITY>, MAX_RARITY> m_modifiers{};
};
