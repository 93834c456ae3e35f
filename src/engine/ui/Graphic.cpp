#include "engine/ui/Graphic.h"

#include "engine/render/Material.h"
#include "engine/render/PaintedMesh.h"
#include "engine/scene/ComponentCast.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(Graphic)
{
    FIELDS(m_color, m_catchesTouches)
    FIELD(m_material).Optional();
    HOLDS(m_painted)
}

Graphic::Graphic() = default;
Graphic::~Graphic() = default;

const Ptr<Material>& Graphic::GetMaterial() const
{
    static const Ptr<Material> common = New<Material>("Default UI Material");
    return m_material ? m_material : common;
}

RectTransform& Graphic::GetRectTransform() const { return GetObject().GetRectTransform(); }
Ref<Canvas> Graphic::GetCanvas() const { return GetComponentAbove<Canvas>(Inactive::Include); }

void Graphic::MarkChanged()
{
    if (IsComponentRunning()) GetObject().MarkChanged();
    else m_painted = nullptr; // drawn anew when it comes back
}

void Graphic::MarkResized()
{
    MarkChanged();
    if (IsComponentRunning()) Layout::Mark(GetObject());
}

float Graphic::GetSaturation() const
{
    float saturation = m_material && m_material->HasProperty("_Saturation") ? m_material->GetFloat("_Saturation") : 1;
    for (Component* component : GetObject().ComponentsInPlace()) {
        if (const GreyOut* effect = AsRunning<GreyOut>(*component)) saturation *= 1 - effect->GetFactor();
    }
    return std::clamp(saturation, 0.0f, 1.0f);
}
