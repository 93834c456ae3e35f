#include "app/profile/PlayerInfoScript.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "gacha/SBGManager.h"
#include "items/CurrencyData.h"
#include "net/events/ItemEvents.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "superstars/PosterData.h"
#include "superstars/TokenData.h"
#include "ui/SimplePopupController.h"

// What the server says about currencies, rank, tokens, posters and the inventory. All amounts are the new totals.

using Type = ICMPMessageType;

// ---- The setters

void LKResourceData::SetCurrency(std::string_view id, int64_t amount)
{
    SetCurrencyToInventoryLocal(id, std::max<int64_t>(0, amount), LKAnalyticsTransaction::IGNORE());
}

void LKResourceData::SetToken(std::string_view id, int64_t amount)
{
    if (const Ptr<TokenData> token = TokenDataManager::Instance().GetData(id)) Tokens.Set(token, int(std::max<int64_t>(0, amount)));
    MarkTokensAsUpdated();
}

void LKResourceData::SetPoster(std::string_view id, int64_t amount, bool isLogin)
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id);
    if (!poster) return;
    const bool isNew = !Posters.Contains(poster);
    Posters.Set(poster, int(std::max<int64_t>(0, amount)));
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!isNew || !badges) return;
    badges->UpdateNewSSBadge(poster);
    if (!isLogin) badges->DispatchRosterBadgeChanged(0);
}

void LKResourceData::SetColorPools(const Value& points)
{
    static constexpr std::string_view kPrefix = "TP_Color_";
    for (const auto& [key, amount] : points.Map()) Color_TP_Pools.Set(key.starts_with(kPrefix) ? key.substr(kPrefix.size()) : key, amount.To<int>());
}

// ---- Amounts

// [id, amount, id, amount, ...] or the text of a JSON map.
static void ForAmounts(const Value& amounts, void (*set)(LKResourceData& resources, const std::string& id, int64_t amount))
{
    LKResourceData& resources = PlayerInfoScript::Resources();
    if (amounts.IsList())
        for (int i = 0; i + 1 < amounts.Count(); i += 2) set(resources, amounts[i].To<std::string>(), amounts[i + 1].To<int64_t>());
    else
        for (const auto& [id, amount] : (amounts.IsText() ? Json::Parse(amounts.Text()) : amounts).Map()) set(resources, std::string(id), amount.To<int64_t>());
}

static void ProcessCurrencies(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) ForAmounts(data.Current(), [](LKResourceData& resources, const std::string& id, int64_t amount) { resources.SetCurrency(id, amount); });
}
static void ProcessTokens(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) ForAmounts(data.Current(), [](LKResourceData& resources, const std::string& id, int64_t amount) { resources.SetToken(id, amount); });
}
static void ProcessPosters(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) ForAmounts(data.Current(), [](LKResourceData& resources, const std::string& id, int64_t amount) { resources.SetPoster(id, amount, false); });
}

static void ProcessGetAllCurrency(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    Map<std::string, int64_t> amounts;
    for (const auto& [id, amount] : Json::Parse(data.Current().Text()).Map()) amounts.Set(id, amount.To<int64_t>());
    PlayerInfoScript::Resources().SetCurrencyInventory(std::move(amounts));
}

static void ProcessGetAllColorTP(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) PlayerInfoScript::Resources().SetColorPools(data.Current());
}

static void ProcessGetAllCurrencyRegenTimers(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    LKResourceData& resources = PlayerInfoScript::Resources();
    for (const auto& [id, time] : data.Current().Map()) {
        const uint32_t last = time.To<uint32_t>();
        resources.RegenerationCurrencyTimers.Set(id, last);
        if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id); currency && currency->RegenerationType != "None")
            PlayerInfoScript::Instance()->lastRegenCurrency.Set(currency, DateTime::FromUnix(last));
        if (id == "HealthPack") resources.UpdateHealthPackUpdatedTime(last);
    }
}

// ---- Rank: the total comes by itself, these tell what was gained

static void CheckLevelUp(int64_t gained)
{
    if (gained) PlayerInfoScript::Player().CheckForLevelUpFromXp(gained, true);
}
static void ProcessAddXPRankEvent(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || data.Current().Count() < 4) return;
    if (const int64_t gained = data.Current()[3].To<int64_t>(); gained > 0) CheckLevelUp(gained);
}
static void ProcessUpdateXP(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) CheckLevelUp(data.Current().To<int64_t>());
}
static void ProcessSetXP(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type) && data.MoveNext()) CheckLevelUp(data.Current().To<int64_t>());
}
static void ProcessGetXP(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) PlayerInfoScript::Player().SetRankXP(data.Current().To<int64_t>());
}

// ---- Inventory updates, applied in the order in which they came: each holds new totals

namespace {
struct InventoryUpdate {
    Value items;
    Ptr<LKAnalyticsTransaction> why;
    bool isPartial;
    int session;
};
List<InventoryUpdate> s_updates;
constexpr float kPullCheck = 1.69f; // seconds
}

static void ApplyInventoryUpdates()
{
    while (!s_updates.empty()) {
        const InventoryUpdate update = s_updates[0];
        s_updates.RemoveAt(0);
        if (update.session != ICMultiplayer::Session() || !PlayerInfoScript::HasInstance()) continue; // of before a reload
        if (update.isPartial) PlayerInfoScript::Instance()->isPurchasableGrabbagDirty = true;
        Guarded("inventory update", [&] { PlayerInfoScript::Resources().ProcessUpdateInventory(update.items, update.why); });
        ICMultiplayerEvent::onProcessInventoryUpdate(update.isPartial);
    }
}

// While a box gacha shows what was pulled, the amounts stay.
static Routine ApplyInventoryUpdatesLater()
{
    co_await NextFrame();
    while (SBGManager::Instance() && SBGManager::Instance()->isInPullSequence) co_await Seconds(kPullCheck);
    ApplyInventoryUpdates();
}

static void ProcessUpdateInventoryPartial(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    if (const Ref<LKAnalyticsManager>& reports = LKAnalyticsManager::Instance()) reports->ClearBattleItemTrackingDict();
    const Value items = data.Current();
    s_updates.Add({items, data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : LKAnalyticsTransaction::IGNORE(), true, ICMultiplayer::Session()});
    ICMultiplayer::Instance()->StartRoutine(ApplyInventoryUpdatesLater());
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardLootButton", badges->CheckGachaForLootButton());
    badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardMilestone", badges->CheckManagerRewardBadge(int(ManagerRewardTarget::ManagerRewardMilestone)));
    badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardAll", badges->CheckManagerRewardBadge(int(ManagerRewardTarget::All)));
}

static void ProcessUpdateInventoryFull(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    const Value items = data.Current();
    const bool hasToWait = !s_updates.empty() && s_updates.back().session == ICMultiplayer::Session();
    s_updates.Add({items, data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : nullptr, false, ICMultiplayer::Session()});
    if (!hasToWait) ApplyInventoryUpdates();
}

static void ProcessUpdateHealthPackTimestamp(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) PlayerInfoScript::Resources().UpdateHealthPackUpdatedTime(data.Current().To<uint32_t>());
}

static void ProcessUseConsumable(Type type, MessageCursor) // the counts come as an inventory update
{
    if (const Ref<BattleConnectionManager_R50>& battle = BattleConnectionManager_R50::Instance()) battle->UnlockInput(false);
    ICMultiplayer::IsRefused(type);
}

// [[recycled, earned, how many, left, how many, now], ...]: for the reports.
static void ProcessRecycleInventory(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) {
        if (ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::CURRENCY_NOT_EXPIRED) && SimplePopupController::HasInstance() && !SimplePopupController::Instance()->IsActive())
            SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R36_LOC_TITLE_RECYCLE_CURRENCY_ERROR"), ZQXLocalization::Get("!!R36_LOC_CONTENT_CURRENCY_NOT_EXPIRED"));
        return;
    }
    const Ref<LKAnalyticsManager>& reports = LKAnalyticsManager::Instance();
    if (!reports) return;
    for (const Value& record : data.Current().List()) {
        const std::string recycled = record[0].To<std::string>(), earned = record[1].To<std::string>();
        reports->TrackPlayerRecycleItems(recycled, earned, -record[2].To<int64_t>(), record[3].To<int64_t>());
        reports->TrackPlayerEarnAfterRecycle(recycled, earned, record[4].To<int64_t>(), record[5].To<int64_t>());
    }
}

static void ReportRefusal(Type type, MessageCursor) { ICMultiplayer::IsRefused(type); }

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    for (Type type : {Type::ADD_CURRENCY, Type::SET_CURRENCY, Type::GET_CURRENCY, Type::GET_CURRENCY_REGEN_TIMERS}) hub.On(type, ProcessCurrencies);
    for (Type type : {Type::ADD_TOKENS, Type::GET_ALL_TOKENS}) hub.On(type, ProcessTokens);
    for (Type type : {Type::ADD_POSTERS, Type::GET_POSTERS, Type::GET_ALL_POSTERS}) hub.On(type, ProcessPosters);
    for (Type type : {Type::PURCHASE_ITEM, Type::RESET_USER, Type::PLAYER_LAST_ONLINE, Type::SET_SKIN, Type::ADD_SKINS, Type::REMOVE_SKINS}) hub.On(type, ReportRefusal);
    hub.On(Type::GET_ALL_CURRENCY, ProcessGetAllCurrency);
    hub.On(Type::GET_ALL_CURRENCY_REGEN_TIMERS, ProcessGetAllCurrencyRegenTimers);
    hub.On(Type::GET_ALL_COLOR_TP, ProcessGetAllColorTP);
    hub.On(Type::ADD_XP_RANK_EVENT, ProcessAddXPRankEvent);
    hub.On(Type::ADD_TO_XP, ProcessUpdateXP);
    hub.On(Type::SET_XP, ProcessSetXP);
    hub.On(Type::GET_XP, ProcessGetXP);
    hub.On(Type::INVENTORY_UPDATE_PARTIAL, ProcessUpdateInventoryPartial);
    hub.On(Type::INVENTORY_UPDATE_FULL, ProcessUpdateInventoryFull);
    hub.On(Type::UPDATE_HEALTHPACK_TIMESTAMP, ProcessUpdateHealthPackTimestamp);
    hub.On(Type::USE_CONSUMABLE, ProcessUseConsumable);
    hub.On(Type::RECYCLE_INVENTORY, ProcessRecycleInventory);
});
