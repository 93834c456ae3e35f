#pragma once
#include "engine/render/Renderer.h"

// A line through points, with a width and a colour at either end. The picture of its material runs along it, as often as the
// texture's scale says.
class LineRenderer : public Renderer {
    COMPONENT(LineRenderer, Renderer)
public:
    const List<Vector3>& GetPoints() const { return m_points; }
    void SetPoints(List<Vector3> points);
    int GetPointCount() const { return m_points.Count(); }
    bool UsesWorldSpace() const { return m_worldSpace; }
    void SetUsesWorldSpace(bool uses);

    void SetWidths(float start, float end);
    void SetWidth(float width) { SetWidths(width, width); }
    void SetColors(const Color& start, const Color& end);

    Bounds GetLocalBounds() const override;

protected:
    void Draw(WorldMesh& mesh) const override;

private:
    void DrawPiece(WorldMesh& mesh, Vector3 from, Vector3 to, float begin, float end) const;

    List<Vector3> m_points;
    float m_startWidth = 1, m_endWidth = 1;
    Color m_startColor, m_endColor;
    bool m_worldSpace = true;
};
