// The resource manager puts downloaded pictures into widgets.

#include "app/assets/AutoDestroyODL.h"
#include "app/assets/PictureLoads.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/EngineExtensions.h"
#include "engine/core/Guard.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

static constexpr const char* kLoadingIcon = "OdlLoadingIcon";

static void RemoveLoadingIcon(const Ref<Graphic>& widget)
{
    if (const Ref<SceneObject> icon = widget ? FindChild(widget->GetObject(), kLoadingIcon) : nullptr) DestroySoon(icon);
}

void ZQXResourceManager::RemoveOdlLoadingIcon(const Ref<Image>& image) { RemoveLoadingIcon(image); }

static Ref<SceneObject> ShowLoadingIcon(const Ref<Graphic>& widget)
{
    if (!widget) return nullptr;
    RemoveLoadingIcon(widget); // of an earlier load
    widget->SetComponentEnabled(false);
    const Ref<SceneObject> source = ZQXResourceManager::LoadTemplate("Prefabs/UI_All_Loading");
    const Ref<SceneObject> icon = source ? EngineExtensions::InstantiateAsChild(&widget->GetObject(), source) : nullptr;
    if (icon) icon->SetName(kLoadingIcon);
    return icon;
}

static Routine FadeIn(Ref<Graphic> widget, float (*frameTime)())
{
    static constexpr float kDuration = 0.5f; // s
    struct FullAtTheEnd {                    // also when the manager's routines are cancelled
        ~FullAtTheEnd()
        {
            if (widget) widget->SetAlpha(1);
        }
        Ref<Graphic> widget;
    } const fading{widget};
    for (float time = 0; widget && time < kDuration; time += frameTime()) {
        widget->SetAlpha(time / kDuration);
        co_await NextFrame();
    }
}

static void ShowInImage(Image& image, const Ptr<Texture>& texture, const std::string& path, TextureLoad how)
{
    const auto sprite = New<Sprite>(texture, path);
    if (!ZQXResourceManager::Instance()->createSpriteWithRectFull) sprite->SetMeshType(Sprite::MeshType::Tight);
    image.SetComponentEnabled(true);
    image.GetObject().SetActive(true);
    image.SetSprite(sprite);
    // In real time: the images of paused screens fade in, too.
    if (how.fadesIn) ZQXResourceManager::Instance()->StartRoutine(FadeIn(&image, &Clock::UnscaledDelta));
    if (how.autoDestroy) image.GetObject().GetOrAddComponent<AutoDestroyODL>().StoreSP(sprite);
}

static void ShowInRawImage(RawImage& image, const Ptr<Texture>& texture, TextureLoad how)
{
    image.SetComponentEnabled(true);
    image.SetTexture(texture);
    if (!how.fadesIn) return;
    image.GetObject().SetActive(true);
    ZQXResourceManager::Instance()->StartRoutine(FadeIn(&image, &Clock::GameDelta));
}

// Tiles of lists are filled again and again; a picture that comes late must not replace the one asked for since.
static Map<const Image*, int> s_latest;
static int s_count = 0;

void ForgetPicture(const Ref<Image>& image)
{
    s_latest.Remove(image.get());
    RemoveLoadingIcon(image);
}

int ZQXResourceManager::LoadToImage(
    const std::string& path, const Ref<Image>& image, TextureCallback done, TextureLoad how, Function<bool> isWanted)
{
    const Image* const widget = image.get();
    const int number = ++s_count;
    s_latest.Set(widget, number);
    // A page that is filled again keeps what it shows: nothing vanishes and comes back.
    const bool isShown = image && image->IsComponentEnabled() && image->GetSprite() && image->GetSprite()->GetName() == path;
    if (isShown) how.fadesIn = false;
    const Ref<SceneObject> icon = isShown ? nullptr : ShowLoadingIcon(image);
    const auto show = [=](const Ptr<Asset>& asset) {
        DestroySoon(icon);
        const bool isLatest = s_latest.Get(widget) == number;
        if (isLatest) s_latest.Remove(widget);
        if (isWanted && !isWanted()) return;
        const Ptr<Texture> texture = As<Texture>(asset);
        if (!isLatest) return done(texture);
        const bool worked = Guarded(path, [&] {
            RemoveLoadingIcon(image);
            if (texture && image) ShowInImage(*image, texture, path, how);
            if (ZQXLODManager::IsLowFPS()) ApplyFastUIShaderToSingle(image);
            done(texture);
        });
        if (!worked && image) image->SetAlpha(0);
    };
    return StartLooseLoad(path, TypeNameOf<Texture>(), show, how.retryOnError);
}

int ZQXResourceManager::LoadOnDemandLooseTextureToImage(
    const std::string& path, const Ref<Image>& image, TextureCallback done, TextureLoad how)
{
    return LoadToImage(path, image, std::move(done), how, nullptr);
}

int ZQXResourceManager::LoadOnDemandLooseTextureResourceToRawImage(
    const std::string& path, const Ref<RawImage>& image, TextureCallback done, TextureLoad how)
{
    const Ref<SceneObject> icon = ShowLoadingIcon(image);
    const auto show = [=](const Ptr<Asset>& asset) {
        DestroySoon(icon);
        const Ptr<Texture> texture = As<Texture>(asset);
        if (texture && image) ShowInRawImage(*image, texture, how);
        if (ZQXLODManager::IsLowFPS()) ApplyFastUIShaderToSingle(image);
        done(texture);
    };
    return StartLooseLoad(path, TypeNameOf<Texture>(), show, how.retryOnError);
}

int ZQXResourceManager::LoadOnDemandLooseTextureResourceToRawImage(
    const std::string& path, const Ptr<Material>& material, TextureCallback done, TextureLoad how)
{
    const auto show = [material, done](const Ptr<Asset>& asset) {
        const Ptr<Texture> texture = As<Texture>(asset);
        if (texture && material) material->SetTexture("_MainTex", texture);
        done(texture);
    };
    return StartLooseLoad(path, TypeNameOf<Texture>(), show, how.retryOnError);
}
