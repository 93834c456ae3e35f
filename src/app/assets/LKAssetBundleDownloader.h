#pragma once
#include "app/assets/BundleResult.h"
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"

class AudioMixer;
class AudioSource;
class LKAssetBundleDownloaderUI;
class RetryPrompt;
class Scene;
class Text;
enum class LoadMode;
enum class TipsType : int;

// Knows what every bundle is called and where it lies, and downloads the main content for players whom the start-up has sent
// into their first battle without it.
class LKAssetBundleDownloader : public ZQXSingleton<LKAssetBundleDownloader> {
    COMPONENT(LKAssetBundleDownloader, ZQXSingleton<LKAssetBundleDownloader>)
public:
    // ---- Names, all in lower case. They are the contract with the content server.

    static std::string GetVariantSuffix(bool lowRes, bool mhirez);
    static std::string GetDeviceSuffix();
    static std::string GetCommonAssetBundleName() { return "lk_common"; }
    static std::string GetResourceAssetBundleName(std::string_view suffix = GetDeviceSuffix());
    static std::string GetSceneAssetBundleName(std::string_view suffix = GetDeviceSuffix());
    static std::string GetCharacterAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes);
    static std::string GetSSVariantAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes, std::string_view variant);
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

    // ---- Where the content lies

    static std::string GetAssetBundleBaseURL();
    static std::string GetODLAssetBundleBaseURL();
    static std::string GetODBAssetBundleBaseURL();
    static std::string GetBasePlatformUrl();
    static Routine GetAssetBundleURLCoroutine(); // asks the server, waits until all are known, and tells the resource manager
    static void HandOverBaseURLs();              // the last of these steps alone
    Promise<std::optional<int64_t>> GetDownloadSize(const std::string& baseUrl, const std::string& name);

    // ---- The first music, and the mixer of the game. The start-up's downloader holds both; none without it.

    static Ptr<AudioMixer> masterMixer();
    static Ref<AudioSource> musicAudioSource();
    static bool IsMusicPlaying();
    static void StopMusic();

    // ---- Errors. While the download runs behind a battle, nothing is shown and it is tried again by itself.

    void ShowMessage(const std::string& title, const std::string& body, Callback<> retry, const std::string& retryButton);
    Promise<> AskToRetry(DownloadTrouble trouble, std::string_view code = "");

    // ---- The full download

    Promise<bool> CaculateAssetBundleDownloadSize(); // true when the server did not tell the size of a main bundle
    static bool IsAssetBundleCached();
    void ShowDownloadAssetLoaderUI();
    static void StartSlideShow(TipsType type);
    static void StopSlideShow();
    Routine IE_StartDownloadFullAssetBundle(); // may end before the download does, which raises onDownloadFullAssetBundleDone
    bool IsDone() const { return loadCount >= 1 && doneCount >= loadCount; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnDisabled() override;

    std::string assetBundleDownloaderUITemplateName = "Prefabs/UI_AssetBundleDownloader";
    Ref<Text> mBuildVersion; // shown until this starts
    std::string firstMusicPath = "BGM/ReveVarur-FINAL";
    bool isDownloadFullAssetBundleInBackground = false;
    static inline bool reloadedUI = false; // the progress display was made; that happens once in a run
    static inline Event<> onDownloadFullAssetBundleDone;

private:
    struct MainStep;
    static List<MainStep> MainSteps();

    static void AskForVersionAgain(const std::string& error);
    void OnLevelLoaded(Ref<Scene> scene, LoadMode mode);
    Task<bool> MeasureSizes();

    void LoadMusicPath();
    void PlayMusic(const Ptr<Bundle>& bundle);
    void FinishDownload();
    Routine DownloadStaged();
    Routine FatalError();
    Routine DownloadBundleByBundle();
    Routine DownloadMusic();
    Routine DownloadMainBundle(MainStep step);
    Routine WaitForSpace(std::string firstStep, std::string diskFullLabel);
    void CountFinishedBundle();
    bool GetProgressCallback(std::string& message, float& progress);

    Ref<RetryPrompt> m_prompt;
    Ref<LKAssetBundleDownloaderUI> ui;
    int loadCount = 0, doneCount = 0;
    int64_t totalDownloadSize = 0, downloadedSize = 0;
    int64_t musicAssetBundleSize = 0, commonAssetBundleSize = 0, resourceAssetBundleSize = 0, sceneAssetBundleSize = 0;
    int64_t currentAssetBundleSize = 0, m_currentBytes = 0;
    List<std::string> m_reportedFullDisks;
    std::string m_stageMessage;
    float m_stageProgress = 0;
};
