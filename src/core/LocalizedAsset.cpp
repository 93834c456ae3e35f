#include "core/LocalizedAsset.h"

#include "core/Language.h"
#include "core/OptionalFields.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

DESCRIBE(LocalizedAsset) { OPTIONAL_FIELDS(localizeTarget, localizeMaterial) }

// An asset is named by its whole path, which after a switch is that of the last language. Its versions share the last part.
template <class T>
static Ptr<T> FindLocalVersion(std::string_view className, const Ptr<T>& asset)
{
    if (!asset) return nullptr;
    const std::string_view path = asset->GetName();
    return As<T>(Language::GetAsset(className, path.substr(path.rfind('/') + 1)));
}

static void Localize(Image& image)
{
    if (const Ptr<Sprite> local = FindLocalVersion("Sprite", image.GetSprite())) image.SetSprite(local);
}

static void Localize(const Ptr<Material>& material)
{
    if (!material) return;
    if (const Ptr<Texture> local = FindLocalVersion("Texture", material->GetTexture())) material->SetTexture("_MainTex", local);
}

void LocalizedAsset::LocalizeAsset()
{
    Localize(localizeMaterial);
    if (!localizeTarget) return;
    const ClassInfo* type = &localizeTarget->GetClass();
    if (type == &ClassOf<Image>()) Localize(*As<Image>(localizeTarget));
    if (type == &ClassOf<MeshRenderer>()) Localize(As<MeshRenderer>(localizeTarget)->GetMaterial());
}
