#include "app/profile/PlayerReports.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/assets/ZQXLODManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/BattleRecord.h"
#include "engine/core/Log.h"
#include "factions/FactionReports.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "sdk/AnalyticsPackage.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

Value LKAnalyticsManager::GenderOf(const Ptr<WrestlerData>& superstar)
{
    if (!superstar || !superstar->SSGroup()) return {};
    return ValueMap{{"is_female_ss", superstar->SSGroup()->Gender() == GenderType::Female}};
}

// ---- Currencies

// What is known of the player follows these balances.
static constexpr std::string_view kKnownBalances[][2] = {{"SoftCurrency", "sc_balance"}, {"HardCurrency", "hc_balance"},
    {"PVPGachaToken", "pvp_gacha_tokens"}, {"QuestGachaToken", "quest_gacha_tokens"}, {"PremiumGachaToken", "premium_gacha_tokens"},
    {"SkinShardToken", "skin_mask_currency"}, {"PVPCurrency", "alliance_curr_balance"}};

void LKAnalyticsManager::TrackCurrencyTransaction(
    std::string_view currencyId, int64_t change, int64_t total, Why why, std::optional<double> value)
{
    if (const Ptr<CurrencyData> row = CurrencyDataManager::Instance().GetData(currencyId)) {
        const Value* context = why && why->extra_info.IsMap() ? why->extra_info.Find("context") : nullptr;
        const Ptr<WrestlerData> superstar =
            context && context->IsText() ? WrestlerDataManager::Instance().GetData(context->Text()) : nullptr;
        TrackGameTransaction(row->ID, row->CurrencyNameUnlocalized(), double(change), double(total), why, GenderOf(superstar), value);
    } else {
        LogWarning("Reports of a currency that no table knows: " + std::string(currencyId));
    }
    for (const auto& [currency, property] : kKnownBalances)
        if (currencyId == currency) SetProperty(property, total);
}

void LKAnalyticsManager::R39TrackDustMultiple(std::string_view itemId, std::string_view currencyId, int64_t change, int64_t total, Why why)
{
    if (const Ptr<CurrencyData> row = CurrencyDataManager::Instance().GetData(currencyId))
        TrackGameTransaction(row->ID, row->CurrencyNameUnlocalized(), double(change), double(total), why, ValueMap{{"context", itemId}});
}

void LKAnalyticsManager::TrackStartingQuantities()
{
    const Ptr<LKAnalyticsTransaction> why = LKAnalyticsTransaction::Make("rewards", "tutorial");
    for (const auto& [id, amount] : PlayerInfoScript::Resources().CurrencyInventory())
        if (amount > 0) TrackCurrencyTransaction(id, amount, amount, why);
}

void LKAnalyticsManager::TrackWrestlerRecruitGameTransaction(const WrestlerData& superstar, Why given)
{
    if (!given) LogWarning("[ANALYTICS] missing transaction for wrestler recruit. Will create a new transaction ID.");
    const Ptr<LKAnalyticsTransaction> why = given ? given : LKAnalyticsTransaction::Make("progression", "Superstar Recruit");
    const Ptr<SSGroupData>& group = superstar.SSGroup();
    TrackGameTransaction(
        superstar.ID, superstar.Name(), 1, 1, why, ValueMap{{"is_female_ss", group && group->Gender() == GenderType::Female}});
}

// ---- The player himself

void LKAnalyticsManager::TrackPlayerLevelup(int level, double secondsSinceLast)
{
    AnalyticsPackage::Events().TrackLevelUp(level, {}, {}, ValueMap{{"timebetweenlevelup", secondsSinceLast}});
    SetProperty("player_level", level);
}

void LKAnalyticsManager::ClearDevicePropertiesForUser()
{
    for (const char* name : {"player_level", "hc_balance", "sc_balance", "posters_balance", "roster_count", "evo_tokens",
             "premium_gacha_tokens", "pvp_gacha_tokens", "alliance_gacha_tokens", "quest_gacha_tokens", "skin_mask_currency", "alliance_id",
             "alliance_name", "alliance_curr_balance", "alliance_rank", "alliance_role", "elo_score", "pvp_points", "asset_bundle",
             "marketing", "sbgsegment.invasion_rank", "lp.player_rank", "lp.hc", "lp.sc", "lp.health_pack_count", "lp.ss_count",
             "lp.highest_talent_ss", "lp.sku_id", "lp.last_recruited_ss", "lp.failed_same_quest_count", "lp.completed_quest",
             "lp.completed_tour", "lp.completed_circuit"})
        SetProperty(name, nullptr);
    SetProperty("player_name", "null");
}

void LKAnalyticsManager::PopulateDevicePropertiesForUser()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const LKResourceData& owned = PlayerInfoScript::Resources();
    SetProperty("player_name", player.Name);
    SetProperty("player_level", player.GetPlayerRank());
    SetProperty("asset_bundle", ZQXLODManager::IsLowEndDevice() ? "low" : "high");
    SetProperty("hc_balance", owned.HardCurrency());
    SetProperty("sc_balance", owned.SoftCurrency());
    SetProperty("roster_count", owned.Wrestlers.Count());
    const std::pair<const char*, int64_t> amounts[] = {{"posters_balance", owned.GetTotalPosterCount()},
        {"evo_tokens", owned.GetAllTokenCount()}, {"premium_gacha_tokens", owned.GetCurrencyAmount("PremiumGachaToken")},
        {"pvp_gacha_tokens", owned.GetCurrencyAmount("PVPGachaToken")}, {"quest_gacha_tokens", owned.GetCurrencyAmount("QuestGachaToken")},
        {"skin_mask_currency", owned.GetCurrencyAmount("SkinShardToken")}};
    for (const auto& [name, amount] : amounts)
        if (amount > 0) SetProperty(name, amount);
    SetFactionProperties();
    if (const Ptr<LKTournamentPlayerData> standing = ICMultiplayer::LastTournamentPlayerData()) SetProperty("elo_score", standing->elo);
}

void LKAnalyticsManager::ClearBattleItemTrackingDict() { BattleRecord::Current().rewards.clear(); }
