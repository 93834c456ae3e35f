// What the server says about currencies, rank, tokens, posters and the inventory. All amounts are the new totals.
#include "app/profile/LKResourceData.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "analytics/ProposalContext.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/ServerAmounts.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "gacha/boxes/SBGManager.h"
#include "items/CurrencyData.h"
#include "items/ItemEvents.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/StoreReports.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"

using Type = ICMPMessageType;

// ---- The setters

static int ToCount(int64_t amount) { return int(std::clamp<int64_t>(amount, 0, INT32_MAX)); }

void LKResourceData::SetCurrency(std::string_view id, int64_t amount)
{
    SetCurrencyToInventoryLocal(id, std::max<int64_t>(0, amount), LKAnalyticsTransaction::IGNORE());
}

void LKResourceData::SetToken(std::string_view id, int64_t amount)
{
    if (const Ptr<TokenData> token = TokenDataManager::Instance().GetData(id)) Tokens.Set(token, ToCount(amount));
    else LogWarning("A token that no table knows: " + std::string(id));
    MarkTokensAsUpdated();
}

void LKResourceData::SetPoster(std::string_view id, int64_t amount, bool isLogin)
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id);
    if (!poster) return LogWarning("A poster that no table knows: " + std::string(id));
    const bool isNew = !Posters.Contains(poster);
    Posters.Set(poster, ToCount(amount));
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!isNew || !badges) return;
    badges->UpdateNewSSBadge(poster);
    if (!isLogin) badges->DispatchRosterBadgeChanged(0);
}

void LKResourceData::SetColorPools(const Value& points)
{
    for (const auto& [key, amount] : ReadServerAmounts(points)) Color_TP_Pools.Set(ReplaceAll(key, "TP_Color_", ""), ToInt(double(amount)));
}

// ---- Amounts

static void ProcessCurrencies(MessageCursor data)
{
    for (const auto& [id, amount] : ReadServerAmounts(data.Current())) PlayerInfoScript::Resources().SetCurrency(id, amount);
}
static void ProcessTokens(MessageCursor data)
{
    for (const auto& [id, amount] : ReadServerAmounts(data.Current())) PlayerInfoScript::Resources().SetToken(id, amount);
}
static void ProcessPosters(MessageCursor data)
{
    for (const auto& [id, amount] : ReadServerAmounts(data.Current())) PlayerInfoScript::Resources().SetPoster(id, amount, false);
}

static void ProcessGetAllCurrency(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) PlayerInfoScript::Resources().SetCurrencyInventory(ReadServerAmounts(data.Current()));
}

// For the reports: the balances come by themselves. The second value is the store's package, the third the transaction.
static void ProcessConvertCurrency(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.MoveNext()) return;
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(data.Current().To<std::string>());
    const std::string transactionId = data.MoveNext() ? data.Current().To<std::string>() : "";
    if (!package) return;
    const int order = StoreConfirmModals::HasInstance() ? StoreConfirmModals::Instance()->storeOrder : 0;
    LKAnalyticsManager::TrackProposal_Gold(*package, {ProposalLocationType::store, ProposalContext::descStore},
        ProposalActionType::complete, order, package->UpsellText(), package->Description(), "", transactionId);
}

static void ProcessGetAllColorTP(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) PlayerInfoScript::Resources().SetColorPools(data.Current());
}

static void ProcessGetAllCurrencyRegenTimers(MessageCursor data)
{
    const Map<std::string, int64_t> times = ReadServerAmounts(data.Current());
    for (const auto& [id, time] : times) {
        const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id);
        if (currency && currency->RegenerationType != "None")
            PlayerInfoScript::Instance()->lastRegenCurrency.Set(currency, DateTime::FromUnix(time));
    }
    LKResourceData& resources = PlayerInfoScript::Resources();
    for (const auto& [id, time] : times) {
        const auto last = Saturate<uint32_t>(double(time));
        resources.RegenerationCurrencyTimers.Set(id, last);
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
    if (const int64_t gained = ToLimited(data.Current()[3]); gained > 0) CheckLevelUp(gained);
}
static void ProcessUpdateXP(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) CheckLevelUp(ToLimited(data.Current()));
}
static void ProcessSetXP(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type) && data.MoveNext()) CheckLevelUp(ToLimited(data.Current()));
}
static void ProcessGetXP(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) PlayerInfoScript::Player().SetRankXP(ToLimited(data.Current()));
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
        if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->DispatchRosterBadgeChanged(0);
        ICMultiplayerEvent::onProcessInventoryUpdate(update.isPartial);
    }
}

// While a box gacha shows what was pulled, the amounts stay.
static Routine ApplyInventoryUpdatesLater()
{
    while (SBGManager::Instance() && SBGManager::Instance()->isInPullSequence) co_await Seconds(kPullCheck);
    ApplyInventoryUpdates();
}

static void ProcessUpdateInventoryPartial(MessageCursor data)
{
    LKAnalyticsManager::ClearBattleItemTrackingDict();
    const Value items = data.Current();
    const Ptr<LKAnalyticsTransaction> why =
        data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : LKAnalyticsTransaction::IGNORE();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->UpdateManagerRewardBadges();
    // At once: the messages behind this one in the same reply, and the caller, count on the new amounts.
    s_updates.Add({.items = items, .why = why, .isPartial = true, .session = ICMultiplayer::Session()});
    ICMultiplayer::Instance()->StartRoutine(ApplyInventoryUpdatesLater());
}

static void ProcessUpdateInventoryFull(MessageCursor data)
{
    const Value items = data.Current();
    const bool hasToWait = !s_updates.empty() && s_updates.back().session == ICMultiplayer::Session();
    const Ptr<LKAnalyticsTransaction> why = data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : nullptr;
    s_updates.Add({.items = items, .why = why, .isPartial = false, .session = ICMultiplayer::Session()});
    if (!hasToWait) ApplyInventoryUpdates();
}

static void ProcessUpdateHealthPackTimestamp(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) PlayerInfoScript::Resources().UpdateHealthPackUpdatedTime(data.Current().To<uint32_t>());
}

static void ProcessUseConsumable(Type type, MessageCursor) // the counts come as an inventory update
{
    if (const Ref<BattleConnectionManager_R50>& battle = BattleConnectionManager_R50::Instance()) battle->UnlockInput(false);
    ICMultiplayer::IsRefused(type); // which reports a refusal
}

// For the reports: [[recycled id, earned id, amount recycled, amount left, amount earned, amount now], ...]
static void ProcessRecycleInventory(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) {
        if (ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::CURRENCY_NOT_EXPIRED) && SimplePopupController::HasInstance() &&
            !SimplePopupController::Instance()->IsActive())
            Tell("!!R36_LOC_TITLE_RECYCLE_CURRENCY_ERROR", "!!R36_LOC_CONTENT_CURRENCY_NOT_EXPIRED");
        return;
    }
    for (const Value& record : data.Current().List()) {
        const std::string recycled = record[0].To<std::string>(), earned = record[1].To<std::string>();
        LKAnalyticsManager::TrackPlayerRecycleItems(recycled, earned, -ToLimited(record[2]), ToLimited(record[3]));
        LKAnalyticsManager::TrackPlayerEarnAfterRecycle(recycled, earned, ToLimited(record[4]), ToLimited(record[5]));
    }
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    for (Type type : {Type::ADD_CURRENCY, Type::SET_CURRENCY, Type::GET_CURRENCY, Type::GET_CURRENCY_REGEN_TIMERS})
        hub.On(type, Granted(ProcessCurrencies));
    for (Type type : {Type::ADD_TOKENS, Type::GET_ALL_TOKENS}) hub.On(type, Granted(ProcessTokens));
    for (Type type : {Type::ADD_POSTERS, Type::GET_POSTERS, Type::GET_ALL_POSTERS}) hub.On(type, Granted(ProcessPosters));
    for (Type type : {Type::PURCHASE_ITEM, Type::RESET_USER, Type::PLAYER_LAST_ONLINE, Type::SET_SKIN, Type::ADD_SKINS, Type::REMOVE_SKINS})
        hub.On(type, ICMultiplayer::ReportRefusal);
    hub.On(Type::CONVERT_CURRENCY, ProcessConvertCurrency);
    hub.On(Type::GET_ALL_CURRENCY, ProcessGetAllCurrency);
    hub.On(Type::GET_ALL_CURRENCY_REGEN_TIMERS, Granted(ProcessGetAllCurrencyRegenTimers));
    hub.On(Type::GET_ALL_COLOR_TP, ProcessGetAllColorTP);
    hub.On(Type::ADD_XP_RANK_EVENT, ProcessAddXPRankEvent);
    hub.On(Type::ADD_TO_XP, ProcessUpdateXP);
    hub.On(Type::SET_XP, ProcessSetXP);
    hub.On(Type::GET_XP, ProcessGetXP);
    hub.On(Type::INVENTORY_UPDATE_PARTIAL, Granted(ProcessUpdateInventoryPartial));
    hub.On(Type::INVENTORY_UPDATE_FULL, Granted(ProcessUpdateInventoryFull));
    hub.On(Type::UPDATE_HEALTHPACK_TIMESTAMP, ProcessUpdateHealthPackTimestamp);
    hub.On(Type::USE_CONSUMABLE, ProcessUseConsumable);
    hub.On(Type::RECYCLE_INVENTORY, ProcessRecycleInventory);
});
