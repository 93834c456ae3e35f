#include "core/LocalizedAsset.h"
#include "core/Language.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(LocalizedAsset)
{
    FIELDS(image, material)
}
DESCRIBE(LocalizeEndMatchTextHelper) {}

void LocalizedAsset::LocalizeAsset()
{
    if (image && image->GetSprite())
        if (Ptr<Sprite> local = As<Sprite>(Language::GetAsset("Sprite", image->GetSprite()->GetName()))) image->SetSprite(local);
    if (material && material->GetTexture())
        if (Ptr<Texture> local = As<Texture>(Language::GetAsset("Texture", material->GetTexture()->GetName()))) material->SetTexture("_MainTex", local);
}

void LocalizeEndMatchTextHelper::OnFirstFrame()
{
    LanguageCode language = Language::CurrentLanguage();
    if (language == LanguageCode::EN || language == LanguageCode::NL || language == LanguageCode::RU) GetComponent<Text>()->SetText("");
}
