#include "engine/render/LineRenderer.h"

#include "engine/render/WorldMesh.h"
#include "engine/system/Clock.h"

DESCRIBE(LineRenderer) { FIELDS(m_points, m_startWidth, m_endWidth, m_startColor, m_endColor, m_worldSpace) }
DESCRIBE(TrailRenderer) { FIELDS(m_time, m_startWidth, m_endWidth, m_startColor, m_endColor) }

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

void TrailRenderer::SetColors(const Color& start, const Color& end)
{
    m_startColor = start;
    m_endColor = end;
    MarkChanged();
}

void TrailRenderer::SetWidths(float start, float end)
{
    m_startWidth = start;
    m_endWidth = end;
    MarkChanged();
}

void TrailRenderer::Clear()
{
    m_points.clear();
    MarkChanged();
}

void TrailRenderer::OnEnabled()
{
    Renderer::OnEnabled();
    Clear();
}

void TrailRenderer::OnAfterAnimation()
{
    double now = Clock::Game();
    Vector3 place = GetTransform().GetPosition();
    bool moved = m_points.empty() || m_points.back().place != place;
    size_t old = m_points.RemoveIf([&](const Point& point) { return now - point.time > m_time; });
    if (moved) m_points.push_back({place, now});
    if (moved || old || m_points.size() > 1) MarkChanged();
}

void TrailRenderer::Draw(WorldMesh& mesh) const
{
    Color tint = GetTint();
    double now = Clock::Game();
    auto age = [&](const Point& point) { return float((now - point.time) / std::max(m_time, 1e-3f)); };
    for (size_t i = 1; i < m_points.size(); i++) {
        const Point &from = m_points[i - 1], &to = m_points[i];
        mesh.AddLine(from.place, to.place, Lerp(m_startWidth, m_endWidth, age(from)), Lerp(m_startColor, m_endColor, age(from)) * tint,
            Lerp(m_startColor, m_endColor, age(to)) * tint, Lerp(m_startWidth, m_endWidth, age(to)));
    }
}
