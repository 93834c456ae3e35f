#pragma once
#include "engine/render/Renderer.h"

// The way that its object has come, for a while.
class TrailRenderer : public Renderer {
    COMPONENT(TrailRenderer, Renderer)
public:
    float GetTime() const { return m_time; } // seconds until a point fades away
    void SetTime(float seconds) { m_time = seconds; }
    const Color& GetStartColor() const { return m_startColor; }
    const Color& GetEndColor() const { return m_endColor; }
    void SetColors(const Color& start, const Color& end);
    void SetWidths(float start, float end);
    void Clear();

    void OnEnabled() override;
    void OnAfterAnimation() override;
    Bounds GetLocalBounds() const override { return {}; }

protected:
    void Draw(WorldMesh& mesh) const override;

private:
    struct Point {
        Vector3 place;
        double time;
    };
    List<Point> m_points; // the oldest first
    float m_time = 0.5f, m_startWidth = 0.1f, m_endWidth = 0;
    Color m_startColor, m_endColor{1, 1, 1, 0};
};
