#include "app/assets/ZQXResourceManager.h"
#include "engine/core/NotBuilt.h"

Ptr<Bundle> ZQXAssetBundleManager::GetAssetBundleByName(std::string_view name)
{
    NOT_BUILT();
    return nullptr;
}
void ZQXAssetBundleManager::UnloadAssetBundle(const Ptr<Bundle>& bundle, UnloadObjects objects, bool queued) { NOT_BUILT(); }

Routine ZQXResourceManager::LoadAssetBundleRoutine(std::string name, Callback<const Ptr<Bundle>&> done, BundleLoad options)
{
    NOT_BUILT();
    done(nullptr);
    co_return;
}
bool ZQXResourceManager::UsesAssetBundles()
{
    NOT_BUILT();
    return false;
}
void ZQXResourceManager::LoadOnDemandLooseTextureToImage(const std::string&, const Ref<Image>&) { NOT_BUILT(); }

std::string LKAssetBundleDownloader::GetAbilityAssetBundleName(std::string_view animTrigger)
{
    NOT_BUILT();
    return std::string(animTrigger);
}
