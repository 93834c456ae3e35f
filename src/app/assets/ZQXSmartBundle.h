#pragma once
#include "app/assets/BundleResult.h"
#include "app/assets/SuperManifest.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// The staged download: one document lists every bundle of a build with its size and hash, and groups them into stages. Files
// are named by their hash, so they never change and a transfer can go on at any byte. It is on when the settings name a
// build ("sb_build_number"); without one it never gets ready, and the callers take their own roads.
class ZQXSmartBundle : public Component {
    COMPONENT(ZQXSmartBundle, Component)
public:
    using StageProgress = Callback<const std::string&, float>; // message, fraction
    using BundleProgress = Callback<float, int64_t>;           // fraction, size in bytes
    using BundleCallback = Callback<const Ptr<Bundle>&>;

    static Ref<ZQXSmartBundle> Instance();
    static bool SmartBundleCapable();
    static std::string GetSmartBundleBuildNumber(std::string& baseUrl); // both empty when it is off

    Routine Init(); // asks the player until the document is there
    static bool IsReady();

    // These ask the player after every failure, until they succeed.
    void LoadStage(const std::string& stage, Callback<bool> done, StageProgress progress);       // false: there is no such stage
    bool LoadAssetBundle(const std::string& name, BundleProgress progress, BundleCallback done); // false: it isn't listed
    // One attempt, without a word to the player.
    Routine LoadFromCacheOrDownload(std::string name, Callback<const BundleResult&> done);
    bool IsBusyLoadingBatch(float& progress) const; // with one of those

    bool StageIsCached(const std::string& stage) const; // by the lengths of its files
    int64_t BatchSizeInBytes(const std::string& batch) const;
    static std::string GetCachePath(); // empty when the system has no place for it
    static void CleanCache();

private:
    List<std::string> BundlesOf(const std::string& stage) const;
    Routine LoadStageEnumerator(std::string stage, Callback<bool> done, StageProgress progress);
    Routine LoadBundle(std::string name, BundleProgress progress, BundleCallback done);
    Routine TryBundle(std::string name, Callback<float> progress, BundleResult* result);
    Routine EnsureFileIsInCache(SuperManifest::ABDesc file, Callback<float> progress, BundleResult* result);
    static Routine DisplayDownloadErrorAndWaitForRetry(DownloadTrouble trouble, std::string marker);

    static inline Ref<ZQXSmartBundle> m_Instance;
    std::string m_BasePlatformURL;
    std::optional<SuperManifest> m_SuperManifest;
    bool m_LoadingSuperManifest = false;
    int m_PendingDownloadCount = 0;
    float m_PendingDownloadProgress = 0;
};
