#include "app/assets/LKAssetBundleDownloader.h"

#include "app/assets/ContentLocations.h"
#include "app/assets/FullBundleDownload.h"
#include "app/assets/LKAssetBundleDownloaderUI.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/BusyIcon3DController.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "app/startup/SlideShowController.h"
#include "core/EngineExtensions.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXUtils.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Text.h"

DESCRIBE(LKAssetBundleDownloader)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    OPTIONAL_FIELDS(assetBundleDownloaderUITemplateName, mBuildVersion)
}

static const OnReload s_reset([] { LKAssetBundleDownloader::onDownloadFullAssetBundleDone.Clear(); });

void LKAssetBundleDownloader::OnCreated()
{
    ZQXSingleton::OnCreated();
    m_prompt = &GetObject().AddComponent<RetryPrompt>();
    m_fullDownload = &GetObject().AddComponent<FullBundleDownload>();
}

void LKAssetBundleDownloader::OnEnabled() { Follow(this, SceneManager::onSceneLoaded, &LKAssetBundleDownloader::OnLevelLoaded); }

void LKAssetBundleDownloader::OnFirstFrame()
{
    if (mBuildVersion) DestroySoon(&mBuildVersion->GetObject());
}

// ---- Names

template <class... Parts>
static std::string NameOfBundle(const Parts&... parts)
{
    std::string name;
    ((name += parts), ...);
    return ToLower(name);
}
static const char* Quality(bool lowRes) { return lowRes ? ZQXLODManager::lowResFolderName : ZQXLODManager::hiResFolderName; }

std::string LKAssetBundleDownloader::GetVariantSuffix(bool lowRes, bool mhirez)
{
    return !lowRes && mhirez ? ZQXLODManager::mhiResFolderName : Quality(lowRes);
}
std::string LKAssetBundleDownloader::GetDeviceSuffix()
{
    return GetVariantSuffix(ZQXLODManager::IsLowEndDevice(), !ZQXLODManager::IsHDDevice());
}

std::string LKAssetBundleDownloader::GetResourceAssetBundleName(std::string_view suffix)
{
    return NameOfBundle(RESOURCE_ASSET_BUNDLE_NAME, suffix);
}
std::string LKAssetBundleDownloader::GetResourceAssetBundleName(bool lowRes, bool, bool mhirez)
{
    return GetResourceAssetBundleName(GetVariantSuffix(lowRes, mhirez));
}
std::string LKAssetBundleDownloader::GetSceneAssetBundleName(std::string_view suffix)
{
    return NameOfBundle(SCENE_ASSET_BUNDLE_NAME, suffix);
}
std::string LKAssetBundleDownloader::GetSceneAssetBundleName(bool lowRes, bool mhirez)
{
    return GetSceneAssetBundleName(GetVariantSuffix(lowRes, mhirez));
}

std::string LKAssetBundleDownloader::GetCharacterAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes)
{
    return NameOfBundle(ODL_CHARACTER_ASSETBUNDLE_NAME_PREFIX, group, "_", templateName, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetSSVariantAssetBundleName(
    std::string_view group, std::string_view templateName, bool lowRes, std::string_view variant)
{
    return NameOfBundle(GetCharacterAssetBundleName(group, templateName, lowRes), "_tex.", variant);
}
std::string LKAssetBundleDownloader::GetAbilityAssetBundleName(std::string_view animTrigger)
{
    return NameOfBundle(ODB_ABILITY_ASSETBUNDLE_NAME_PREFIX, animTrigger, ZQXLODManager::hiResFolderName);
}
std::string LKAssetBundleDownloader::GetRosterAssetBundleName(std::string_view animatorName)
{
    return NameOfBundle(ODB_ROSTERANIM_ASSETBUNDLE_NAME_PREFIX, animatorName, ZQXLODManager::hiResFolderName);
}
std::string LKAssetBundleDownloader::GetRosterAssetBundleName(std::string_view eventFolder, bool lowRes)
{
    return NameOfBundle(ODB_ROSTER_ASSETBUNDLE_NAME_PREFIX, eventFolder, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetVictoryAssetBundleName(std::string_view templateName)
{
    return NameOfBundle(ODB_VICTORY_ASSETBUNDLE_NAME_PREFIX, templateName, ZQXLODManager::hiResFolderName);
}
std::string LKAssetBundleDownloader::GetMapAssetBundleName(std::string_view folder, bool lowRes)
{
    return NameOfBundle(ODB_MAP_ASSETBUNDLE_NAME_PREFIX, folder, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetVFXAssetBundleName(std::string_view folder, bool lowRes)
{
    return NameOfBundle(ODB_VFX_ASSETBUNDLE_NAME_PREFIX, folder, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetArenaAssetBundleName(std::string_view folder, bool lowRes)
{
    return NameOfBundle(ODB_ARENA_ASSETBUNDLE_NAME_PREFIX, folder, Quality(lowRes));
}

std::string LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(std::string_view path, bool lowRes, bool appendVariantPrefix)
{
    if (!appendVariantPrefix) return NameOfBundle(ON_DEMAND_LOOSE_FOLDER_NAME, "/", path, Quality(lowRes));
    const size_t slash = path.rfind('/');
    const std::string_view folder = slash == path.npos ? "" : path.substr(0, slash);
    const std::string_view file = path.substr(slash + 1);
    const bool needsPrefix = ZQXLODManager::IsLowEndDevice() && !file.starts_with("low_");
    return NameOfBundle(ON_DEMAND_LOOSE_FOLDER_NAME, "/", folder, "/", needsPrefix ? "low_" : "", file, Quality(lowRes));
}
std::string LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(std::string_view path)
{
    return GetOnDemandLooseAssetBundleName(path, ZQXLODManager::IsLowEndDevice(), true);
}

// ---- Addresses

std::string LKAssetBundleDownloader::GetAssetBundleBaseURL() { return ZQXAssetBundleManager::Instance()->AssetBundleURL; }
std::string LKAssetBundleDownloader::GetODLAssetBundleBaseURL() { return ZQXAssetBundleManager::Instance()->GetODLAssetBundleURL(); }
std::string LKAssetBundleDownloader::GetODBAssetBundleBaseURL() { return ZQXAssetBundleManager::Instance()->GetODBAssetBundleURL(); }
std::string LKAssetBundleDownloader::GetBasePlatformUrl() { return PlatformUrl(GetAssetBundleBaseURL()); }

Routine LKAssetBundleDownloader::GetAssetBundleURLCoroutine()
{
    if (GetAssetBundleBaseURL().empty()) AssetBundleSettings::Read().FillInMissingUrls();
    if (ZQXAssetBundleManager::USE_VERSION_FILE_FROM_S3) co_await ZQXAssetBundleManager::Instance()->GetODLUrlFromS3(&ErrorVersionCallback);
    const auto areKnown = [] { return !GetAssetBundleBaseURL().empty() && !GetODLAssetBundleBaseURL().empty(); };
    if (!areKnown()) co_await Until(areKnown);
    HandOverBaseURLs();
}

// The player is asked only when there is no older address to go on with.
void LKAssetBundleDownloader::ErrorVersionCallback(const std::string& error)
{
    if (error.empty() || !GetODLAssetBundleBaseURL().empty()) return;
    Instance()->AskToRetry(DownloadTrouble::Network, "80").Then(&ErrorVersionRetryCallback);
}

void LKAssetBundleDownloader::ErrorVersionRetryCallback()
{
    Instance()->StartRoutine(ZQXAssetBundleManager::Instance()->GetODLUrlFromS3(&ErrorVersionCallback));
}

void LKAssetBundleDownloader::HandOverBaseURLs()
{
    ZQXResourceManager& resources = *ZQXResourceManager::Instance();
    resources.assetBundleBaseURL = GetAssetBundleBaseURL();
    resources.ODLassetBundleBaseURL = GetODLAssetBundleBaseURL();
    resources.ODBassetBundleBaseURL = GetODBAssetBundleBaseURL();
    ZQXResourceManager::ReviseResourcePathPrefix();
}

Promise<std::optional<int64_t>> LKAssetBundleDownloader::GetDownloadSize(const std::string& baseUrl, const std::string& name)
{
    return ZQXUtils::GetWebFileSize(PlatformUrl(baseUrl) + name).OwnedBy(this);
}

// ---- The first music

Ptr<AudioMixer> LKAssetBundleDownloader::masterMixer()
{
    const Ref<SpindleAssetBundleDownloader>& startUp = SpindleAssetBundleDownloader::Instance();
    return startUp ? startUp->masterMixer : nullptr;
}

void LKAssetBundleDownloader::SetMasterMixer(Ptr<AudioMixer> mixer)
{
    if (const Ref<SpindleAssetBundleDownloader>& startUp = SpindleAssetBundleDownloader::Instance())
        startUp->masterMixer = std::move(mixer);
}

Ref<AudioSource> LKAssetBundleDownloader::musicAudioSource()
{
    const Ref<SpindleAssetBundleDownloader>& startUp = SpindleAssetBundleDownloader::Instance();
    return startUp ? startUp->musicAudioSource : nullptr;
}

void LKAssetBundleDownloader::SetMusicAudioSource(Ref<AudioSource> source)
{
    if (const Ref<SpindleAssetBundleDownloader>& startUp = SpindleAssetBundleDownloader::Instance()) startUp->musicAudioSource = source;
}

void LKAssetBundleDownloader::LoadMusicPath()
{
    const std::string path = AssetBundleSettings::Read().firstMusicPath;
    if (!path.empty()) firstMusicPath = path;
}

void LKAssetBundleDownloader::PlayMusic(const Ptr<Bundle>& bundle)
{
    const Ptr<AudioClip> clip = As<AudioClip>(ZQXResourceManager::LoadResource(bundle, firstMusicPath, AssetBundleType::OnDemandLoose));
    const Ref<AudioSource> source = musicAudioSource();
    if (clip && source) {
        source->clip = clip;
        source->loop = false;
        source->Play();
    }
    if (const Ptr<AudioMixer> mixer = masterMixer()) mixer->SetFloat("musicVol", ZQXMusicController::GetDecibelsInSetting());
}

bool LKAssetBundleDownloader::IsMusicPlaying() { return musicAudioSource() && musicAudioSource()->IsPlaying(); }

void LKAssetBundleDownloader::StopMusic()
{
    if (const Ref<AudioSource> source = musicAudioSource()) source->Stop();
}

// ---- Errors

void LKAssetBundleDownloader::ShowMessage(
    const std::string& title, const std::string& body, Callback<> retry, const std::string& retryButton)
{
    if (isDownloadFullAssetBundleInBackground) m_prompt->RetryQuietly(std::move(retry));
    else m_prompt->Show(title, body, std::move(retry), retryButton);
}

Promise<> LKAssetBundleDownloader::AskToRetry(const std::string& title, const std::string& body)
{
    const Promise<> answered;
    ShowMessage(title, body, [answered] { answered.Resolve(); }, ZQXLocalization::Get("!!Btn_Retry"));
    return answered;
}

Promise<> LKAssetBundleDownloader::AskToRetry(DownloadTrouble trouble, std::string_view code)
{
    return AskToRetry(RetryPrompt::Title(trouble, code), RetryPrompt::Body(trouble) + "\n");
}

// ---- The full download

Promise<bool> LKAssetBundleDownloader::CaculateAssetBundleDownloadSize() { return m_fullDownload->MeasureSizes().OwnedBy(this); }
bool LKAssetBundleDownloader::IsAssetBundleCached() { return FullBundleDownload::AreMainBundlesCached(); }
Routine LKAssetBundleDownloader::IE_StartDownloadFullAssetBundle() { return m_fullDownload->Run(); }
bool LKAssetBundleDownloader::IsDone() const { return m_fullDownload->IsDone(); }

// ---- What the player sees meanwhile

void LKAssetBundleDownloader::OnLevelLoaded(Ref<Scene>, LoadMode)
{
    if (std::exchange(reloadedUI, true)) return;
    const Ref<SceneObject> source = ZQXResourceManager::LoadTemplate(assetBundleDownloaderUITemplateName);
    if (!source) return;
    if (ui) ui->DestroyUI();
    ui = EngineExtensions::InstantiateAsChild(&GetObject(), source)->GetComponent<LKAssetBundleDownloaderUI>();
}

void LKAssetBundleDownloader::ShowDownloadAssetLoaderUI()
{
    if (LoadingAnimPanelController::HasInstance()) LoadingAnimPanelController::Instance()->ShowAnimPanel();
    if (BusyIcon3DController::HasInstance() && !BusyIcon3DController::Instance()->isOn()) BusyIcon3DController::Show(false);
    const Ref<LKAssetBundleDownloaderUI> display = LKAssetBundleDownloaderUI::Instance();
    if (!display) return;
    display->ForceHideProgressBar = false;
    display->forceHideBusy = true;
    display->HideMessageLabel(false);
}

void LKAssetBundleDownloader::StartSlideShow(TipsType type)
{
    const Ref<SlideShowController> show = SlideShowController::GetOrMake();
    BusyIcon3DController::Show(false);
    if (show) show->TriggerSlideShow(type);
}

void LKAssetBundleDownloader::StopSlideShow()
{
    if (!SlideShowController::HasInstance()) return;
    BusyIcon3DController::Show(false);
    SlideShowController::Instance()->StopSlideShow();
}
