// What the start-up checks and fetches: versions, account, tables, texts, bundles.

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpStep.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "data/SCSUserAttributes.h"
#include "data/SpindleDataLoadingManager.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "net/requests/CampaignRequests.h"
#include "net/requests/PlayerRequests.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "social/LKLocalNotificationManager.h"
#include "store/ScheduleRuleManager_r25.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/SimplePopupController.h"
#include "ui/UIManager.h"

#include <cstdio>

using Flag = SpindleStartUpScene::LoadingState;

static constexpr int kMaxRecoveries = 5; // of damaged tables, and of damaged texts
static constexpr double kVerifyInterval = 30; // s
static constexpr int kNotModified = 304;
static constexpr const char* kLastClientVersion = "lastClientVersion";
static constexpr const char* kLastForcedReload = "lastForceReloadBlueprintVersion";
static constexpr const char* kUserId = "userIdKey";

StartUpPhase::StartUpPhase(const char* label) : m_label(label), m_started(Clock::Real()) {}
void StartUpPhase::Done(const std::string& dataSize) const
{
    const double now = Clock::Real();
    if (Device::CommandLine().Contains("--times")) std::printf("%6.0f ms %6.0f ms  %s\n", now * 1000, (now - m_started) * 1000, m_label);
    if (LKAnalyticsManager::HasInstance())
        LKAnalyticsManager::Instance()->TrackStartupTimingEvent(m_label, m_started, now - m_started, now, dataSize, SpindleStartUpScene::GetAllUnfinishLoadingState());
}

static void ProbeMemory(const char* detail)
{
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackStartupBPProcessingEvent(detail, TFUtils::GetCurrentMemoryUsage());
}

// ---- Versions and the account

void SpindleStartUpScene::CheckHasNewVersion()
{
    const std::string& version = SpindleLoadingUtils::clientNativeVersion();
    if (Preferences::Has(kLastClientVersion)) {
        const std::string last = Preferences::GetText(kLastClientVersion);
        if (last.empty() || last == version) return;
    }
    ClearOldDataAndCache(); // made for another client
    Preferences::SetText(kLastClientVersion, version);
    TFUtils::SavePlayerPrefs();
}

void SpindleStartUpScene::ClearOldDataAndCache()
{
    ZQXAssetBundleManager::ClearCache();
    ForceDeleteAllBlueprintsAndEtag(false);
}

void SpindleStartUpScene::ForceDeleteAllBlueprintsAndEtag(bool checkForNewVersion)
{
    Files::DeleteFolder(SpindleLoadingUtils::GetContentFolder());
    SpindleLoadingUtils::CloseZips();
    if (!checkForNewVersion) return;
    SetLoadingState(kTablesAndTexts, false);
    CheckLocalization();
    CheckBlueprints();
}

void SpindleStartUpScene::CheckGameVersion()
{
    LKAnalyticsManager::ReportStartupTime("START_VERSION_CHECK");
    Then(sessionManager->CheckGameVersion(), [phase = StartUpPhase("CheckGameVersionDone")](SpindleStartUpScene& self, bool needsUpdate) {
        phase.Done();
        if (!needsUpdate) self.SetLoadingState(Flag::CheckGameVersionDone, true);
    });
}

void SpindleStartUpScene::PreAuth()
{
    Then(sessionManager->PreAuth(), [phase = StartUpPhase("PreAuth")](SpindleStartUpScene& self, const Ptr<SpindleResponseData>& reply) {
        phase.Done(reply->DataSize());
        self.SetLoadingState(Flag::PreAuthDone, true);
        self.SetSubState(AsyncState::Login);
    });
}

void SpindleStartUpScene::Login()
{
    Then(sessionManager->Login(), [phase = StartUpPhase("Login")](SpindleStartUpScene& self, const Ptr<SpindleResponseData>& reply) {
        phase.Done(reply->DataSize());
        Preferences::SetText(kUserId, self.sessionManager->ThePlayer->playerId);
        self.SetLoadingState(Flag::LoginDone, true);
        self.SetSubState(AsyncState::GetGameData);
    });
}

void SpindleStartUpScene::GetGameData()
{
    Then(sessionManager->GetGameData(), [](SpindleStartUpScene& self, const auto&) { self.SetLoadingState(Flag::GetGameDataDone, true); });
}

void SpindleStartUpScene::GetUserData()
{
    Then(sessionManager->GetUserData(), [](SpindleStartUpScene& self, const auto&) {
        self.SetLoadingState(Flag::GetUserDataDone, true);
        // Their replies clear the notice board.
        for (const Ptr<TFServerOp>& request :
             {Multiplayer::GetPlayerProfile(), Multiplayer::GetWrestlers(), Multiplayer::GetPVEProgress(), Multiplayer::GetPerkR43()})
            request->Execute();
    });
}

void SpindleStartUpScene::GetServerSettings()
{
    Then(sessionManager->GetServerSettings(), [](SpindleStartUpScene& self, const auto&) { self.SetLoadingState(Flag::GetServerSettingsDone, true); });
}

// ---- Texts

void SpindleStartUpScene::CheckLocalization()
{
    Then(sessionManager->CheckGameData(GameDataType::Localization),
         [phase = StartUpPhase("CheckLocalization")](SpindleStartUpScene& self, const Ptr<SpindleResponseData>& reply) {
        phase.Done(reply->DataSize());
        if (reply->StatusCode == kNotModified) return self.SetLoadingState(Flag::LocalizationDownloaded, true);
        self.ShouldReloadLocalization = true;
        self.SetLoadingState(Flag::LocalizationLoaded, false);
        self.SetSubState(AsyncState::DownloadLocalization, true); // also when the last download brought a damaged file
    });
}

void SpindleStartUpScene::DownloadLocalization()
{
    StartRoutine(sessionManager->IEDownloadGameData(GameDataType::Localization, Bind(this, [phase = StartUpPhase("DownloadLocalization")](SpindleStartUpScene& self, bool done) {
        if (!done) return self.OfferReload(std::runtime_error("the texts could not be downloaded"));
        phase.Done();
        self.ShouldReloadLocalization = false;
        self.SetLoadingState(Flag::LocalizationDownloaded, true);
        self.SetLoadingState(Flag::LocalizationLoaded, false);
        self.SetState(State::LoadLocalizationData, true);
    })));
}

void SpindleStartUpScene::LoadLocalizationData()
{
    if (std::exchange(ReLoadAfterResetGame, false)) SetLoadingState(Flag::LocalizationLoaded, false);
    if (!IsLocalizationLoaded() && SpindleLoadingUtils::IsLocalLocalizationExist()) HandleLoadLocalizationDone();
}

void SpindleStartUpScene::HandleLoadLocalizationDone()
{
    Then(dataLoadingManager->LoadDataLOC(), [phase = StartUpPhase("HandleLoadLocalizationDone")](SpindleStartUpScene& self, LoadingResult result) {
        if (self.ShouldReloadLocalization) return; // newer ones are on their way
        if (result == LoadingResult::LoadSuccess) {
            phase.Done();
            return self.SetLoadingState(Flag::LocalizationLoaded, true);
        }
        if (result != LoadingResult::LoadFail && result != LoadingResult::LoadFailDueToCouldNotExtractBP) return;
        if (self.m_retryLOCDamaged++ >= kMaxRecoveries) throw std::runtime_error("the texts are damaged");
        self.sessionManager->SaveAssetETag(SpindleLoadingUtils::GetLocalizationZipPath(), "reload"); // the server sends them again
        self.CheckLocalization();
    });
}

// ---- Tables

void SpindleStartUpScene::BeginBlueprintProbe()
{
    m_profilesBlueprints = true;
    ProbeMemory("pre_retrieve");
}

void SpindleStartUpScene::CheckBlueprints()
{
    Then(sessionManager->CheckGameData(GameDataType::Blueprints),
         [phase = StartUpPhase("CheckBlueprints")](SpindleStartUpScene& self, const Ptr<SpindleResponseData>& reply) {
        phase.Done(reply->DataSize());
        if (reply->StatusCode != kNotModified) return self.Then(self.ReplaceBlueprints(), [](SpindleStartUpScene&) {});
        self.m_isBlueprintNotModified = true;
        self.SetLoadingState(Flag::BlueprintsDownloaded, true);
        self.SetSubState(AsyncState::CheckBlueprintVariants, true);
    });
}

Task<> SpindleStartUpScene::ReplaceBlueprints()
{
    BeginBlueprintProbe();
    co_await StopLoadingBlueprints();
    SetLoadingState(Flag::BlueprintsLoaded, false);
    SetSubState(AsyncState::DownloadBlueprints, true);
}

// What is being loaded is out of date.
Task<> SpindleStartUpScene::StopLoadingBlueprints()
{
    ShouldReloadBlueprints = true;
    co_await Until([this] { return !dataLoadingManager->IsLoadingData(); });
}

void SpindleStartUpScene::DownloadBlueprints()
{
    StartRoutine(sessionManager->IEDownloadGameData(GameDataType::Blueprints, Bind(this, [phase = StartUpPhase("DownloadBlueprints")](SpindleStartUpScene& self, bool done) {
        const bool isDuringPlay = std::exchange(self.m_isDownloadBluePrints, false);
        if (!done) {
            if (!isDuringPlay) self.OfferReload(std::runtime_error("the tables could not be downloaded"));
            return;
        }
        phase.Done();
        self.ShouldReloadBlueprints = false;
        self.SetLoadingState(Flag::BlueprintsDownloaded, true);
        if (!isDuringPlay) return self.SetSubState(AsyncState::CheckBlueprintVariants, true);
        SimplePopupController::Instance()->ShowMessageWithCallback(ZQXLocalization::Get("!!R26_RELOAD_BLUEPRINT_TITLE"),
            ZQXLocalization::Get("!!R26_RELOAD_BLUEPRINT_BODY"), Bind(&self, &SpindleStartUpScene::ReloadGame));
    })));
}

void SpindleStartUpScene::LoadBlueprintData()
{
    if (std::exchange(ReLoadAfterResetGame, false)) SetLoadingState(Flag::BlueprintsLoaded, false);
    if (IsBlueprintsLoaded() || !SpindleLoadingUtils::IsLocalBluePrintExist()) return;
    BeginBlueprintProbe();
    HandleLoadBlueprintsDone(true);
}

static void RestoreVariantLookup()
{
    const Value saved = Json::Parse(Preferences::GetText(SpindleLoadingUtils::BLUEPRINT_VARIANTS_LOOKUP, "{}"));
    if (!saved.IsMap()) return;
    for (const auto& [entry, variant] : saved.Map()) SpindleLoadingUtils::BlueprintsVariantLookup.Set(entry, variant.To<std::string>());
}

void SpindleStartUpScene::HandleLoadBlueprintsDone(bool loadFromLocal)
{
    RestoreVariantLookup();
    Then(dataLoadingManager->LoadDataBluePrints(), [phase = StartUpPhase("HandleLoadBlueprintsDone"), loadFromLocal](SpindleStartUpScene& self, LoadingResult result) {
        if (result == LoadingResult::LoadSuccess) {
            if (self.ShouldReloadBlueprints || self.CheckForForceClearCache()) return;
            ProbeMemory("populate");
            phase.Done();
            self.OnBlueprintsLoaded(loadFromLocal);
        } else if (result == LoadingResult::LoadFail || result == LoadingResult::LoadFailDueToCouldNotExtractBP) {
            if (self.m_lastBlueprintDamaged || self.m_retryBlueprintDamaged++ >= kMaxRecoveries) throw std::runtime_error("the tables are damaged");
            self.m_lastBlueprintDamaged = true;
            self.ForceDeleteAllBlueprintsAndEtag(true);
        }
    });
}

void SpindleStartUpScene::OnBlueprintsLoaded(bool loadFromLocal)
{
    TutorialController::DeserializeTutorialDone();
    sessionManager->ProcessFeatureGatesUpdated();
    LKLocalNotificationManager::Instance(); // made now, since it reads the tables
    if (ShouldForceUpdateOffers) sessionManager->SCSUserAttributes->UpdateOffers();
    ScheduleRuleManager_r25::Init();

    // What came before these tables was applied to older ones.
    struct Request {
        Flag flag;
        void (SpindleStartUpScene::*send)();
    };
    static constexpr Request kRequests[] = {{Flag::GetGameDataDone, &SpindleStartUpScene::GetGameData},
                                            {Flag::GetUserDataDone, &SpindleStartUpScene::GetUserData},
                                            {Flag::GetServerSettingsDone, &SpindleStartUpScene::GetServerSettings}};
    for (const Request& request : kRequests) {
        if (loadFromLocal || !HasAll(request.flag)) continue;
        SetLoadingState(request.flag, false);
        (this->*request.send)();
    }
    SetLoadingState(Flag::BlueprintsLoaded, true);
}

Task<> SpindleStartUpScene::ForceLoadNewBlueprint()
{
    if (dataLoadingManager->IsLoadingData() && !IsBlueprintsLoaded()) {
        co_await StopLoadingBlueprints();
        ShouldReloadBlueprints = false;
    }
    SetLoadingState(Flag::BlueprintsLoaded, false);
    HandleLoadBlueprintsDone(false);
}

// Players whom the makers have listed get everything anew, once for each set of tables.
bool SpindleStartUpScene::CheckForForceClearCache()
{
    if (!Preferences::Has(kUserId)) return false;
    const List<std::string> listed = Split(MiscParams::Instance().ListUserIdToForceClearCache, ',');
    const std::string user = Preferences::GetText(kUserId);
    if (user.empty() || !listed.Contains(user)) return false;
    const std::string tables = SpindleLoadingUtils::GetBlueprintChangelist();
    if (Preferences::Has(kLastForcedReload)) {
        const std::string last = Preferences::GetText(kLastForcedReload);
        if (last.empty() || last == tables) return false;
    }
    Preferences::SetText(kLastForcedReload, tables);
    Preferences::Save();
    ForceDeleteAllBlueprintsAndEtag(false); // the next start fetches them
    ReloadGame();
    return true;
}

Task<> SpindleStartUpScene::CheckBlueprintVariants()
{
    const std::string last = Preferences::GetText(SpindleLoadingUtils::BLUEPRINT_LAST_VARIANTS);
    co_await Until([] { return HasAll(Flag::LoginDone); });
    const std::string variant = sessionManager->SCSUserAttributes->GetBlueprintVariantId();
    if (variant != last) {
        SpindleLoadingUtils::BlueprintsVariantLookup.clear();
        Preferences::Delete(SpindleLoadingUtils::BLUEPRINT_VARIANTS_LOOKUP);
    }
    if (variant.empty()) {
        Preferences::Delete(SpindleLoadingUtils::BLUEPRINT_LAST_VARIANTS);
        if (!last.empty() || HasNewTables()) co_await ForceLoadNewBlueprint();
        SetLoadingState(Flag::DownloadBlueprintVariantsDone, true);
        co_return;
    }

    Preferences::SetText(SpindleLoadingUtils::BLUEPRINT_LAST_VARIANTS, variant);
    const StartUpPhase phase("CheckBlueprintVariants");
    try {
        const Ptr<SpindleResponseData> reply = co_await sessionManager->CheckBlueprintVariants(variant);
        phase.Done();
        if (reply->StatusCode != kNotModified) {
            SetSubState(AsyncState::DownloadBlueprintVariants, true);
            co_return;
        }
    } catch (const std::exception& error) {
        LogWarning(std::string("The start goes on with the tables that all have: ") + error.what());
    }
    if (HasNewTables()) co_await ForceLoadNewBlueprint();
    SetLoadingState(Flag::DownloadBlueprintVariantsDone, true);
}

bool SpindleStartUpScene::HasNewTables()
{
    const bool wasDamaged = std::exchange(m_lastBlueprintDamaged, false);
    return wasDamaged || !m_isBlueprintNotModified;
}

void SpindleStartUpScene::DownloadBlueprintVariants()
{
    Then(sessionManager->DownloadBlueprintVariants(), [phase = StartUpPhase("DownloadBlueprintVariants")](SpindleStartUpScene& self, const auto&) {
        phase.Done();
        self.Then(self.ForceLoadNewBlueprint(), [](SpindleStartUpScene& self) { self.SetLoadingState(Flag::DownloadBlueprintVariantsDone, true); });
    });
}

// ---- Newer tables while the game runs

static bool IsScreenOpen(std::string_view screen)
{
    const ClassInfo* type = ClassInfo::Find(screen);
    return type && UIManager::HasInstance() && UIManager::Instance()->GetScreen(*type);
}

static bool IsGoodMomentForDownload()
{
    if (SceneFlowManager::InBattleScene() || !TutorialController::HasInstance() || !TutorialController::IsFTUEComplete()) return false;
    TutorialController& tutorials = *TutorialController::Instance();
    if (tutorials.IsAnyTutorialActive()) return false;
    const std::string& block = tutorials.LastEnteredBlock;
    const bool isLong = block.find("VipR25") != block.npos || block.find("Faction") != block.npos;
    return !(isLong && !tutorials.IsBlockComplete(block)) && !IsScreenOpen("FactionHomeController_r47");
}

void SpindleStartUpScene::VerifyBlueprint(const std::string&)
{
    if (Clock::Real() - m_lastVerifyBlueprint < kVerifyInterval) return;
    m_lastVerifyBlueprint = Clock::Real();
    Ref<SpindleStartUpScene> self = this;
    sessionManager->CheckGameData(GameDataType::Blueprints, Bind(sessionManager.get(), &SpindleSessionManager::OnGetVerify))
        .Then([self](const auto&) {
            if (!self) return;
            bool& isUpToDate = self->sessionManager->isUpdatedBluePrint;
            if (!SpindleLoadingUtils::IsLocalBluePrintExist()) isUpToDate = true;
            if (isUpToDate || !IsGoodMomentForDownload()) return;
            isUpToDate = self->m_isDownloadBluePrints = true;
            self->SetSubState(AsyncState::DownloadBlueprints, true); // also after one that failed
        })
        .Catch([](const std::exception&) {}); // asked again with the next focus
}

// ---- Bundles

void SpindleStartUpScene::LoadShaderAssetBundle() { StartRoutine(ZQXAssetBundleManager::Instance()->LoadShaders()); }

void SpindleStartUpScene::GetODLUrlFromS3()
{
    auto goOn = [](SpindleStartUpScene& self) {
        self.SetLoadingState(Flag::GetODLUrlFromS3Done, true);
        self.SetSubState(AsyncState::DownloadAssetBundleManifests);
    };
    if (!assetBundleDownloader->odlManifestURL.empty()) return goOn(*this);
    ThenOrRetry(assetBundleDownloader->GetODLFromS3(), [phase = StartUpPhase("GetODLUrlFromS3"), goOn](SpindleStartUpScene& self, bool done) {
        if (!done) return;
        phase.Done();
        goOn(self);
    });
}

void SpindleStartUpScene::DownloadAssetBundleManifests()
{
    auto goOn = [](SpindleStartUpScene& self) {
        self.SetLoadingState(Flag::DownloadAssetBundleManifestsDone, true);
        self.SetSubState(AsyncState::CalculateAssetBundleSize);
    };
    if (assetBundleDownloader->hasStartedGetMainifest) return goOn(*this);
    ThenOrRetry(assetBundleDownloader->GetGameManifestFiles(), [phase = StartUpPhase("DownloadAssetBundleManifests"), goOn](SpindleStartUpScene& self, bool) {
        phase.Done();
        goOn(self);
    });
}

void SpindleStartUpScene::CalculateAssetBundleSize()
{
    auto goOn = [](SpindleStartUpScene& self) {
        self.SetLoadingState(Flag::CalculateAssetBundleSizeDone, true);
        self.assetBundleDownloader->ShouldShowDownloadPromp(Bind(&self, [](SpindleStartUpScene& self) { self.DecideDownload().OwnedBy(&self); }));
    };
    if (assetBundleDownloader->hasStartedCalculateSize) return goOn(*this);
    ThenOrRetry(assetBundleDownloader->CalculateAssetBundleSize(), [phase = StartUpPhase("CalculateAssetBundleSize"), goOn](SpindleStartUpScene& self, int64_t) {
        phase.Done();
        goOn(self);
    });
}

Task<> SpindleStartUpScene::DecideDownload()
{
    if (!HasAll(Flag::LoginDone)) co_await Until([] { return HasAll(Flag::LoginDone); });
    if (assetBundleDownloader->ShouldDownloadAssetbundle()) SetSubState(AsyncState::DownloadCommonBundle);
    else SetAllAssetBundleStateDone();
}

void SpindleStartUpScene::StartDownloadCommonBundle()
{
    ThenOrRetry(assetBundleDownloader->DownloadCommonBundle(), [phase = StartUpPhase("DownloadCommonBundle")](SpindleStartUpScene& self) {
        phase.Done();
        self.SetLoadingState(Flag::DownloadCommonBundleDone, true);
        self.SetSubState(AsyncState::DownloadResourcesBundle, true);
    });
}
void SpindleStartUpScene::StartDownloadResourcesBundle()
{
    ThenOrRetry(assetBundleDownloader->DownloadResourcesBundle(), [phase = StartUpPhase("DownloadResourcesBundle")](SpindleStartUpScene& self) {
        phase.Done();
        self.SetLoadingState(Flag::DownloadResourcesBundleDone, true);
        self.SetSubState(AsyncState::DownloadScenesBundle, true);
    });
}
void SpindleStartUpScene::StartDownloadScenesBundle()
{
    ThenOrRetry(assetBundleDownloader->DownloadScenesBundle(), [phase = StartUpPhase("DownloadScenesBundle")](SpindleStartUpScene& self) {
        phase.Done();
        SpindleAssetBundleDownloader& downloader = *self.assetBundleDownloader;
        downloader.ApplyRosterAnimHolder();
        downloader.automaticallyRetry = true;
        downloader.isDownloadBackground = false;
        if (NewbieModularFTUEController::HasInstance()) NewbieModularFTUEController::Instance()->downloadFullAssetBundle = false;
        if (self.AssetBundleDoneCallback.HasListeners()) {
            downloader.HideDownloadUI();
            self.AssetBundleDoneCallback();
        }
        self.SetAllAssetBundleStateDone();
    });
}

void SpindleStartUpScene::SetAllAssetBundleStateDone()
{
    StartRoutine(assetBundleDownloader->DownloadLoadArenaAssetBundle());
    StartRoutine(assetBundleDownloader->DownloadEventRosterAssetBundle());
    SetLoadingState(kBundles, true);
}

void SpindleStartUpScene::DownloadAssetBundleErrorCallback(const std::string& bundleKey)
{
    if (bundleKey == SpindleAssetBundleDownloader::COMMON_ASSETBUNDLE_NAME) StartDownloadCommonBundle();
    else if (bundleKey == SpindleAssetBundleDownloader::RESOURCE_ASSETBUNDLE_NAME) StartDownloadResourcesBundle();
    else if (bundleKey == SpindleAssetBundleDownloader::SCENE_ASSETBUNDLE_NAME) StartDownloadScenesBundle();
}
