// Pausing and resuming the application, and the requests that keep the session fresh in the background.

#include "app/assets/ZQXMusicController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "data/GateSettingsData.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudLeaderboardController.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudUIController_r47.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "items/CurrencyManager.h"
#include "net/ICMultiplayer.h"
#include "net/ZQXHttpHealthMonitor.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/NotificationPackage.h"
#include "social/DeepLinkManager.h"
#include "social/LKLocalNotificationManager.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/XPTableData.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"

static bool HasFeud()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    return feuds && feuds->curFactionFeud && feuds->curState() != FactionFeudManager::Inactive;
}

static bool IsFeudOpen()
{
    const Ref<UIManager>& screens = UIManager::Instance();
    return screens && (screens->GetScreen<FactionFeudController>() || screens->GetScreen<FactionFeudLeaderboardController>());
}

void SpindleSessionManager::OnAppPause(bool paused)
{
    if (!SpindleStartUpScene::IsReady()) return;
    if (paused) OnPause();
    else OnResume();
}

void SpindleSessionManager::OnPause()
{
    m_wasPaused = true;
    LKLocalNotificationManager::Instance()->ScheduleLocalNotifications();
    Preferences::SetInt("IS_PREVIOUSLY_FROM_FF", HasFeud() && IsFeudOpen());
}

static void TrackAppOpen()
{
    const Ptr<XPLevelData> rank = PlayerInfoScript::Player().RankXpLevelData();
    const auto isCollectable = [](const Ptr<SSGroupData>& group) {
        return group->InventoryPortraitState() != SSGroupData::PortraitState::Excluded;
    };
    const int collectable = int(std::ranges::count_if(SSGroupDataManager::Instance().GetDatabase(), isCollectable));
    const ValueMap collection{{"collection_size", PlayerInfoScript::Resources().Wrestlers.Count()}, {"collection_max", collectable}};
    AnalyticsPackage::Events().TrackAppOpen(rank ? std::to_string(rank->mCurrentLevel) : "", collection);
}

// The feud's screens are out of date after a pause, so the player is taken back to the faction's home while the feud is refreshed.
static void ReopenFeud()
{
    const Ref<BattleConnectionManager_R50>& battle = BattleConnectionManager_R50::Instance();
    if (battle && (battle->isConnectingToServer || battle->isConnectedToBattleSocket)) return;
    UIManager& screens = *UIManager::Instance();
    if (TutorialController::HasInstance() && !TutorialController::Instance()->IsBlockActive("FactionR23_Arena"))
        screens.QueuePopToScreen<FactionHomeController_r47>();

    const Ref<FactionHomeController_r47> home = screens.GetScreen<FactionHomeController_r47>();
    const std::string route = home && home->feudUIController ? home->feudUIController->GetCurrentRouteFromDisplayMode() : "";
    FactionFeudManager& feuds = *FactionFeudManager::Instance();
    feuds.UnifiedUpdate(FactionFeudManager::ConvertRoutingStringToFlag(route), /*isAfterBattle=*/false);
    feuds.SetFlagUpdateData(UnifiedUpdateCallbackFlag::All, true);
    feuds.UnifiedUpdate(UnifiedUpdateCallbackFlag::All, /*isAfterBattle=*/true);
}

static void RefreshFeud()
{
    const bool isLinkWaiting = DeepLinkManager::HasInstance() && !DeepLinkManager::Instance()->CachedTargetURI.empty();
    if (isLinkWaiting || !HasFeud()) return;
    if (IsFeudOpen()) return ReopenFeud();

    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const bool isFighting = invasions && (invasions->isInvasionActive() || invasions->isFFBrawling());
    if (TutorialController::HasInstance() && TutorialController::Instance()->isFinishedFactionFTUE() && !isFighting)
        FactionFeudManager::Instance()->UnifiedUpdate(UnifiedUpdateCallbackFlag::None, /*isAfterBattle=*/false);
}

// What has ended meanwhile is noticed now, not when the timer fires: that stood still.
static Routine CheckMembershipWhenFree()
{
    while (ICMultiplayer::IsBlocked()) co_await NextFrame();
    PlayerVipInfoManager::Instance()->CheckVipAndSubscriptiveStatusOfPlayer(false);
}

void SpindleSessionManager::OnResume()
{
    ZQXMusicController::UpdateMusicStatus();
    if (oldServer) GetServerTime();
    LKLocalNotificationManager::Instance()->CancelLocalNotifications();
    if (m_wasPaused) {
        if (IsPlayerDataInitDone) StartRoutine(CheckMembershipWhenFree());
        if (FactionInvasionManager_R28::HasInstance()) StartRoutine(RefreshInvasionWhenFree());
        if (useResumeAnalytics) {
            TrackAppOpen();
            RequestCurrencyUpdate();
        }
    }
    NotificationPackage::ClearLocalNotifications();
    RefreshFeud();
}

Routine SpindleSessionManager::RefreshInvasionWhenFree()
{
    while (ICMultiplayer::IsBlocked()) co_await NextFrame();
    if (FactionInvasionManager_R28::HasInstance()) FactionInvasionManager_R28::Instance()->RefreshWhenPause();
}

// ---- Currencies and clock

void SpindleSessionManager::RequestCurrencyUpdate()
{
    if (!SceneFlowManager::InBattleScene() && !SceneFlowManager::InFrontEnd()) return;
    if (ICMultiplayer::IsBlocked()) StartRoutine(RefreshCurrencyWhenFree());
    else RefreshCurrency();
}

Routine SpindleSessionManager::RefreshCurrencyWhenFree()
{
    co_await NextFrame();
    while (ICMultiplayer::IsBlocked()) co_await NextFrame();
    RefreshCurrency();
}

void SpindleSessionManager::RefreshCurrency()
{
    CurrencyManager::GetCurrency({"HealthPack", "FightCardGenericTicket", "FactionToken", "InvasionEnergy"});
}

// The server's time is reckoned from the device's clock. Somebody may set that while he plays.
void SpindleSessionManager::OnFrame()
{
    constexpr double kJump = 30;
    const double ahead = double(Clock::DeviceMicroseconds()) / 1e6 - Clock::Real();
    if (oldServer && ThePlayer && m_clockAhead && std::abs(ahead - *m_clockAhead) > kJump) GetServerTime();
    m_clockAhead = ahead;
}

void SpindleSessionManager::GetServerTime()
{
    oldServer->GetTime([](const Value& reply, int status) {
        ZQXHttpHealthMonitor::UpdateStatus(status, reply);
        const Value data = SpindleLoadingUtils::DataOf(reply);
        if (status == 200 && data) TFUtils::UpdateServerTime(DateTime::Parse(data["server_time"].Text()));
    });
}

// ---- Feature gates

std::string SpindleSessionManager::BlueprintFeatureGateStr() { return GateSettingsDataManager::Instance().FeatureGates(); }

void SpindleSessionManager::ProcessFeatureGatesUpdated()
{
    OnFeatureGatesUpdated();
    SCSManager::UpdateRequestTime();
}

// Only one post is under way at a time. Changes that come meanwhile lead to one more, with the gates as they are then.
void SpindleSessionManager::OnFeatureGatesUpdated()
{
    if (!ThePlayer) return;
    if (m_isPostingFeatureGate) {
        m_hasNewerFeatureGates = true;
        return;
    }
    m_isPostingFeatureGate = true;
    m_hasNewerFeatureGates = false;
    // This also runs when the request is lost, which would otherwise block all later posts.
    const auto onEnded = [](SpindleSessionManager& self, const Value&, int) {
        self.m_isPostingFeatureGate = false;
        if (self.m_hasNewerFeatureGates) self.OnFeatureGatesUpdated();
    };
    oldServer->PostFeatureGateUpdate(BlueprintFeatureGateStr(), Bind(this, onEnded));
}
