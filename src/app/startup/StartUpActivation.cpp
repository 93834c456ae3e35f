// The end of the start-up, and the way back to it: the next scene is loaded in advance, shown, and torn down by a reload.

#include "analytics/PrimerManager.h"
#include "analytics/StartupCompleteTracker.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/profile/PlayerReports.h"
#include "app/signin/CheckNewPlayerManager_R49.h"
#include "app/signin/LKGameCenterManager.h"
#include "app/signin/PlayGamesIdentity.h"
#include "app/startup/BusyIcon3DController.h"
#include "app/startup/SceneFade.h"
#include "app/startup/SpindleSceneManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/StartUpPhase.h"
#include "app/startup/StartUpPopups.h"
#include "app/startup/StartUpReports.h"
#include "battle/session/BattleMessages.h"
#include "core/Language.h"
#include "data/GameConstants.h"
#include "data/LiveOpsSettingsData.h"
#include "data/SpindleDataLoadingManager.h"
#include "engine/system/Preferences.h"
#include "net/ICMultiplayer.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/stack/UIManager.h"

using Flag = SpindleStartUpScene::LoadingState;
using namespace StartUpKeys;

static constexpr int kCampaignBattle = 1; // the type of a new player's first battle

// ---- The next scene

void SpindleStartUpScene::PreloadIfDue()
{
    if (!IsReadyToPreloadScene()) return;
    try {
        PrimerManager::Instance()->CheckPrimerIDFA(PrimerLocation::Loading, Bind(this, &SpindleStartUpScene::StartPreload));
    } catch (const std::exception&) { // the game starts also when the consent to tracking cannot be asked for
        StartPreload();
    }
}

void SpindleStartUpScene::StartPreload()
{
    if (IsReadyToPreloadScene()) RunStep(PreLoadScene(SpindleSessionManager::GetSceneNameToBeLoaded()));
}

Routine SpindleStartUpScene::PreLoadScene(std::string sceneName)
{
    m_isPreloadSceneStarted = true;
    const StartUpPhase phase("PreLoadScene");
    if (std::exchange(m_probesBlueprints, false)) StartUpPhase::ProbeMemory("retrieve");
    m_scene = co_await sceneManager->LoadSceneAsyncPromise(sceneName, LoadMode::Single);
    UIManager::Instance()->Init(true);
    BusyIcon3DController::Instance(); // made now, while the cover is up
    phase.Done();
    m_isPreloadSceneStarted = false;
    SetLoadingState(Flag::PreLoadSceneDone, true);
    SetSubState(AsyncState::LoadScene);
}

bool SpindleStartUpScene::ValidateConditionsToLoadScene() const
{
    if (!IsReady() || !IsAssetBundleDownloaded() || !sessionManager->IsUserDataProcessDone) return false;
    if (Preferences::Has(kClickedNewPlayer) && !IsConnectedToBattleServer()) return false;
    return IsCheckGameVersion();
}

Routine SpindleStartUpScene::LoadScene()
{
    while (!ValidateConditionsToLoadScene()) co_await NextFrame();
    HideProgress();
    const StartUpPhase phase("LoadScene");
    if (IsForceReloadGameForNewLanguage()) co_return ReloadGame();
    CheckGameCenter();
    const Player& player = *sessionManager->ThePlayer;
    if (NewbieModularFTUEController::IsModularFTUECompleted()) {
        IsLoginNewFlow = false;
        TrackReturningPlayer();
        ActiveScene(false);
    } else if (Preferences::Has(kClickedNewPlayer)) {
        // The first-time flow takes over, and shows the scene when its battle is ready.
        if (NewbieModularFTUEController::HasInstance()) NewbieModularFTUEController::Instance()->Populate(false);
        if (player.isNew) LKAnalyticsManager::TrackStartingQuantities();
    } else {
        UIManager::Instance()->QueuePush(CheckNewPlayerManager_R49::kShortName,
            New<ScreenInfo>(ScreenInfo{{"isNewPlayer", player.isNew}, {"previous_screen_id", "Scr_Start"},
                {"previous_screen_name", "StartUpScreen"}, {"previous_screen_category", "game_load"}}));
    }
    phase.Done();
}

void SpindleStartUpScene::TrackReturningPlayer()
{
    if (Preferences::Has(kNotNewInstall) || sessionManager->adId.empty()) return;
    Preferences::SetInt(kNotNewInstall, 1);
    StartUpReports::AutomaticLogin();
}

void SpindleStartUpScene::ActiveScene(bool waitForConnectToBattle) { RunStep(ActivateWhenReady(waitForConnectToBattle)); }

Routine SpindleStartUpScene::ActivateWhenReady(bool waitForConnectToBattle)
{
    while (!m_scene || !ValidateConditionsToLoadScene()) co_await NextFrame();
    while (waitForConnectToBattle && !IsConnectedToBattleServer()) co_await NextFrame();
    const StartUpPhase phase("ActiveScene");
    m_scene->SetActivationAllowed(true);
    co_await m_scene->Loaded();
    phase.Done();
    StartUpPhase::PrintResidentMemory();
    StartupCompleteTracker::TrackStartupComplete();
}

// The server can switch Korean and Japanese on or off. After a change the game reloads, to get the texts of the other language.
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

// Another player may have signed in to the device's game services since the last start.
void SpindleStartUpScene::CheckGameCenter()
{
    const bool hasChangedHands = PlayGamesIdentity::HasChangedHands();
    if (hasChangedHands) IsCheckIDGameCenter = true;
    if (hasChangedHands || PlayGamesIdentity::IsNew()) LKGameCenterManager::Instance()->Link();
}

// ---- A new player's first battle

void SpindleStartUpScene::ConnectToFirstBattleIfDue()
{
    if (m_initedBattleConnection || !HasAll(Flag::GetGameDataDone | Flag::GetUserDataDone | Flag::PreLoadSceneDone)) return;
    if (Preferences::Has(kClickedNewPlayer) && !SpindleSessionManager::ShouldEnterFrontEndScene()) InitBattleConnection();
}

void SpindleStartUpScene::InitBattleConnection()
{
    m_initedBattleConnection = true;
    const auto onConnected = [](SpindleStartUpScene& self, const BusMessage&) {
        self.SetLoadingState(Flag::ConnectedToBattleServer, true);
    };
    AddListener<ServerActions>({{ServerActions::Connected, Bind(this, onConnected)}});
    SendEventMessage(ServerActions::Connect, kCampaignBattle);
}

// ---- A reload

void SpindleStartUpScene::ReloadGame()
{
    if (GameConstants::isReloadingGame) return; // two popups may have offered it
    LKGameCenterManager::Instance()->AuthenticateTheFirstTime();
    if (Preferences::Has(kRecoveryFlow) && ReturnedLoginAccount) StartUpReports::RestoredAccount();
    if (!SpindleNetworkManager::IsOnline()) return StartUpPopups::AskForConnection(Bind(this, &SpindleStartUpScene::ReloadGame));

    SceneFade::Begin();
    GameConstants::isReloadingGame = true;
    ICMultiplayer::allowMessageProcessing = true;
    StopRoutines();
    if (m_scene) m_scene->SetActivationAllowed(false);
    ResetLoadingState();
    SpindleNetworkManager::Instance()->Reset();
    assetBundleDownloader->ResetAll();
    dataLoadingManager->UnloadBlueprints();
    SpindleSessionManager::ResetTrackingUIIndex();
    ZQXSceneManager::Instance()->LoadLevel("AppReloadScene");
}
