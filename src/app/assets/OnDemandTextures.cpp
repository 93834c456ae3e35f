#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

static constexpr const char* kLoadingIcon = "OdlLoadingIcon";

static void HideLoadingIcon(const Ref<Graphic>& graphic)
{
    if (!graphic) return;
    for (const Ref<SceneObject>& child : graphic->GetObject().Children())
        if (child->GetName() == kLoadingIcon) DestroySoon(child);
}
static void ShowLoadingIcon(const Ref<Graphic>& graphic)
{
    HideLoadingIcon(graphic); // of a load before
    graphic->SetComponentEnabled(false);
    if (const Ref<SceneObject> icon = ZQXResourceManager::LoadTemplate("UI/All/UI_All_Loading")) Instantiate(icon, &graphic->GetObject())->SetName(kLoadingIcon);
}
void ZQXResourceManager::RemoveOdlLoadingIcon(const Ref<Image>& image) { HideLoadingIcon(image); }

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
    if (image) ShowLoadingIcon(image);
    return Load(path, [image, path, done, fadesIn](const Ptr<Asset>& asset) {
        const Ptr<Texture> texture = As<Texture>(asset);
        HideLoadingIcon(image);
        if (texture && image) {
            image->SetSprite(New<Sprite>(texture, path));
            Show(*image, fadesIn, true);
        }
        if (done) done(texture);
    });
}
int ZQXResourceManager::LoadOnDemandLooseTextureToRawImage(const std::string& path, const Ref<RawImage>& image, TextureCallback done, bool fadesIn)
{
    if (image) ShowLoadingIcon(image);
    return Load(path, [image, done, fadesIn](const Ptr<Asset>& asset) {
        const Ptr<Texture> texture = As<Texture>(asset);
        HideLoadingIcon(image);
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
