// The steps of the start that bring tables and texts. The copies on the device are loaded while the server is asked for newer ones.

#include "app/assets/ZQXAssetBundleManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/StartUpPhase.h"
#include "app/startup/StartUpPopups.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "data/SpindleDataLoadingManager.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "events/contests/RBEManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "net/SpindleNetworkManager.h"
#include "social/LKLocalNotificationManager.h"
#include "store/vip/ScheduleRuleManager_r25.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/stack/UIManager.h"

using Flag = SpindleStartUpScene::LoadingState;

static constexpr int kMaxRecoveries = 5;      // of damaged tables, and of damaged texts
static constexpr double kVerifyInterval = 30; // s
static constexpr int kNotModified = 304;
static constexpr const char* LAST_CLIENT_VERSION = "lastClientVersion";
static constexpr const char* LAST_FORCE_RELOAD_BP_VERSION = "lastForceReloadBlueprintVersion";

static bool IsDamaged(LoadingResult result)
{
    return result == LoadingResult::LoadFail || result == LoadingResult::LoadFailDueToCouldNotExtractBP;
}

// Whether a clean-up has been done for this version. An empty text stands for all versions.
static bool IsNotedFor(const char* key, const std::string& version)
{
    const std::string noted = Preferences::GetText(key);
    return Preferences::Has(key) && (noted.empty() || noted == version);
}

// ---- Starting afresh

void SpindleStartUpScene::CheckHasNewVersion()
{
    const std::string& version = SpindleLoadingUtils::clientNativeVersion();
    if (IsNotedFor(LAST_CLIENT_VERSION, version)) return;
    ClearOldDataAndCache(); // made for another client
    Preferences::SetText(LAST_CLIENT_VERSION, version);
    TFUtils::SavePlayerPrefs();
}

void SpindleStartUpScene::ClearOldDataAndCache()
{
    ZQXAssetBundleManager::ClearCache();
    ForceDeleteAllBlueprintsAndEtag(false);
}

void SpindleStartUpScene::ForceDeleteAllBlueprintsAndEtag(bool checkForNewVersion)
{
    Files::DeleteFolder(SpindleLoadingUtils::GetPersistentAssetPath());
    SpindleLoadingUtils::CloseZips();
    if (!checkForNewVersion) return;

    // The checks and downloads that are under way refer to the deleted files.
    for (const RoutineHandle& step : std::exchange(m_contentSteps, {})) step.Stop();
    m_textLoad.Stop();
    SetLoadingState(kTablesAndTexts, false);
    RunContentStep(CheckLocalization());
    RunContentStep(CheckBlueprints());
}

RoutineHandle SpindleStartUpScene::RunContentStep(Routine step)
{
    const RoutineHandle running = RunStep(std::move(step));
    m_contentSteps.Add(running);
    return running;
}

// Customer support can list players whose downloads are cleared, once for each version of the tables.
bool SpindleStartUpScene::CheckForForceClearCache()
{
    const std::string user = Preferences::GetText(StartUpKeys::kUserId);
    if (user.empty() || !Split(MiscParams::Instance().ListUserIdToForceClearCache, ',').Contains(user)) return false;
    const std::string changelist = SpindleLoadingUtils::GetBlueprintChangelist();
    if (IsNotedFor(LAST_FORCE_RELOAD_BP_VERSION, changelist)) return false;

    Preferences::SetText(LAST_FORCE_RELOAD_BP_VERSION, changelist);
    Preferences::Save();
    ForceDeleteAllBlueprintsAndEtag(false); // the next start fetches them
    ReloadGame();
    return true;
}

// ---- Texts

Routine SpindleStartUpScene::CheckLocalization()
{
    const StartUpPhase phase("CheckLocalization");
    const Ptr<SpindleResponseData> reply = co_await sessionManager->CheckGameData(GameDataType::Localization);
    phase.Done(reply->DataSize());
    if (reply->StatusCode == kNotModified) co_return SetLoadingState(Flag::LocalizationDownloaded, true);
    ShouldReloadLocalization = true;
    SetLoadingState(Flag::LocalizationLoaded, false);
    SetSubState(AsyncState::DownloadLocalization, true);
}

Routine SpindleStartUpScene::DownloadLocalization()
{
    const StartUpPhase phase("DownloadLocalization");
    co_await sessionManager->DownloadGameData(GameDataType::Localization);
    phase.Done();
    co_await m_textLoad; // the old texts may still be loading
    ShouldReloadLocalization = false;
    SetLoadingState(Flag::LocalizationDownloaded, true);
    SetLoadingState(Flag::LocalizationLoaded, false);
    SetState(State::LoadLocalizationData, true);
}

void SpindleStartUpScene::LoadLocalizationData()
{
    if (std::exchange(ReLoadAfterResetGame, false)) SetLoadingState(Flag::LocalizationLoaded, false);
    if (!IsLocalizationLoaded() && SpindleLoadingUtils::IsLocalLocalizationExist()) m_textLoad = RunStep(HandleLoadLocalizationDone());
}

Routine SpindleStartUpScene::HandleLoadLocalizationDone()
{
    const StartUpPhase phase("HandleLoadLocalizationDone");
    const LoadingResult result = co_await dataLoadingManager->LoadDataLOC();
    if (ShouldReloadLocalization) co_return; // newer ones are on their way
    if (result == LoadingResult::LoadSuccess) {
        phase.Done();
        SetLoadingState(Flag::LocalizationLoaded, true);
    } else if (IsDamaged(result)) {
        // Wait for the check that runs beside this load: it may bring new texts anyway.
        while (!HasAll(Flag::LocalizationDownloaded) && !ShouldReloadLocalization) co_await NextFrame();
        if (ShouldReloadLocalization) co_return;
        if (m_textRecoveries++ >= kMaxRecoveries) throw std::runtime_error("the texts are damaged");
        sessionManager->SaveAssetETag(SpindleLoadingUtils::LocalizationCachePath(), "reload"); // makes the server send them again
        RunContentStep(CheckLocalization());
    }
}

// ---- Tables

Routine SpindleStartUpScene::CheckBlueprints()
{
    const StartUpPhase phase("CheckBlueprints");
    const Ptr<SpindleResponseData> reply = co_await sessionManager->CheckGameData(GameDataType::Blueprints);
    phase.Done(reply->DataSize());
    m_isBlueprintNotModified = reply->StatusCode == kNotModified;
    if (m_isBlueprintNotModified) {
        SetLoadingState(Flag::BlueprintsDownloaded, true);
        SetSubState(AsyncState::CheckBlueprintVariants, true);
    } else {
        BeginBlueprintProbe();
        co_await DropBlueprints();
        SetSubState(AsyncState::DownloadBlueprints, true);
    }
}

Routine SpindleStartUpScene::DownloadBlueprints()
{
    const StartUpPhase phase("DownloadBlueprints");
    ShowOwnProgress();
    co_await sessionManager->DownloadGameData(GameDataType::Blueprints);
    phase.Done();
    SetLoadingState(Flag::BlueprintsDownloaded, true);
    SetSubState(AsyncState::CheckBlueprintVariants, true);
}

// The tables that are loaded, or being loaded, are out of date. Ends when no worker reads them any more.
Routine SpindleStartUpScene::DropBlueprints()
{
    m_tableLoad.Stop();
    ShouldReloadBlueprints = true;
    while (dataLoadingManager->IsLoadingData()) co_await NextFrame();
    ShouldReloadBlueprints = false;
    SetLoadingState(Flag::BlueprintsLoaded, false);
    RBEManager::Instance()->CreateCssManagerInstance(); // the tours of the old tables leave with them
}

void SpindleStartUpScene::BeginBlueprintProbe()
{
    m_probesBlueprints = true;
    StartUpPhase::ProbeMemory("pre_retrieve");
}

void SpindleStartUpScene::LoadBlueprintData()
{
    if (std::exchange(ReLoadAfterResetGame, false)) SetLoadingState(Flag::BlueprintsLoaded, false);
    if (IsBlueprintsLoaded() || !SpindleLoadingUtils::IsLocalBluePrintExist()) return;
    BeginBlueprintProbe();
    m_tableLoad = RunStep(HandleLoadBlueprintsDone(true));
}

Routine SpindleStartUpScene::ForceLoadNewBlueprint()
{
    co_await DropBlueprints();
    m_tableLoad = RunStep(HandleLoadBlueprintsDone(false));
}

// The server can be told the gates and asked for offers only after the login, and tables from the device are often loaded sooner.
static Routine SendGatesAndAskForOffers(Ref<SpindleStartUpScene> startUp)
{
    while (!SpindleStartUpScene::HasAll(Flag::LoginDone)) co_await NextFrame();
    startUp->sessionManager->ProcessFeatureGatesUpdated();
    if (startUp->ShouldForceUpdateOffers) startUp->sessionManager->SCSUserAttributes->UpdateOffers();
}

Routine SpindleStartUpScene::HandleLoadBlueprintsDone(bool loadFromLocal)
{
    const StartUpPhase phase("HandleLoadBlueprintsDone");
    SpindleLoadingUtils::RestoreVariantLookup();
    const LoadingResult result = co_await dataLoadingManager->LoadDataBluePrints();
    if (IsDamaged(result)) {
        if (m_tableRecoveries++ >= kMaxRecoveries) throw std::runtime_error("the tables are damaged");
        ForceDeleteAllBlueprintsAndEtag(true);
    }
    if (result != LoadingResult::LoadSuccess) co_return;

    TutorialDataManager::Instance().DeserializeTutorialDone();
    if (ShouldReloadBlueprints || CheckForForceClearCache()) co_return;
    StartUpPhase::ProbeMemory("populate");
    phase.Done();

    RunContentStep(SendGatesAndAskForOffers(this));
    LKLocalNotificationManager::Instance(); // made now, since it reads the tables
    ScheduleRuleManager_r25::Init();
    if (!loadFromLocal) AskForPlayerDataAgain();
    SetLoadingState(Flag::BlueprintsLoaded, true);
}

// ---- Variants: tables for the player's segment, which replace some of the common ones

// An empty id stands for the common tables alone.
static bool IsVariantInUse(const std::string& variant)
{
    if (variant != Preferences::GetText(SpindleLoadingUtils::BLUEPRINT_LAST_VARIANTS)) return false;
    return variant.empty() || Preferences::Has(SpindleLoadingUtils::BLUEPRINT_VARIANTS_LOOKUP); // missing if its download failed
}

Routine SpindleStartUpScene::CheckBlueprintVariants()
{
    co_await WaitForLogin();
    const std::string variant = sessionManager->SCSUserAttributes->GetBlueprintVariantId();
    const bool isOtherVariant = !IsVariantInUse(variant);
    if (isOtherVariant) {
        co_await DropBlueprints();
        SpindleLoadingUtils::ChangeVariant(variant);
    }

    if (!variant.empty()) {
        const StartUpPhase phase("CheckBlueprintVariants");
        try {
            const Ptr<SpindleResponseData> reply = co_await sessionManager->CheckBlueprintVariants(variant);
            phase.Done();
            if (reply->StatusCode != kNotModified) co_return SetSubState(AsyncState::DownloadBlueprintVariants, true);
            if (isOtherVariant) SpindleLoadingUtils::RegisterVariant(variant); // its zip is still there from an earlier start
        } catch (const std::exception& error) {
            LogWarning(std::string("The start goes on with the tables that it has: ") + error.what());
        }
    }
    if (isOtherVariant || !m_isBlueprintNotModified) co_await ForceLoadNewBlueprint();
    SetLoadingState(Flag::DownloadBlueprintVariantsDone, true);
}

Routine SpindleStartUpScene::DownloadBlueprintVariants()
{
    const StartUpPhase phase("DownloadBlueprintVariants");
    co_await DropBlueprints();
    ShowOwnProgress();
    co_await sessionManager->DownloadBlueprintVariants();
    phase.Done();
    co_await ForceLoadNewBlueprint();
    SetLoadingState(Flag::DownloadBlueprintVariantsDone, true);
}

// ---- Newer tables while the game runs

static bool IsGoodMomentForDownload()
{
    if (SceneFlowManager::InBattleScene() || !TutorialController::HasInstance() || !TutorialController::IsFTUEComplete()) return false;
    TutorialController& tutorials = *TutorialController::Instance();
    if (tutorials.IsAnyTutorialActive()) return false;
    // These two tutorials lead through several screens, and are not active in between.
    const std::string& block = tutorials.LastEnteredBlock;
    const bool spansScreens = block.find("VipR25") != block.npos || block.find("Faction") != block.npos;
    if (spansScreens && !tutorials.IsBlockComplete(block)) return false;
    return !UIManager::HasInstance() || !UIManager::Instance()->GetScreen<FactionHomeController_r47>();
}

void SpindleStartUpScene::VerifyBlueprint(const std::string&)
{
    if (!IsReady() || m_verification || Clock::Real() - m_lastVerification < kVerifyInterval) return;
    m_lastVerification = Clock::Real();
    m_verification = RunStep(UpdateBlueprintsDuringPlay(), OnFailure::OnlyLog); // the next verification tries again
}

Routine SpindleStartUpScene::UpdateBlueprintsDuringPlay()
{
    const Ref<SpindleSessionManager> session = sessionManager;
    co_await session->CheckGameData(GameDataType::Blueprints, Bind(session.get(), &SpindleSessionManager::OnGetVerify));
    if (!SpindleLoadingUtils::IsLocalBluePrintExist()) session->isUpdatedBluePrint = true;
    if (session->isUpdatedBluePrint || !IsGoodMomentForDownload()) co_return;

    session->isUpdatedBluePrint = true;
    const StartUpPhase phase("DownloadBlueprints");
    co_await session->DownloadGameData(GameDataType::Blueprints);
    phase.Done();
    co_await Until(&IsGoodMomentForDownload); // meanwhile he may have begun a match
    StartUpPopups::AnnounceReload("!!R26_RELOAD_BLUEPRINT_TITLE", "!!R26_RELOAD_BLUEPRINT_BODY");
}
