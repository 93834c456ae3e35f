#include "engine/render/QuadMesh.h"

#include "engine/render/Atlas.h"

void QuadMesh::Add(const CardPage* page, const MeshVertex (&corners)[4], Blend blend)
{
    if (!page) return;
    vertices.insert(vertices.end(), corners, corners + 4);
    if (runs.empty() || runs.back().page != page || runs.back().blend != blend) runs.push_back({page, blend, 0});
    runs.back().end = uint32_t(vertices.size());
}

void QuadMesh::Add(const CardArea& area, const Rect& place, const Rect& part, PaintColor color)
{
    Vector2 min = area.At({part.x, part.y}), max = area.At({part.Right(), part.Top()});
    Add(area.page, {{{place.x, place.y}, color, min}, {{place.x, place.Top()}, color, {min.x, max.y}},
                       {{place.Right(), place.Top()}, color, max}, {{place.Right(), place.y}, color, {max.x, min.y}}});
}

void QuadMesh::AddRepeated(const CardArea& area, const Rect& place, const Rect& part, PaintColor color)
{
    constexpr float kMostCopies = 2000;
    float left = std::floor(part.x), right = std::ceil(part.Right() - 1e-4f), bottom = std::floor(part.y),
          top = std::ceil(part.Top() - 1e-4f);
    if (part.width <= 0 || part.height <= 0 || (right - left) * (top - bottom) > kMostCopies) return Add(area, place, color);
    for (float v = bottom; v < top; v++) {
        for (float u = left; u < right; u++) {
            Rect copy = Intersection(part, {u, v, 1, 1});
            Rect to{place.x + (copy.x - part.x) / part.width * place.width, place.y + (copy.y - part.y) / part.height * place.height,
                copy.width / part.width * place.width, copy.height / part.height * place.height};
            Add(area, to, {copy.x - u, copy.y - v, copy.width, copy.height}, color);
        }
    }
}

void QuadMesh::AddPlain(const Rect& place, PaintColor color) { Add(Atlas::White(), place, color); }
