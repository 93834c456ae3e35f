#pragma once
#include "engine/render/Renderer.h"

// A line through points, with a width and a colour at either end. The picture of its material runs along it, as often as the
// texture's scale says.
class LineRenderer : public Renderer {
    COMPONENT(LineRenderer, Renderer)
public:
    const List<Vector3>& GetPoints() const { return m_points; }
    void SetPoints(List<Vector3> points);
    void SetPoint(int index, Vector3 point); // throws on a bad index
    int GetPointCount() const { return m_points.Count(); }
    void SetPointCount(int count);
    bool UsesWorldSpace() const { return m_worldSpace; }
    void SetUsesWorldSpace(bool uses);

    float GetStartWidth() const { return m_startWidth; }
    float GetEndWidth() const { return m_endWidth; }
    void SetWidths(float start, float end);
    void SetWidth(float width) { SetWidths(width, width); }
    const Color& GetStartColor() const { return m_startColor; }
    const Color& GetEndColor() const { return m_endColor; }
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
