#include "ui/effects/VFX_MeshFadeOut.h"

#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/system/Clock.h"

DESCRIBE(VFX_MeshFadeOut) { FIELDS(FadeStartDelay, FadeSpeed) }

void VFX_MeshFadeOut::OnFrame()
{
    if (m_alpha <= 0) return;
    if (!std::exchange(m_hasBegun, true)) {
        for (const Ref<Renderer>& renderer : GetComponentsBelow<Renderer>())
            for (const Ptr<Material>& material : renderer->GetMaterials()) m_materials.Add(material);
    }
    m_timer += Clock::GameDelta();
    if (m_timer < FadeStartDelay) return;
    m_alpha -= Clock::GameDelta() / FadeSpeed;
    for (const Ptr<Material>& material : m_materials)
        if (material && material->HasProperty("_TintColor"))
            material->SetColor("_TintColor", material->GetColor("_TintColor").WithAlpha(m_alpha));
}
