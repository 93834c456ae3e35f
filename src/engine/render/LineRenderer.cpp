#include "engine/render/LineRenderer.h"

#include "engine/render/WorldMesh.h"

DESCRIBE(LineRenderer) { FIELDS(m_points, m_startWidth, m_endWidth, m_startColor, m_endColor, m_worldSpace) }

void LineRenderer::SetPoints(List<Vector3> points)
{
    m_points = std::move(points);
    MarkChanged();
}

void LineRenderer::SetPoint(int index, Vector3 point)
{
    if (std::exchange(m_points[size_t(index)], point) != point) MarkChanged();
}

void LineRenderer::SetPointCount(int count)
{
    m_points.resize(size_t(std::max(count, 0)));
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

void LineRenderer::Draw(WorldMesh& mesh) const
{
    const Transform& transform = GetTransform();
    auto place = [&](Vector3 point) { return m_worldSpace ? point : transform.ToWorld(point); };
    Color tint = GetTint();
    for (size_t i = 1; i < m_points.size(); i++) {
        float from = float(i - 1) / float(m_points.size() - 1), to = float(i) / float(m_points.size() - 1);
        mesh.AddLine(place(m_points[i - 1]), place(m_points[i]), Lerp(m_startWidth, m_endWidth, from),
            Lerp(m_startColor, m_endColor, from) * tint, Lerp(m_startColor, m_endColor, to) * tint, Lerp(m_startWidth, m_endWidth, to));
    }
}
