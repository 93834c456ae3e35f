/*
 * Loads evolution and fuse-up parameters by name and unpacks them into arrays, so that lookups
 * need no text. PostLoad builds each name from rarity and tier and fills the arrays from the
 * loaded rows; Clear empties both together.
 */
#include "superstars/model/EvoParams.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"

BATCH_TABLE(2, EvoParams, "db_EvoParams.json", TableFormat::NewJson)
COLUMNS(EvoParamsDataRaw)
{
    COLUMN("Parameter", ID)
    COLUMN("Value", Value)
}

// The order must match the values of WrestlerTier, which Price uses as an index.
static constexpr const char* kTiers[] = {"bronze", "silver", "gold"};

void EvoParams::Clear()
{
    DataManager::Clear();
    m_evoCosts = m_fuseUpCosts = m_fuseUpByShardCosts = {};
    m_modifiers = {};
}

// Rarity 10 costs nothing: no version of the game sells steps from there.
void EvoParams::PostLoad()
{
    auto value = [&](const std::string& name) {
        Ptr<EvoParamsDataRaw> row = GetData(name);
        // A parameter missing from the table reads as 0, so a missing price means free.
        return row ? row->Value : 0.0f;
    };
    auto price = [&](const std::string& name) { return Saturate<int64_t>(RoundHalfEven(value(name))); };
    for (int rarity = 1; rarity < MAX_RARITY; ++rarity) {
        size_t row = size_t(rarity - 1);
        for (size_t tier = 0; tier < std::size(kTiers); ++tier) {
            // Gold wraps round to bronze of the next rarity: from rarity 3 the name holds
            // r3_gold_to_r4_bronze.
            const size_t nextTier = (tier + 1) % std::size(kTiers);
            const int nextRarity = nextTier == 0 ? rarity + 1 : rarity;
            m_evoCosts[row][tier] =
                price(Format("EvoCost_r{0}_{1}_to_r{2}_{3}_in_SoftCurrency", rarity, kTiers[tier], nextRarity, kTiers[nextTier]));
            m_fuseUpCosts[row][tier] = price(Format("FuseUpCost_r{0}_{1}", rarity, kTiers[tier]));
            m_fuseUpByShardCosts[row][tier] = price(Format("Shard_FuseUpCost_r{0}_{1}", rarity, kTiers[tier]));
        }
    }
    // Names here use the index itself, from 0, while the prices above store rarity 1 in row 0.
    for (int from = 0; from < MAX_RARITY; ++from)
        for (int to = 0; to < MAX_RARITY; ++to) m_modifiers[size_t(from)][size_t(to)] = value(Format("EvoModifier_r{0}_to_r{1}", from, to));
}

int64_t EvoParams::Price(const Prices& prices, int rarityIndex, WrestlerTier tier)
{
    bool inside = rarityIndex >= 0 && rarityIndex < MAX_RARITY && IsDefined(tier);
    // Outside the table the answer is kUnaffordable, since 0 would make the step free.
    return inside ? prices[size_t(rarityIndex)][size_t(tier)] : kUnaffordable;
}
float EvoParams::EvoModifier(int startedRarity, int rarity) const
{
    bool inside = startedRarity >= 0 && startedRarity < MAX_RARITY && rarity >= 0 && rarity < MAX_RARITY;
    return inside ? m_modifiers[size_t(startedRarity)][size_t(rarity)] : 0;
}
