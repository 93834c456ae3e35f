#include "campaign/map/MapTheme.h"

#include "app/assets/ZQXResourceManager.h"
#include "campaign/MapThemeData.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/render/Renderer.h"

template <class T>
static Ptr<T> LoadThemed(const MapThemeData& theme, const std::string& path)
{
    if (const Ptr<Bundle>& bundle = theme.mapAssetBundle())
        if (const Ptr<T> own = As<T>(ZQXResourceManager::LoadResource(bundle, path, AssetBundleType::OnDemandBundle))) return own;
    return ZQXResourceManager::LoadResource<T>(path);
}

Ref<SceneObject> LoadThemeTemplate(const MapThemeData& theme, const std::string& path)
{
    const Ptr<TemplateAsset> loaded = LoadThemed<TemplateAsset>(theme, path);
    return loaded ? loaded->GetRoot() : nullptr;
}

Ptr<Texture> LoadThemeTexture(const MapThemeData& theme, const std::string& path) { return LoadThemed<Texture>(theme, path); }

void DressWith(const Ref<SceneObject>& object, const Ptr<Texture>& picture)
{
    const Ref<Renderer> renderer = object ? object->GetComponent<Renderer>() : nullptr;
    if (renderer && picture && renderer->GetSharedMaterial()) renderer->GetSharedMaterial()->SetTexture("_MainTex", picture);
}
