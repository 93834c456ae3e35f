#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"

class Bundle;
class Image;

ENUM(AssetBundleType, None = 0, OnDemandLoose, OnDemandBundle)
enum class UnloadObjects { Keep, Destroy };

// The bundles that are open now.
class ZQXAssetBundleManager {
public:
    static Ptr<Bundle> GetAssetBundleByName(std::string_view name); // in any letter case; none when it isn't loaded
    static void UnloadAssetBundle(const Ptr<Bundle>& bundle, UnloadObjects objects, bool queued = false);
};

// Resources of the game, from its own files or from bundles that are downloaded when they are needed.
class ZQXResourceManager {
public:
    struct BundleLoad {
        AssetBundleType type = AssetBundleType::None;
        bool cache = true;
        bool progressBar = false;
        bool retryOnError = false;
    };
    // Calls back with the bundle, or none when it could not be had.
    static Routine LoadAssetBundleRoutine(std::string name, Callback<const Ptr<Bundle>&> done, BundleLoad options);
    static bool UsesAssetBundles();
    // Shows a picture that is downloaded when it is first needed.
    static void LoadOnDemandLooseTextureToImage(const std::string& path, const Ref<Image>& image);
};

// What the bundles are called.
class LKAssetBundleDownloader {
public:
    static std::string GetAbilityAssetBundleName(std::string_view animTrigger);
};
