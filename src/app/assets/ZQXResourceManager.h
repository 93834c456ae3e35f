#pragma once
#include "app/assets/ZQXAssetBundleManager.h"
#include "engine/assets/Asset.h"

class AudioMixer;
class Graphic;
class Image;
class Material;
class RawImage;
class RetryPrompt;
class Texture;

// How a picture comes into its widget.
struct TextureLoad {
    bool fadesIn = true;
    bool retryOnError = false; // asks the player until it works
    bool autoDestroy = true;   // the sprite goes with the image's object
};

// Resources of the game, from bundles that are open or downloaded when they are needed, else from its own files. A path such
// as "UI/Icons/Coin" means the variant for this device; where there is none, the best one. It outlives a reload; its loads don't.
class ZQXResourceManager : public ZQXSingleton<ZQXResourceManager> {
    COMPONENT(ZQXResourceManager, ZQXSingleton<ZQXResourceManager>)
public:
    // ---- Paths

    static constexpr const char* resourcePathPrefix_hires = "Assets/_hirez/Resources/";
    static constexpr const char* resourcePathPrefix_mhires = "Assets/_mhirez/Resources/";
    static constexpr const char* resourcePathPrefix_lores = "Assets/_lowrez/Resources/";

    static bool IsUsingAssetBundles() { return HasInstance() && Instance()->m_UsingAssetBundles; }
    static void SetUsingAssetBundles(bool use); // there is no way back
    static bool LoadSSFromODB() { return true; }
    static void ReviseResourcePathPrefix();                                                     // for the quality of this device
    static std::string FixPath(std::string_view path, bool forceHighRes, AssetBundleType type); // as bundles know it
    static std::string GetResourceName(std::string_view path);                                  // as the game's own files know it
    static std::string GetResourceName(std::string_view path, bool lowRes);

    // ---- At once; none when missing. An empty class name takes any kind.

    static Ref<SceneObject> LoadTemplate(const std::string& path);
    static Ptr<Asset> LoadResource(std::string_view className, const std::string& path);
    template <class T>
    static Ptr<T> LoadResource(const std::string& path)
    {
        return As<T>(LoadResource(TypeNameOf<T>(), path));
    }
    // Looks in this bundle first.
    static Ptr<Asset> LoadResource(const Ptr<Bundle>& bundle, const std::string& path, AssetBundleType type, bool forceHighRes = false);

    // ---- Over several frames

    struct BundleLoad {
        AssetBundleType type = AssetBundleType::None;
        bool cache = true;
        bool progressBar = false;
        bool retryOnError = false;           // asks the player until it works
        bool unloadAssetBundle = false;      // of a resource: the bundle is closed again if it was fetched for it
        bool unloadAllLoadedObjects = false; // and what was loaded from it goes, too
    };
    // Calls back with the bundle, or none when it could not be had.
    static Routine LoadAssetBundleCoroutine(std::string name, Callback<const Ptr<Bundle>&> done, BundleLoad options);

    // Answers the id of the load. Unless that is stopped it calls back once, with none when the asset is nowhere.
    using AssetCallback = Callback<const Ptr<Asset>&>;
    static int StartLoadResourceCoroutine(
        std::string path, std::string className, std::string bundleName, BundleLoad options, AssetCallback done);
    static int StartLooseLoad(const std::string& path, std::string_view className, AssetCallback done, bool retryOnError = false);
    static RoutineHandle EnumerateLoadResourceCoroutine(int id); // to wait for it; none once it is over
    static void StopLoadResourceCoroutine(int id);
    static int currentlyLoadingCount();
    static void ClearTrackedLoadResourceCoroutines(); // they go on, but nobody waits for them
    static void CancelAllCoroutines();

    void ShowMessage(const std::string& title, const std::string& body, Callback<> retry, const std::string& retryButton);

    // ---- Pictures that are downloaded when they are first shown, with a turning icon until they are there. Without its
    // picture a widget stays hidden. To give a widget another picture, first stop the earlier load and remove its icon.

    using TextureCallback = Callback<const Ptr<Texture>&>;
    static int LoadOnDemandLooseTextureToImage(
        const std::string& path, const Ref<Image>& image, TextureCallback done = nullptr, TextureLoad how = {});
    static int LoadOnDemandLooseTextureResourceToRawImage(
        const std::string& path, const Ref<RawImage>& image, TextureCallback done = nullptr, TextureLoad how = {});
    static int LoadOnDemandLooseTextureResourceToRawImage(
        const std::string& path, const Ptr<Material>& material, TextureCallback done = nullptr, TextureLoad how = {});
    // For superstar tiles: the portrait is dropped when the tile wants another one by then.
    template <class Tile>
    static int LoadOnDemandLooseTextureToImageWithCancel(const Ref<Tile>& tile, const std::string& path, const Ref<Image>& image)
    {
        const auto isWanted = [tile, path] { return !tile || tile->CurrentWrestlerPortraitODL == path; };
        return LoadToImage(path, image, nullptr, {.autoDestroy = false}, isWanted);
    }
    static void RemoveOdlLoadingIcon(const Ref<Image>& image);

    // ---- What every loaded object gets: its sounds go to the live mixer, and on weak devices its graphics a cheaper material.

    static void FixLoadedResource(SceneObject& object);
    static void FixAudioMixers(SceneObject& object);
    static void ApplyFastUIShaderForFPS(SceneObject& object) { ApplyFastUIShaderToChildren(object); }
    static void ApplyFastUIShaderToChildren(SceneObject& object);
    static bool ApplyFastUIShaderToSingle(const Ref<Graphic>& graphic); // false for masked ones, and those with a material of their own

    // ---- Files in the temporary folder. What the disk refuses is passed over.

    static void SaveTempCacheData(std::string_view name, std::string_view bytes);
    static std::optional<std::string> LoadTempCacheData(std::string_view name);
    static bool DoesTempCacheDataExist(std::string_view name);
    static void PurgeTempCacheData(std::string_view name);
    static void PurgeAllTempCacheData();                                                              // folders stay
    static std::optional<std::string> BytesToString(const std::optional<std::string>& bytes);         // what is no UTF-8 becomes U+FFFD
    static std::optional<std::string> StringToBytes(std::optional<std::string> text) { return text; } // texts are UTF-8 already

    void OnCreated() override;

    bool useLocalResources = false;       // no bundles, apart from those of superstars and the like
    bool createSpriteWithRectFull = true; // else the sprites of downloaded pictures get a tight mesh
    std::string assetBundleBaseURL, ODLassetBundleBaseURL, ODBassetBundleBaseURL;
    std::string resourcePathPrefix; // empty until it was revised

private:
    struct TrackedLoadResourceCoroutine {
        RoutineHandle routine;
        bool doneWaiting = false; // for the memory to be tidied up
    };

    static Ptr<Asset> LoadFromBundles(
        Ptr<Bundle> bundle, const std::string& path, std::string_view className, AssetBundleType type, bool forceHighRes);
    Routine LoadResourceCoroutine(
        int id, std::string path, std::string className, std::string bundleName, BundleLoad options, AssetCallback done);
    Routine DownloadBundle(std::string name, BundleLoad options, Ptr<Bundle>* bundle);
    Routine AskToRetry(DownloadTrouble trouble);
    void RetryCallback();
    Routine RetryAfterAlert(Callback<> retry);
    static int LoadToImage(
        const std::string& path, const Ref<Image>& image, TextureCallback done, TextureLoad how, Function<bool> isWanted);

    bool m_UsingAssetBundles = false;
    Ptr<AudioMixer> audioMixer;
    Ref<RetryPrompt> m_prompt;
    Map<int, TrackedLoadResourceCoroutine> TrackedLoadResourceCoroutines;
    static inline int lastLoadId = 0;
    Promise<> m_retry; // resolved when the player next presses Retry
};
