// What a pause of the application means for the session, and what is refreshed behind the screens.

#include "app/assets/ZQXMusicController.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "data/GateSettingsData.h"
#include "data/SCSManager.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Preferences.h"
#include "factions/FactionFeudManager.h"
#include "factions/FactionInvasionManager_R28.h"
#include "items/CurrencyManager.h"
#include "net/ICMultiplayer.h"
#include "net/ZQXHttpHealthMonitor.h"
#include "sdk/AnalyticsPackage.h"
#include "social/DeepLinkManager.h"
#include "social/LKLocalNotificationManager.h"
#include "superstars/SSGroupData.h"
#include "superstars/XPTableData.h"
#include "tutorial/TutorialController.h"
#include "ui/UIManager.h"

static bool HasFeud() { return FactionFeudManager::HasInstance() && FactionFeudManager::Instance()->curFactionFeud && FactionFeudManager::Instance()->curState != 0; }
static bool IsFeudOpen()
{
    return UIManager::HasInstance() && std::ranges::any_of(UIManager::Instance()->GetAllScreens(), [](const Ref<UIScreen>& screen) {
        return screen && (screen->GetClass().Name() == "FactionFeudController" || screen->GetClass().Name() == "FactionFeudLeaderboardController");
    });
}

void SpindleSessionManager::OnAppPause(bool paused)
{
    if (!SpindleStartUpScene::IsReady()) return;
    paused ? OnPause() : OnResume();
}

void SpindleSessionManager::OnPause()
{
    m_pauseTime = TFUtils::ServerTimeUtc();
    LKLocalNotificationManager::Instance()->ScheduleLocalNotifications();
    Preferences::SetInt("IS_PREVIOUSLY_FROM_FF", HasFeud() && IsFeudOpen());
}

static void TrackReturn()
{
    const Ptr<XPLevelData> rank = PlayerInfoScript::Player().RankXpLevelData();
    AnalyticsPackage::TrackAppOpen(rank ? std::to_string(rank->mCurrentLevel) : "",
                                   ValueMap{{"collection_size", PlayerInfoScript::Resources().Wrestlers.Count()}, {"collection_max", SSGroupDataManager::Instance().GetDataCount()}});
}

void SpindleSessionManager::OnResume()
{
    ZQXMusicController::UpdateMusicStatus();
    if (oldServer) GetServerTime();
    LKLocalNotificationManager::Instance()->CancelLocalNotifications();
    if (m_pauseTime) {
        if (FactionInvasionManager_R28::HasInstance()) StartRoutine(RefreshInvasionWhenFree());
        if (useResumeAnalytics) {
            TrackReturn();
            RequestCurrencyUpdate();
        }
    }
    if (HasFeud() && !(DeepLinkManager::HasInstance() && !DeepLinkManager::Instance()->CachedTargetURI.empty())) RefreshFeud();
}

void SpindleSessionManager::RefreshFeud()
{
    if (IsFeudOpen()) {
        NOT_BUILT(); // back to the faction's home, whose panel says what to ask for
        return;
    }
    const bool isInvading = FactionInvasionManager_R28::HasInstance() &&
                            (FactionInvasionManager_R28::Instance()->isInvasionActive || FactionInvasionManager_R28::Instance()->isFFBrawling);
    if (TutorialController::HasInstance() && TutorialController::Instance()->isFinishedFactionFTUE && !isInvading) FactionFeudManager::Instance()->UnifiedUpdate(0, 0);
}

Routine SpindleSessionManager::RefreshInvasionWhenFree()
{
    if (ICMultiplayer::IsBlocked()) co_await Until([] { return !ICMultiplayer::IsBlocked(); });
    if (FactionInvasionManager_R28::HasInstance()) FactionInvasionManager_R28::Instance()->RefreshWhenPause();
}

void SpindleSessionManager::RequestCurrencyUpdate()
{
    if (!SceneFlowManager::InBattleScene() && !SceneFlowManager::InFrontEnd()) return;
    if (ICMultiplayer::IsBlocked()) StartRoutine(RefreshCurrencyWhenFree());
    else RefreshCurrency();
}
Routine SpindleSessionManager::RefreshCurrencyWhenFree()
{
    co_await NextFrame();
    if (ICMultiplayer::IsBlocked()) co_await Until([] { return !ICMultiplayer::IsBlocked(); });
    RefreshCurrency();
}
void SpindleSessionManager::RefreshCurrency() { CurrencyManager::GetCurrency({"HealthPack", "FightCardGenericTicket", "FactionToken", "InvasionEnergy"}); }

void SpindleSessionManager::GetServerTime()
{
    oldServer->GetTime([](const Value& reply, int status) {
        ZQXHttpHealthMonitor::UpdateStatus(status);
        if (status == 200) TFUtils::UpdateServerTime(DateTime::Parse(reply["data"]["server_time"].Text()));
    });
}

// ---- Which features are open

std::string SpindleSessionManager::BlueprintFeatureGateStr() { return GateSettingsDataManager::Instance().FeatureGates(); }

void SpindleSessionManager::ProcessFeatureGatesUpdated()
{
    OnFeatureGatesUpdated(BlueprintFeatureGateStr());
    SCSManager::UpdateRequestTime();
}

void SpindleSessionManager::OnFeatureGatesUpdated(const std::string& gates)
{
    if (!ThePlayer) return;
    if (m_isPostingFeatureGate) {
        m_pendingFeatureGates = gates;
        return;
    }
    m_isPostingFeatureGate = true;
    // Also called when no reply will come, or one lost request would block all later ones.
    oldServer->PostFeatureGateUpdate(BlueprintFeatureGateStr(), Bind(this, [](SpindleSessionManager& self, const Value&, int status) {
        self.m_isPostingFeatureGate = false;
        const std::optional<std::string> pending = std::exchange(self.m_pendingFeatureGates, std::nullopt);
        if (pending && status != 0) self.OnFeatureGatesUpdated(*pending);
    }));
}
