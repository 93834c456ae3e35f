#pragma once
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "engine/assets/Asset.h"

class Image;
class RawImage;
class SceneObject;
class Texture;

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
    static void SetUsingAssetBundles(bool use);
    static void ReviseResourcePathPrefix(); // for the quality of this device

    // At once, from the game's own files or an open bundle; none when missing.
    static Ref<SceneObject> LoadTemplate(const std::string& path);
    static Ptr<Asset> LoadResource(std::string_view className, const std::string& path);
    template <class T>
    static Ptr<T> LoadResource(const std::string& path)
    {
        return As<T>(LoadResource(TypeNameOf<T>(), path));
    }

    // Shows a texture that is downloaded when it is first needed. The answer stops the load, see StopLoad; the callback
    // also runs when there was nothing to load.
    using TextureCallback = Callback<const Ptr<Texture>&>;
    static int LoadOnDemandLooseTextureToImage(const std::string& path, const Ref<Image>& image, TextureCallback done = nullptr, bool fadesIn = true);
    static int LoadOnDemandLooseTextureToRawImage(const std::string& path, const Ref<RawImage>& image, TextureCallback done = nullptr, bool fadesIn = true);
    static void RemoveOdlLoadingIcon(const Ref<Image>& image);
    static void StopLoad(int id); // it then never calls back

    static void FixAudioMixers(SceneObject& object);

    static inline std::string assetBundleBaseURL, ODLassetBundleBaseURL, ODBassetBundleBaseURL;
};
