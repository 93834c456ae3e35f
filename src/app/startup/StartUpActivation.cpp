// The end of the start-up, and the way back to it: the next scene is loaded in advance, shown, and torn down by a reload.

#include "analytics/LKAnalyticsManager.h"
#include "analytics/StartupCompleteTracker.h"
#include "analytics/TrackUIData_R49.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/startup/LKGameCenterManager.h"
#include "app/startup/SpindleSceneManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpStep.h"
#include "battle/session/BattleMessages.h"
#include "core/Language.h"
#include "core/TFUtils.h"
#include "data/GameConstants.h"
#include "data/LiveOpsSettingsData.h"
#include "data/SpindleDataLoadingManager.h"
#include "engine/system/Preferences.h"
#include "net/ICMultiplayer.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/UIManager.h"

using Flag = SpindleStartUpScene::LoadingState;

static constexpr const char* kNotNewInstall = "IS_NOT_NEW_INSTALL";
static constexpr const char* kClickedNewPlayer = "isClickNewPlayer";
static constexpr int kFirstBattle = 1; // a campaign battle

static TrackUIData_R49 ReturningPlayer()
{
    return {.screenId = "Scr_Start", .screenName = "StartUpScreen", .screenType = "screen", .category = "login",
            .subCategory = "returning_player_login", .interactionType = "load", .flowName = "account_recovery"};
}

// ---- The next scene

void SpindleStartUpScene::PreLoadScene()
{
    m_isPreloadSceneStarted = true;
    if (std::exchange(m_profilesBlueprints, false) && LKAnalyticsManager::HasInstance())
        LKAnalyticsManager::Instance()->TrackStartupBPProcessingEvent("retrieve", TFUtils::GetCurrentMemoryUsage());
    Then(sceneManager->LoadSceneAsyncPromise(sessionManager->GetSceneNameToBeLoaded(), LoadMode::Single),
         [phase = StartUpPhase("PreLoadScene")](SpindleStartUpScene& self, const Ptr<SceneLoad>& load) {
        UIManager::Instance()->Init(true);
        phase.Done();
        self.m_scene = load;
        self.m_isPreloadSceneStarted = false;
        self.SetLoadingState(Flag::PreLoadSceneDone, true);
        self.SetSubState(AsyncState::LoadScene);
    });
}

bool SpindleStartUpScene::ValidateConditionsToLoadScene() const
{
    if (!IsLoadDoneLocalizationAndBluePrints() || !IsAssetBundleDownloaded() || !sessionManager->IsUserDataProcessDone) return false;
    if (Preferences::Has(kClickedNewPlayer) && !IsConnectedToBattleServer()) return false;
    return IsCheckGameVersion();
}

Task<> SpindleStartUpScene::LoadScene()
{
    co_await Until([this] { return ValidateConditionsToLoadScene(); });
    const StartUpPhase phase("LoadScene");
    if (IsForceReloadGameForNewLanguage()) {
        ReloadGame();
        co_return;
    }
    CheckGameCenter();
    const Player& player = *sessionManager->ThePlayer;
    if (NewbieModularFTUEController::IsModularFTUECompleted()) {
        IsLoginNewFlow = false;
        TrackReturningPlayer();
        ActiveScene(false).OwnedBy(this);
    } else if (Preferences::Has(kClickedNewPlayer)) {
        // The guided way goes on, and shows the scene when its battle is ready.
        if (NewbieModularFTUEController::HasInstance()) NewbieModularFTUEController::Instance()->Populate(false);
        if (player.isNew && LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackStartingQuantities();
    } else {
        UIManager::Instance()->QueuePush("spindleStartUp_checkNewPlayer_r49",
            New<ScreenInfo>(ScreenInfo{{"isNewPlayer", player.isNew}, {"previous_screen_id", "Scr_Start"},
                                       {"previous_screen_name", "StartUpScreen"}, {"previous_screen_category", "game_load"}}));
    }
    phase.Done();
}

void SpindleStartUpScene::TrackReturningPlayer()
{
    if (Preferences::Has(kNotNewInstall) || sessionManager->adId.empty()) return;
    Preferences::SetInt(kNotNewInstall, 1);
    TrackUIData_R49 data = ReturningPlayer();
    data.interactionObject = "auto_login";
    data.interactionObjectCategory = "android";
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackUI(data, true);
}

Task<> SpindleStartUpScene::ActiveScene(bool waitForConnectToBattle)
{
    co_await Until([this] { return m_scene && ValidateConditionsToLoadScene(); });
    if (waitForConnectToBattle) co_await Until([this] { return IsConnectedToBattleServer(); });
    const StartUpPhase phase("ActiveScene");
    const Ptr<SceneLoad> scene = m_scene;
    scene->SetActivationAllowed(true);
    co_await scene->Loaded();
    phase.Done();
    StartupCompleteTracker::TrackStartupComplete();
}

// The makers can open a language while the game is live: the texts then come anew.
bool SpindleStartUpScene::IsForceReloadGameForNewLanguage()
{
    const LanguageCode language = Language::GetSystemLang();
    if (language != LanguageCode::KO && language != LanguageCode::JA) return false;
    const bool isKorean = language == LanguageCode::KO;
    const bool isOpen = isKorean ? LiveOpsSettingsDataManager::IsEnableKO() : LiveOpsSettingsDataManager::IsEnableJA();
    const char* key = isKorean ? "enable_Korean" : "enable_Japanese";
    const char* state = isOpen ? "enable" : "disable";
    if (Preferences::GetText(key, "disable") == state) return false;
    Language::SetDeviceLanguageCache(isOpen ? language : LanguageCode::EN);
    Preferences::SetText(key, state);
    return true;
}

// The device's game services may have another player than at the last start.
void SpindleStartUpScene::CheckGameCenter()
{
    LKGameCenterManager& games = *LKGameCenterManager::Instance();
    const std::string id = games.GameCenterID(), known = Preferences::GetText("GC_USER_ID_KEY");
    const bool isOther = !id.empty() && !known.empty() && id != known;
    if (isOther || known == "GC") IsCheckIDGameCenter = true;
    if (isOther || (!id.empty() && !Preferences::Has("GC_USER_ID_KEY"))) games.Link();
}

// ---- A new player's first battle

void SpindleStartUpScene::InitBattleConnection()
{
    m_initedBattleConnection = true;
    AddListener<ServerActions>({
        {ServerActions::Connected, Bind(this, [](SpindleStartUpScene& self, const BusMessage&) { self.SetLoadingState(Flag::ConnectedToBattleServer, true); })},
    });
    SendEventMessage(ServerActions::Connect, kFirstBattle);
}

void SpindleStartUpScene::SetAsyncStateForFTUE() { SetSubState(AsyncState::DownloadCommonBundle, true); }

// ---- A reload

void SpindleStartUpScene::ReloadGame()
{
    if (GameConstants::isReloadingGame) return; // two popups may have offered it
    LKGameCenterManager::Instance()->AuthenticateTheFirstTime();
    if (Preferences::Has("RECOVERY_FLOW_ORDER") && ReturnedLoginAccount && LKAnalyticsManager::HasInstance())
        LKAnalyticsManager::Instance()->TrackUI(ReturningPlayer(), true);
    if (SpindleNetworkManager::Instance()->currentNetworkReachability == Reachability::None)
        return AskForConnection(Bind(this, &SpindleStartUpScene::ReloadGame));

    GameConstants::isReloadingGame = true;
    ICMultiplayer::allowMessageProcessing = true;
    ResetLoadingState();
    SpindleNetworkManager::Instance()->Reset();
    assetBundleDownloader->ResetAll();
    dataLoadingManager->UnloadBlueprints();
    SpindleSessionManager::ResetTrackingUIIndex();
    ZQXSceneManager::Instance()->LoadLevel("AppReloadScene");
}
