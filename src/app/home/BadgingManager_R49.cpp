#include "app/home/BadgingManager_R49.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/PlayerRequests.h"
#include "campaign/TourSelectController.h"
#include "core/TFUtils.h"
#include "engine/core/Reset.h"
#include "engine/core/Value.h"
#include "engine/system/Preferences.h"
#include "events/hubs/EventsMenuController.h"
#include "net/ICMPMessageType.h"
#include "net/ICMultiplayer.h"
#include "ui/stack/UIManager.h"

DESCRIBE(BadgingManager_R49) { SCENE("FrontEndScene"); }

// A reply may come before the front end is there.
static Value s_earlyReply;
static const OnReload s_reset([] { s_earlyReply = {}; });

static void ProcessHandleGetUserBadges(ICMPMessageType type, MessageCursor payload)
{
    const ICMessageResponse* response = ICMultiplayer::Instance()->GetMessageResponse(type);
    if (response && response->errorCode < 0) return;
    if (const Ref<BadgingManager_R49> manager = BadgingManager_R49::Instance()) manager->ProcessGetBadgesResponse(payload.Current());
    else s_earlyReply = payload.Current();
}
static const bool s_isHeard =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::GET_USER_BADGES, ProcessHandleGetUserBadges); });

void BadgingManager_R49::OnFirstFrame()
{
    StartTimers();
    if (const Value reply = std::exchange(s_earlyReply, {})) ProcessGetBadgesResponse(reply);
}

static std::string TimeKey(bool premium) { return premium ? "BATTLE_SHOP_PREMIUM_TIME" : "BATTLE_SHOP_TIME"; }
static std::string CurrencyKey(bool premium) { return premium ? "BATTLE_SHOP_PREMIUM_CURRENCY" : "BATTLE_SHOP_CURRENCY"; }

// As text: a time may need more than 32 bits.
static int64_t RefreshTime(bool premium) { return std::atoll(Preferences::GetText(TimeKey(premium), "-1").c_str()); }

void BadgingManager_R49::SetNextBattleShopRefreshTime(bool premium, const std::string& currency, int64_t time)
{
    Preferences::SetText(TimeKey(premium), std::to_string(time));
    Preferences::SetText(CurrencyKey(premium), currency);
    TFUtils::SavePlayerPrefs();
    if (UIManager::HasInstance()) {
        if (const Ref<EventsMenuController> events = FindScreen<EventsMenuController>()) events->UpdateStipulationShopBadging();
        if (const Ref<TourSelectController> tours = FindScreen<TourSelectController>()) tours->UpdateShopBadging();
    }
    StartTimers();
}

void BadgingManager_R49::StartTimers()
{
    for (bool premium : {false, true}) {
        m_timers[premium].Stop();
        if (RefreshTime(premium) > TFUtils::EpochTime()) m_timers[premium] = StartRoutine(CountDown(premium));
    }
}

Routine BadgingManager_R49::CountDown(bool premium)
{
    co_await Until([end = RefreshTime(premium)] { return TFUtils::EpochTime() >= end; });
    OnBattleShopTimeEnd(premium);
    if (const Ref<EventsMenuController> events = FindScreen<EventsMenuController>()) events->UpdateStipulationShopBadging();
}

bool BadgingManager_R49::IsShopBattleShopRefreshed(bool premium) const
{
    const int64_t time = RefreshTime(premium);
    return time > 0 && time <= TFUtils::EpochTime();
}

std::string BadgingManager_R49::GetBattleShopBadgeID(bool premium) const
{
    return Preferences::GetText(CurrencyKey(premium)) + "_" + Preferences::GetText(TimeKey(premium), "-1");
}

void BadgingManager_R49::RequestBadges()
{
    List<std::string> currencies;
    for (bool premium : {false, true})
        if (const std::string currency = Preferences::GetText(CurrencyKey(premium)); !currency.empty()) currencies.Add(currency);
    if (currencies.empty() || CalledGetBadgesAPI) return;
    Multiplayer::GetUserBadges(currencies)->Execute();
}

// {"battle_shop_reset_at": {"...": {"currency id": Unix seconds}}}
void BadgingManager_R49::ProcessGetBadgesResponse(const Value& reply)
{
    const Value shops = TFUtils::TryLoadDict(reply, "battle_shop_reset_at");
    if (!shops.IsMap()) return;
    for (const auto& [name, shop] : shops.Map())
        for (bool premium : {false, true}) {
            const std::string currency = Preferences::GetText(CurrencyKey(premium));
            if (!shop.IsMap() || currency.empty() || !shop.Contains(currency)) continue;
            const int64_t time = TFUtils::LoadLong(shop, currency, -1);
            SetNextBattleShopRefreshTime(premium, currency, time < 1 ? -1 : time);
        }
}
