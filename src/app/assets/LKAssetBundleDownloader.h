#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

enum class TipsType : int;

// Downloads whatever the start-up doesn't, and knows what every bundle is called.
class LKAssetBundleDownloader : public ZQXSingleton<LKAssetBundleDownloader> {
    COMPONENT(LKAssetBundleDownloader, ZQXSingleton<LKAssetBundleDownloader>)
public:
    // ---- Names, all in lower case. They are the contract with the content server.

    static std::string GetVariantSuffix(bool lowRes, bool mhirez);
    static std::string GetDeviceSuffix(); // of this device
    static std::string GetCommonAssetBundleName() { return "lk_common"; }
    static std::string GetResourceAssetBundleName(std::string_view suffix);
    static std::string GetSceneAssetBundleName(std::string_view suffix);
    static std::string GetCharacterAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes);
    static std::string GetSSVariantAssetBundleName(std::string_view group, std::string_view templateName, bool lowRes, std::string_view variant);
    static std::string GetAbilityAssetBundleName(std::string_view animTrigger);
    static std::string GetRosterAssetBundleName(std::string_view animatorName);
    static std::string GetRosterBackgroundAssetBundleName(std::string_view eventFolder, bool lowRes);
    static std::string GetVictoryAssetBundleName(std::string_view templateName);
    static std::string GetMapAssetBundleName(std::string_view folder, bool lowRes);
    static std::string GetVFXAssetBundleName(std::string_view folder, bool lowRes);
    static std::string GetArenaAssetBundleName(std::string_view folder, bool lowRes);
    static std::string GetOnDemandLooseAssetBundleName(std::string_view path, bool lowRes, bool appendVariantPrefix);
    static std::string GetOnDemandLooseAssetBundleName(std::string_view path); // for this device

    // Finds out where the content lies, and tells the resource manager. Waits until it is known.
    Routine GetAssetBundleURLCoroutine();

    // ---- The rest of the content, for those who have just played their first battle

    // An error with one button. While the download runs behind a battle, nothing is shown and it is tried again by itself.
    void ShowMessage(const std::string& title, const std::string& body, Callback<> retry, const std::string& retryButton);
    Routine AskToRetry(std::string errorCode, std::string bodyKey = "!!ERROR_LOADING_ASSETS_BODY"); // until it is answered
    bool CaculateAssetBundleDownloadSize(); // true when the server did not tell a size
    bool IsAssetBundleCached();
    void ShowDownloadAssetLoaderUI();
    void StartSlideShow(TipsType type);
    void StopSlideShow();
    Routine IE_StartDownloadFullAssetBundle();
    bool IsDone() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAppFocus(bool focused) override;

    bool isDownloadFullAssetBundleInBackground = false; // behind the first battle: no popups
    static inline Event<> onDownloadFullAssetBundleDone;

private:
    static void ReadSettings();
    void OnAlertClosed();
    void OnAlertButton(std::string) { OnAlertClosed(); }
    Routine RetrySoon(Callback<> retry);
    Routine LoadStep(std::string name, int errorCode);

    List<Callback<>> m_alertRetries; // of the system's alerts, the newest first
    int m_loadCount = 0, m_doneCount = 0;
    int64_t m_downloadedSize = 0, m_currentSize = 0;
};
