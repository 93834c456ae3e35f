#include "app/assets/ZQXResourceManager.h"
#include "engine/assets/Content.h"
#include "engine/core/NotBuilt.h"
#include "engine/scene/Template.h"

Routine ZQXResourceManager::LoadAssetBundleRoutine(std::string name, Callback<const Ptr<Bundle>&> done, BundleLoad options)
{
    NOT_BUILT();
    if (done) done(nullptr);
    co_return;
}

static bool usesAssetBundles;
bool ZQXResourceManager::UsesAssetBundles() { return usesAssetBundles; }
void ZQXResourceManager::SetUsingAssetBundles(bool use) { usesAssetBundles |= use; }
void ZQXResourceManager::ReviseResourcePathPrefix() { NOT_BUILT(); }

Ref<SceneObject> ZQXResourceManager::LoadTemplate(const std::string& path) { return path.empty() ? nullptr : Template::Load(path); }
Ptr<Asset> ZQXResourceManager::LoadResource(std::string_view className, const std::string& path) { return path.empty() ? nullptr : Content::Find(className, path); }

int ZQXResourceManager::LoadOnDemandLooseTextureToImage(const std::string& path, const Ref<Image>& image, TextureCallback done, bool fadesIn)
{
    NOT_BUILT();
    if (done) done(nullptr);
    return 0;
}
int ZQXResourceManager::LoadOnDemandLooseTextureToRawImage(const std::string& path, const Ref<RawImage>& image, TextureCallback done, bool fadesIn)
{
    NOT_BUILT();
    if (done) done(nullptr);
    return 0;
}
void ZQXResourceManager::RemoveOdlLoadingIcon(const Ref<Image>& image) { NOT_BUILT(); }
void ZQXResourceManager::StopLoad(int id) { NOT_BUILT(); }
void ZQXResourceManager::FixAudioMixers(SceneObject& object) { NOT_BUILT(); }
