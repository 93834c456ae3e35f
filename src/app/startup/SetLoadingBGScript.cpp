#include "app/startup/SetLoadingBGScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Texture.h"
#include "engine/ui/RawImage.h"

DESCRIBE(SetLoadingBGScript) { FIELDS(textureName) }

void SetLoadingBGScript::OnFirstFrame()
{
    if (const Ref<RawImage> background = GetComponent<RawImage>())
        background->SetTexture(ZQXResourceManager::LoadResource<Texture>(textureName));
}
