#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

static Map<Ref<Image>, Ref<SceneObject>> s_loadingIcons; // of the latest load of each image

static Ref<SceneObject> ShowLoadingIcon(SceneObject& parent)
{
    const Ref<SceneObject> icon = ZQXResourceManager::LoadTemplate("UI/All/UI_All_Loading");
    return icon ? Instantiate(icon, &parent) : nullptr;
}
void ZQXResourceManager::RemoveOdlLoadingIcon(const Ref<Image>& image)
{
    const Ref<SceneObject>* icon = s_loadingIcons.Find(image);
    if (!icon) return;
    if (*icon) DestroySoon(*icon);
    s_loadingIcons.Remove(image);
}

// Images of paused screens fade in, too.
static Routine FadeIn(Ref<Graphic> graphic, bool realTime)
{
    static constexpr float kDuration = 0.5f;
    for (float time = 0; graphic && time < kDuration; time += realTime ? Clock::UnscaledDelta() : Clock::GameDelta()) {
        graphic->SetAlpha(time / kDuration);
        co_await NextFrame();
    }
    if (graphic) graphic->SetAlpha(1);
}

static int Load(const std::string& path, ZQXResourceManager::AssetCallback done)
{
    return ZQXResourceManager::StartLoad(path, std::string(TypeNameOf<Texture>()), LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(path),
        {.type = AssetBundleType::OnDemandLoose}, std::move(done));
}
static void Show(Graphic& graphic, bool fadesIn, bool realTime)
{
    graphic.SetComponentEnabled(true);
    graphic.GetObject().SetActive(true);
    if (fadesIn) ZQXAssetBundleManager::Instance()->StartRoutine(FadeIn(&graphic, realTime));
}

int ZQXResourceManager::LoadOnDemandLooseTextureToImage(const std::string& path, const Ref<Image>& image, TextureCallback done, bool fadesIn)
{
    Ref<SceneObject> icon;
    if (image) {
        image->SetComponentEnabled(false);
        icon = ShowLoadingIcon(image->GetObject());
        RemoveOdlLoadingIcon(image);
        if (icon) s_loadingIcons.Set(image, icon);
    }
    return Load(path, [image, icon, path, done, fadesIn](const Ptr<Asset>& asset) {
        const Ptr<Texture> texture = As<Texture>(asset);
        if (icon) DestroySoon(icon);
        RemoveOdlLoadingIcon(image);
        if (texture && image) {
            image->SetSprite(New<Sprite>(texture, path));
            Show(*image, fadesIn, true);
        }
        if (done) done(texture);
    });
}
int ZQXResourceManager::LoadOnDemandLooseTextureToRawImage(const std::string& path, const Ref<RawImage>& image, TextureCallback done, bool fadesIn)
{
    Ref<SceneObject> icon;
    if (image) {
        image->SetComponentEnabled(false);
        icon = ShowLoadingIcon(image->GetObject());
    }
    return Load(path, [image, icon, done, fadesIn](const Ptr<Asset>& asset) {
        const Ptr<Texture> texture = As<Texture>(asset);
        if (icon) DestroySoon(icon);
        if (texture && image) {
            image->SetTexture(texture);
            Show(*image, fadesIn, false);
        }
        if (done) done(texture);
    });
}
int ZQXResourceManager::LoadOnDemandLooseTextureToMaterial(const std::string& path, const Ptr<Material>& material)
{
    return Load(path, [material](const Ptr<Asset>& asset) {
        if (const Ptr<Texture> texture = As<Texture>(asset)) material->SetTexture("_MainTex", texture);
    });
}
