#include "core/LocalizedAsset.h"
#include "core/Language.h"
#include "core/OptionalFields.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

DESCRIBE(LocalizedAsset) { OPTIONAL_FIELDS(image, material, renderer); }

static void Localize(Image& image)
{
    if (!image.GetSprite()) return;
    if (const Ptr<Sprite> local = As<Sprite>(Language::GetAsset("Sprite", image.GetSprite()->GetName()))) image.SetSprite(local);
}

static void Localize(const Ptr<Material>& material)
{
    if (!material || !material->GetTexture()) return;
    const Ptr<Texture> local = As<Texture>(Language::GetAsset("Texture", material->GetTexture()->GetName()));
    if (local) material->SetTexture("_MainTex", local);
}

void LocalizedAsset::LocalizeAsset()
{
    if (image) Localize(*image);
    if (renderer) Localize(renderer->GetMaterial());
    Localize(material);
}
