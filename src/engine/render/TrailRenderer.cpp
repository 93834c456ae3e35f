#include "engine/render/TrailRenderer.h"

#include "engine/render/WorldMesh.h"
#include "engine/system/Clock.h"

DESCRIBE(TrailRenderer) { FIELDS(m_time, m_startWidth, m_endWidth, m_startColor, m_endColor) }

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
