#include "engine/render/LineRenderer.h"

#include "engine/render/Atlas.h"
#include "engine/render/WorldMesh.h"

DESCRIBE(LineRenderer) { FIELDS(m_points, m_startWidth, m_endWidth, m_startColor, m_endColor, m_worldSpace) }

void LineRenderer::SetPoints(List<Vector3> points)
{
    m_points = std::move(points);
    MarkChanged();
}

void LineRenderer::SetUsesWorldSpace(bool uses)
{
    m_worldSpace = uses;
    MarkChanged();
}

void LineRenderer::SetWidths(float start, float end)
{
    m_startWidth = start;
    m_endWidth = end;
    MarkChanged();
}

void LineRenderer::SetColors(const Color& start, const Color& end)
{
    m_startColor = start;
    m_endColor = end;
    MarkChanged();
}

Bounds LineRenderer::GetLocalBounds() const
{
    if (m_points.empty()) return {};
    const Transform& transform = GetTransform();
    auto local = [&](Vector3 point) { return m_worldSpace ? transform.ToLocal(point) : point; };
    Bounds bounds{local(m_points[0]), {}};
    for (Vector3 point : m_points) bounds.Enclose(local(point));
    return bounds;
}

// A piece of the line, cut wherever its picture begins again.
void LineRenderer::DrawPiece(WorldMesh& mesh, Vector3 from, Vector3 to, float begin, float end) const
{
    const Color tint = GetTint();
    const auto add = [&](const CardArea& area, float first, float last) {
        const auto along = [&](float t) { return std::lerp(begin, end, t); };
        mesh.AddLine(area, Lerp(from, to, first), Lerp(from, to, last), Lerp(m_startWidth, m_endWidth, along(first)),
            Lerp(m_startColor, m_endColor, along(first)) * tint, Lerp(m_startColor, m_endColor, along(last)) * tint,
            Lerp(m_startWidth, m_endWidth, along(last)));
    };
    const Ptr<Material> material = GetSharedMaterial();
    const Ptr<Texture> texture = material ? material->GetTexture() : nullptr;
    if (!texture) return add(Atlas::White(), 0, 1);

    constexpr int kMostRepeats = 100;
    const float repeats = material->GetTextureScale().x, offset = material->GetTextureOffset().x;
    const float u = offset + repeats * begin, length = repeats * (end - begin);
    if (!(length > 1e-4f) || length > kMostRepeats) return add(Atlas::Place(*texture), 0, 1);
    // What is much narrower than its picture would flicker.
    const float pixels = mesh.PixelsPerUnit(from) * m_startWidth / std::max(float(texture->GetHeight()), 1.0f);
    const CardArea whole = Atlas::Place(texture->GetVariant(1, std::clamp(int(-std::log2(std::max(pixels, 0.01f)) + 0.5f), 0, 3)));
    for (float at = 0; at < length - 1e-4f;) {
        const float start = u + at - std::floor(u + at), step = std::min(std::max(1 - start, 1e-3f), length - at);
        add({whole.page, whole.At({start, 0}), whole.At({std::min(start + step, 1.0f), 1})}, at / length, (at + step) / length);
        at += step;
    }
}

void LineRenderer::Draw(WorldMesh& mesh) const
{
    const Transform& transform = GetTransform();
    auto place = [&](Vector3 point) { return m_worldSpace ? point : transform.ToWorld(point); };
    const float pieces = float(m_points.size()) - 1;
    for (size_t i = 1; i < m_points.size(); i++)
        DrawPiece(mesh, place(m_points[i - 1]), place(m_points[i]), float(i - 1) / pieces, float(i) / pieces);
}
