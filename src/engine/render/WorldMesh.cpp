#include "engine/render/WorldMesh.h"

#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"

Vector2 WorldMesh::OnScreen(Vector3 point) const
{
    Vector2 at = view * point;
    return {at.x, screenHeight - at.y};
}

float WorldMesh::PixelsPerUnit(Vector3 point) const
{
    // The part of a row that goes along the line of sight only moves the centre.
    Vector3 across = view.x - view.sight * view.x.Dot(view.sight);
    return across.Length() / std::max(view.DistanceTo(point), 1e-6f);
}

void WorldMesh::AddQuad(const CardArea& area, const Vector3 (&corners)[4], const Color& color, Blend blend)
{
    for (Vector3 corner : corners)
        if (!IsInFront(corner)) return;
    PaintColor paint = color;
    quads.Add(area.page,
        {{OnScreen(corners[0]), paint, area.min}, {OnScreen(corners[1]), paint, area.At({0, 1})}, {OnScreen(corners[2]), paint, area.max},
            {OnScreen(corners[3]), paint, area.At({1, 0})}},
        blend);
}

void WorldMesh::AddPicture(const CardArea& area, Vector3 center, Vector2 size, float degrees, const Color& color, Blend blend)
{
    if (!IsInFront(center)) return;
    Vector2 at = OnScreen(center), half = size * (PixelsPerUnit(center) / 2);
    float c = std::cos(ToRadians(degrees)), s = std::sin(ToRadians(degrees));
    PaintColor paint = color;
    auto corner = [&](float x, float y) {
        return MeshVertex{
            {at.x + x * half.x * c - y * half.y * s, at.y - x * half.x * s - y * half.y * c}, paint, area.At({(x + 1) / 2, (y + 1) / 2})};
    };
    quads.Add(area.page, {corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)}, blend);
}

void WorldMesh::AddLine(Vector3 from, Vector3 to, float width, const Color& color, const Color& endColor, float endWidth)
{
    AddLine(Atlas::White(), from, to, width, color, endColor, endWidth);
}

void WorldMesh::AddLine(
    const CardArea& area, Vector3 from, Vector3 to, float width, const Color& color, const Color& endColor, float endWidth)
{
    if (!IsInFront(from) || !IsInFront(to)) return;
    Vector2 a = OnScreen(from), b = OnScreen(to), way = b - a;
    float length = way.Length();
    if (length < 1e-3f) return;
    Vector2 side = Vector2{-way.y, way.x} / length;
    Vector2 sideA = side * (width * PixelsPerUnit(from) / 2), sideB = side * (endWidth * PixelsPerUnit(to) / 2);
    quads.Add(area.page, {{a - sideA, color, area.min}, {a + sideA, color, area.At({0, 1})}, {b + sideB, endColor, area.max},
                             {b - sideB, endColor, area.At({1, 0})}});
}

void WorldMesh::AddLimb(Vector3 from, Vector3 to, float width, const Color& color)
{
    CardArea ball = Atlas::Place(*Sprite::FindShape("Circle"), 1, width * PixelsPerUnit(from) / 96);
    AddLine(from, to, width, color, color, width);
    AddPicture(ball, from, {width, width}, 0, color);
    AddPicture(ball, to, {width, width}, 0, color);
}

void WorldMesh::AddBox(const Bounds& box, const Matrix& place, const Color& color)
{
    // Corners by number, seen from outside: lower left, upper left, upper right, lower right; how much light the side gets.
    static constexpr struct {
        int corners[4];
        float light;
    } kSides[] = {
        {{0, 2, 3, 1}, 0.85f}, {{5, 7, 6, 4}, 0.85f}, {{4, 6, 2, 0}, 0.7f}, {{1, 3, 7, 5}, 0.7f}, {{2, 6, 7, 3}, 1}, {{4, 0, 1, 5}, 0.5f}};
    for (const auto& side : kSides) {
        Vector3 corners[4];
        for (int i = 0; i < 4; i++) corners[i] = place * box.Corner(side.corners[i]);
        if (!IsInFront(corners[0]) || !IsInFront(corners[1]) || !IsInFront(corners[2]) || !IsInFront(corners[3])) continue;
        Vector2 a = OnScreen(corners[0]), b = OnScreen(corners[1]), c = OnScreen(corners[2]);
        bool facesCamera = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x) > 0; // clockwise on a screen whose y points down
        if (facesCamera) AddQuad(Atlas::White(), corners, {color.r * side.light, color.g * side.light, color.b * side.light, color.a});
    }
}
