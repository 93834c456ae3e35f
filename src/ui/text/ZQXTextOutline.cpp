#include "ui/text/ZQXTextOutline.h"

DESCRIBE(ZQXTextOutline) { FIELDS(m_size, m_glowColor) }

static Vector4 operator-(Vector4 a, Vector4 b) { return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w}; }
static Vector4 operator+(Vector4 a, Vector4 b) { return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w}; }
static Vector4 operator*(Vector4 v, float f) { return {v.x * f, v.y * f, v.z * f, v.w * f}; }

namespace {
// An edge of a triangle, and how the texture runs along one unit of it.
struct Edge {
    Vector2 way;
    Vector4 step;
};
}

static Edge EdgeBetween(const UIVertex& from, const UIVertex& to)
{
    Vector2 way = Vector2(to.position) - Vector2(from.position);
    float length = way.Length();
    return {way, length > 0 ? (to.uv0 - from.uv0) * (1 / length) : Vector4()};
}

static float Steepness(Vector2 way) { return way.Length() > 0 ? std::abs(way.x) / way.Length() : 0; }

void ZQXTextOutline::ModifyMesh(std::vector<UIVertex>& triangles)
{
    for (size_t i = 0; i + 3 <= triangles.size(); i += 3) {
        UIVertex* corners = &triangles[i];
        Edge across = EdgeBetween(corners[0], corners[1]), up = EdgeBetween(corners[1], corners[2]);
        if (Steepness(across.way) <= Steepness(up.way)) std::swap(across, up);

        auto [left, right] = std::minmax({corners[0].position.x, corners[1].position.x, corners[2].position.x});
        auto [bottom, top] = std::minmax({corners[0].position.y, corners[1].position.y, corners[2].position.y});
        auto [uvLeft, uvRight] = std::minmax({corners[0].uv0.x, corners[1].uv0.x, corners[2].uv0.x});
        auto [uvBottom, uvTop] = std::minmax({corners[0].uv0.y, corners[1].uv0.y, corners[2].uv0.y});
        Vector2 center{(left + right) / 2, (bottom + top) / 2};
        for (size_t k = 0; k < 3; ++k) {
            UIVertex& corner = corners[k];
            Vector2 offset{corner.position.x > center.x ? m_size : -m_size, corner.position.y > center.y ? m_size : -m_size};
            Vector4 grown = corner.uv0 + across.step * (offset.x * (across.way.x > 0 ? 1.0f : -1.0f)) +
                            up.step * (offset.y * (up.way.y > 0 ? 1.0f : -1.0f));
            Vector4 growth = grown - corner.uv0;
            corner.position = {corner.position.x + offset.x, corner.position.y + offset.y, m_glowColor.a};
            corner.normal = {m_glowColor.r, m_glowColor.g, m_glowColor.b};
            corner.tangent = {uvLeft, uvBottom, uvRight, uvTop};
            corner.uv0 = grown;
            corner.uv1 = {std::abs(growth.x), std::abs(growth.y), growth.z, growth.w};
        }
    }
}
