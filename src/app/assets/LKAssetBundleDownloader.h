#pragma once
#include "app/assets/BundleResult.h"
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"

class AudioMixer;
class AudioSource;
class FullBundleDownload;
class LKAssetBundleDownloaderUI;
class RetryPrompt;
class Scene;
class Text;
enum class LoadMode;
enum class TipsType : int;

// The game's bundle service. It knows the name and address of every bundle, shows download errors, and downloads the main
// content for a new player who went into the first battle without it.
class LKAssetBundleDownloader : public ZQXSingleton<LKAssetBundleDownloader> {
    COMPONENT(LKAssetBundleDownloader, ZQXSingleton<LKAssetBundleDownloader>)
public:
    static constexpr const char* CLIENT_VERSION_STRING_KEY = "LKAssetBundleDownloader_ClientVersionString"; // in the preferences
    static constexpr const char* DEFAULT_FIRST_MUSIC_PATH = "BGM/ReveVarur-FINAL";

    // ---- Bundle names, all in lower case. They must match the content server's layout.

    static constexpr const char* COMMON_ASSET_BUNDLE_NAME = "lk_common";
    static constexpr const char* RESOURCE_ASSET_BUNDLE_NAME = "lk_resources";
    static constexpr const char* SCENE_ASSET_BUNDLE_NAME = "lk_scenes";
    static constexpr const char* ON_DEMAND_LOOSE_FOLDER_NAME = "OnDemandLoose";
    static constexpr const char* ODL_CHARACTER_ASSETBUNDLE_NAME_PREFIX = "odb/characters/lk_character_";
    static constexpr const char* ODB_ABILITY_ASSETBUNDLE_NAME_PREFIX = "odb/abilities/";
    static constexpr const char* ODB_ROSTERANIM_ASSETBUNDLE_NAME_PREFIX = "odb/rosters/";
    static constexpr const char* ODB_ROSTER_ASSETBUNDLE_NAME_PREFIX = "odb/rosterbg/";
    static constexpr const char* ODB_VICTORY_ASSETBUNDLE_NAME_PREFIX = "odb/victories/";
    static constexpr const char* ODB_MAP_ASSETBUNDLE_NAME_PREFIX = "odb/maps/";
    static constexpr const char* ODB_VFX_ASSETBUNDLE_NAME_PREFIX = "odb/vfxs/";
    static constexpr const char* ODB_ARENA_ASSETBUNDLE_NAME_PREFIX = "odb/arena/";

    static std::string GetVariantSuffix(bool lowRes, bool mhirez);
    static std::string GetDeviceSuffix();
    static std::string GetCommonAssetBundleName() { return COMMON_ASSET_BUNDLE_NAME; }
    static std::string GetResourceAssetBundleName(std::string_view suffix = GetDeviceSuffix());
    static std::string GetResourceAssetBundleName(bool lowRes, bool isAfterFTUE, bool mhirez); // the same before and after
    static std::string GetSceneAssetBundleName(std::string_view suffix = GetDeviceSuffix());
    static std::string GetSceneAssetBundleName(bool lowRes, bool mhirez);
    static std::string GetCharacterAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes);
    static std::string GetSSVariantAssetBundleName(
        std::string_view group, std::string_view templateName, bool lowRes, std::string_view variant);
    static std::string GetAbilityAssetBundleName(std::string_view animTrigger);
    static std::string GetRosterAssetBundleName(std::string_view animatorName);
    static std::string GetRosterAssetBundleName(std::string_view eventFolder, bool lowRes); // the roster's background during an event
    static std::string GetVictoryAssetBundleName(std::string_view templateName);
    static std::string GetMapAssetBundleName(std::string_view folder, bool lowRes);
    static std::string GetVFXAssetBundleName(std::string_view folder, bool lowRes);
    static std::string GetArenaAssetBundleName(std::string_view folder, bool lowRes);
    static std::string GetOnDemandLooseAssetBundleName(std::string_view path, bool lowRes, bool appendVariantPrefix);
    static std::string GetOnDemandLooseAssetBundleName(std::string_view path); // for this device
    std::string GetMusicAssetBundleName() const { return GetOnDemandLooseAssetBundleName(firstMusicPath); }

    // ---- Addresses

    static std::string GetAssetBundleBaseURL();
    static std::string GetODLAssetBundleBaseURL();
    static std::string GetODBAssetBundleBaseURL();
    static std::string GetBasePlatformUrl();
    static Routine GetAssetBundleURLCoroutine(); // asks the server, waits until the addresses are known, and hands them over
    static void HandOverBaseURLs();              // to the resource manager
    Promise<std::optional<int64_t>> GetDownloadSize(const std::string& baseUrl, const std::string& name);

    // ---- The game's mixer, and the music that plays during the full download. The start-up's downloader holds the mixer
    // and the source; without it both read as none.

    static Ptr<AudioMixer> masterMixer();
    static void SetMasterMixer(Ptr<AudioMixer> mixer);
    static Ref<AudioSource> musicAudioSource();
    static void SetMusicAudioSource(Ref<AudioSource> source);
    void LoadMusicPath(); // from the settings
    void PlayMusic(const Ptr<Bundle>& bundle);
    static bool IsMusicPlaying();
    static void StopMusic();

    // ---- Errors. While the download runs behind a battle, nothing is shown and the retry runs by itself.

    void ShowMessage(const std::string& title, const std::string& body, Callback<> retry, const std::string& retryButton);
    Promise<> AskToRetry(const std::string& title, const std::string& body); // resolved by the retry
    Promise<> AskToRetry(DownloadTrouble trouble, std::string_view code = "");

    // ---- The full download

    Promise<bool> CaculateAssetBundleDownloadSize(); // true when the server did not tell the size of a main bundle
    static bool IsAssetBundleCached();
    void ShowDownloadAssetLoaderUI();
    static void StartSlideShow(TipsType type);
    static void StopSlideShow();
    Routine IE_StartDownloadFullAssetBundle(); // may end before the download does, which raises onDownloadFullAssetBundleDone
    bool IsDone() const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;

    std::string assetBundleDownloaderUITemplateName = "Prefabs/UI_AssetBundleDownloader";
    Ref<Text> mBuildVersion; // removed in the first frame
    std::string firstMusicPath = DEFAULT_FIRST_MUSIC_PATH;
    bool isDownloadFullAssetBundleInBackground = false;
    static inline bool reloadedUI = false; // the progress display was made; that happens once in a run
    static inline Event<> onDownloadFullAssetBundleDone;

private:
    static void ErrorVersionCallback(const std::string& error);
    static void ErrorVersionRetryCallback();
    void OnLevelLoaded(Ref<Scene> scene, LoadMode mode);

    Ref<RetryPrompt> m_prompt;
    Ref<FullBundleDownload> m_fullDownload;
    Ref<LKAssetBundleDownloaderUI> ui;
};
