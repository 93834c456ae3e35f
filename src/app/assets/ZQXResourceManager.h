#pragma once
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "engine/assets/Asset.h"

class Image;
class Material;
class RawImage;
class SceneObject;
class Texture;

// Resources of the game, from its own files or from bundles that are downloaded when they are needed. A path such as
// "UI/Icons/Coin" means the variant for this device; where there is none, the best one.
class ZQXResourceManager {
public:
    struct BundleLoad {
        AssetBundleType type = AssetBundleType::None;
        bool cache = true;
        bool progressBar = false;
        bool retryOnError = false; // asks the player until it works
    };
    // Calls back with the bundle, or none when it could not be had.
    static Routine LoadAssetBundleRoutine(std::string name, Callback<const Ptr<Bundle>&> done, BundleLoad options);
    static bool UsesAssetBundles();
    static void SetUsingAssetBundles(bool use);
    static void ReviseResourcePathPrefix(); // for the quality of this device
    static std::string FixPath(std::string_view path, bool forceHighRes, AssetBundleType type);

    // At once, from the game's own files or an open bundle; none when missing.
    static Ref<SceneObject> LoadTemplate(const std::string& path);
    static Ptr<Asset> LoadResource(std::string_view className, const std::string& path);
    template <class T>
    static Ptr<T> LoadResource(const std::string& path)
    {
        return As<T>(LoadResource(TypeNameOf<T>(), path));
    }

    // Over several frames, from a bundle that is downloaded if need be. The answer stops the load, see StopLoad; otherwise
    // it calls back once, with none when the asset is nowhere.
    using AssetCallback = Callback<const Ptr<Asset>&>;
    static int StartLoad(std::string path, std::string className, std::string bundleName, BundleLoad options, AssetCallback done);
    static void StopLoad(int id);
    static RoutineHandle FindLoad(int id); // to wait for it
    static int CurrentlyLoadingCount();
    static void CancelAllLoads();

    // Shows a texture that is downloaded when it is first needed, with a turning icon until it is there. Without the texture
    // the image stays hidden.
    using TextureCallback = Callback<const Ptr<Texture>&>;
    static int LoadOnDemandLooseTextureToImage(const std::string& path, const Ref<Image>& image, TextureCallback done = nullptr, bool fadesIn = true);
    static int LoadOnDemandLooseTextureToRawImage(const std::string& path, const Ref<RawImage>& image, TextureCallback done = nullptr, bool fadesIn = true);
    static int LoadOnDemandLooseTextureToMaterial(const std::string& path, const Ptr<Material>& material);
    static void RemoveOdlLoadingIcon(const Ref<Image>& image);

    static void FixAudioMixers(SceneObject& object);
    static void ApplyFastUIShaderToChildren(SceneObject& object); // on slow devices only

    static inline std::string assetBundleBaseURL, ODLassetBundleBaseURL, ODBassetBundleBaseURL;
};
