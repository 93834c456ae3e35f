#include "ui/effects/UVScrollScript.h"

#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/system/Clock.h"

DESCRIBE(UVScrollScript) { FIELDS(materialIndex, uvAnimationRate, textureName, uvOffset, renderer) }

void UVScrollScript::OnAfterAnimation()
{
    uvOffset += uvAnimationRate * Clock::GameDelta();
    if (std::abs(uvOffset.x) >= 10 || std::abs(uvOffset.y) >= 10) uvOffset = {};
    if (!renderer) renderer = GetComponent<Renderer>();
    if (!renderer || !renderer->IsComponentEnabled()) return;
    const List<Ptr<Material>>& materials = renderer->GetMaterials();
    if (materialIndex >= 0 && materialIndex < materials.Count() && materials[size_t(materialIndex)])
        materials[size_t(materialIndex)]->SetTextureOffset(textureName, uvOffset);
}
