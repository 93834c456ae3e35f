#include "engine/ui/RawImage.h"

#include "engine/render/Atlas.h"
#include "engine/render/Texture.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(RawImage)
{
    FIELDS(m_part)
    FIELD(m_texture).Optional();
    FIELD(isOpaque).Optional();
}

RawImage::RawImage() = default;
RawImage::~RawImage() = default;

void RawImage::SetNativeSize()
{
    if (m_texture) GetRectTransform().SetSize(m_texture->GetSize() * m_part.Size());
}

void RawImage::Populate(QuadMesh& mesh) const
{
    Rect place = GetRectTransform().GetRect();
    if (!m_texture) return mesh.AddPlain(place, GetColor());
    mesh.AddRepeated(Atlas::Place(*m_texture), place, m_part, GetColor());
    if (isOpaque && !mesh.runs.empty()) mesh.runs.back().blend = Blend::Opaque;
}
