#pragma once
#include "engine/core/Bounds.h"
#include "engine/render/Projection.h"
#include "engine/render/QuadMesh.h"

// What one camera sees of the world. Renderers add to it in world places; the quads lie on the screen, y down.
struct WorldMesh {
    Projection view;
    float screenHeight = 0;
    Color light;
    QuadMesh quads;

    bool IsInFront(Vector3 point) const
    {
        const float distance = view.DistanceTo(point);
        return distance > view.nearest && distance < view.farthest;
    }
    Vector2 OnScreen(Vector3 point) const;
    float PixelsPerUnit(Vector3 point) const; // across the line of sight
    Color Lit(const Color& color) const { return {color.r * light.r, color.g * light.g, color.b * light.b, color.a}; }

    // Corners: lower left, upper left, upper right, lower right. Left out if any lies behind the camera.
    void AddQuad(const CardArea& area, const Vector3 (&corners)[4], const Color& color, Blend blend = Blend::Normal);
    // Faces the camera; turned by degrees.
    void AddPicture(const CardArea& area, Vector3 center, Vector2 size, float degrees, const Color& color, Blend blend = Blend::Normal);
    // A straight band that faces the camera; its width and colour change from one end to the other.
    void AddLine(Vector3 from, Vector3 to, float width, const Color& color, const Color& endColor, float endWidth);
    // The same with a picture, whose left end lies at the start.
    void AddLine(const CardArea& area, Vector3 from, Vector3 to, float width, const Color& color, const Color& endColor, float endWidth);
    // A band of one width with round ends.
    void AddLimb(Vector3 from, Vector3 to, float width, const Color& color);
    void AddBox(const Bounds& box, const Matrix& place, const Color& color);
};
