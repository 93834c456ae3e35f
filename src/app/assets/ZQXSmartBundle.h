#pragma once
#include "app/assets/BundleResult.h"
#include "app/assets/SuperManifest.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// The staged download. A super manifest lists every bundle of a build with its size and hash, and groups them into stages.
// Files are named by their hash, so they never change and a transfer can resume at any byte. It is on when the settings name
// a build ("sb_build_number"); otherwise it never gets ready, and the callers download in their own way.
class ZQXSmartBundle : public Component {
    COMPONENT(ZQXSmartBundle, Component)
public:
    using StageProgress = Callback<const std::string&, float>; // message, fraction
    using BundleProgress = Callback<float, int64_t>;           // fraction, size in bytes
    using BundleCallback = Callback<const Ptr<Bundle>&>;

    // One file: makes sure that it is in the cache, then opens it. A whole file that cannot be opened gives neither a bundle
    // nor an error.
    struct LoadRequest {
        Routine Start(std::string path, std::string url, int64_t size, Callback<float> progress); // the file's name is its MD5
        bool HadDiskFullError() const { return result.trouble == DownloadTrouble::DiskFull; }

        BundleResult result;
    };

    static Ref<ZQXSmartBundle> Instance();
    static bool SmartBundleCapable();
    static std::string GetSmartBundleBuildNumber(std::string& baseUrl); // both empty when it is off

    Routine Init(); // loads the super manifest, and asks the player to retry until it has it
    static bool IsReady();

    // These ask the player after every failure, until they succeed.
    void LoadStage(const std::string& stage, Callback<bool> done, StageProgress progress);       // false: there is no such stage
    bool LoadAssetBundle(const std::string& name, BundleProgress progress, BundleCallback done); // false: it isn't listed
    // One attempt, without a popup.
    Routine LoadFromCacheOrDownload(std::string name, Callback<const BundleResult&> done);
    bool IsBusyLoadingBatch(float& progress) const; // whether such an attempt runs

    bool StageIsCached(const std::string& stage) const; // by the lengths of its files
    int64_t BatchSizeInBytes(const std::string& batch) const;
    static std::string GetCachePath(); // empty when the system has no place for it
    static void CleanCache();

private:
    List<std::string> BundlesOf(const std::string& stage) const;
    Routine LoadStageEnumerator(std::string stage, Callback<bool> done, StageProgress progress);
    Routine LoadBundle(std::string name, BundleProgress progress, BundleCallback done);
    Routine TryBundle(std::string name, Callback<float> progress, BundleResult* result);
    static Routine DisplayDownloadErrorAndWaitForRetry(DownloadTrouble trouble, std::string marker);

    static inline Ref<ZQXSmartBundle> m_Instance;
    std::string m_BasePlatformURL;
    std::optional<SuperManifest> m_SuperManifest;
    bool m_LoadingSuperManifest = false;
    int m_PendingDownloadCount = 0;
    float m_PendingDownloadProgress = 0;
};
