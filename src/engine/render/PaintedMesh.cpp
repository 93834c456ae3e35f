#include "engine/render/PaintedMesh.h"

#include "engine/render/Atlas.h"

#include <cstring>

// Whole pixels keep edges sharp and neighbours together; nothing that can be seen becomes less than one pixel.
static void Snap(float& from, float& to)
{
    float a = std::round(from), b = std::round(to);
    if (a == b && std::abs(to - from) > 0.2f) b += to < from ? -1 : 1;
    from = a;
    to = b;
}

static MeshVertex Between(const MeshVertex& a, const MeshVertex& b, float t)
{
    auto mix = [t](uint8_t x, uint8_t y) { return uint8_t(float(x) + (float(y) - float(x)) * t + 0.5f); };
    MeshVertex middle;
    middle.position = a.position + (b.position - a.position) * t;
    middle.uv = a.uv + (b.uv - a.uv) * t;
    middle.color.r = mix(a.color.r, b.color.r), middle.color.g = mix(a.color.g, b.color.g);
    middle.color.b = mix(a.color.b, b.color.b), middle.color.a = mix(a.color.a, b.color.a);
    return middle;
}

// Adds what lies within the clip of a quad with any corners.
static void AddClipped(std::vector<MeshVertex>& out, const MeshVertex* quad, const Rect& clip)
{
    MeshVertex points[10], next[10];
    int count = 4;
    std::copy(quad, quad + 4, points);
    for (int side = 0; side < 4 && count > 0; side++) {
        // How far a point lies inside this side.
        auto inside = [&](const MeshVertex& v) {
            switch (side) {
            case 0: return v.position.x - clip.x;
            case 1: return clip.Right() - v.position.x;
            case 2: return v.position.y - clip.y;
            default: return clip.Top() - v.position.y;
            }
        };
        int kept = 0;
        for (int i = 0; i < count; i++) {
            const MeshVertex &a = points[i], &b = points[(i + 1) % count];
            float da = inside(a), db = inside(b);
            if (da >= 0) next[kept++] = a;
            if ((da >= 0) != (db >= 0)) next[kept++] = Between(a, b, da / (da - db));
        }
        count = kept;
        std::copy(next, next + count, points);
    }
    for (int i = 1; i + 1 < count; i += 2) {
        for (int corner : {0, i, i + 1, std::min(i + 2, count - 1)}) out.push_back(points[corner]);
    }
}

static Rect BoundsOf(const std::vector<MeshVertex>& vertices)
{
    Vector2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
    for (const MeshVertex& v : vertices) {
        min = {std::min(min.x, v.position.x), std::min(min.y, v.position.y)};
        max = {std::max(max.x, v.position.x), std::max(max.y, v.position.y)};
    }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

static bool IsOnOutline(Vector2 a, Vector2 b, const Rect& bounds)
{
    const auto both = [](float first, float second, float side) { return std::abs(first - side) + std::abs(second - side) < 0.01f; };
    return both(a.x, b.x, bounds.x) || both(a.x, b.x, bounds.Right()) || both(a.y, b.y, bounds.y) || both(a.y, b.y, bounds.Top());
}

// A slanted edge would show as stairs. This lays a strip that fades out along each edge of the quad that is on its picture's outline.
static void AddFringe(std::vector<MeshVertex>& out, const MeshVertex* own, const Rect& bounds, const MeshVertex* quad, const Rect& clip)
{
    static constexpr float kWidth = 1.5f; // pixels
    for (int corner = 0; corner < 4; corner++) {
        const int next = (corner + 1) % 4;
        const Vector2 outwards = quad[corner].position - quad[(corner + 3) % 4].position;
        if (!IsOnOutline(own[corner].position, own[next].position, bounds) || outwards.Length() < 1e-3f) continue;
        MeshVertex strip[4] = {quad[corner], quad[next], quad[next], quad[corner]};
        for (MeshVertex* outer : {&strip[2], &strip[3]}) {
            outer->position = outer->position + outwards * (kWidth / outwards.Length());
            outer->color.a = 0;
        }
        AddClipped(out, strip, clip);
    }
}

void PaintedMesh::Project()
{
    static std::vector<MeshVertex> newVertices;
    static std::vector<QuadMesh::Run> newRuns;
    newVertices.clear();
    newRuns.clear();

    bool upright = placement.IsUpright();
    Placement place = placement;
    if (upright && mesh.isText) {
        place.x0 = std::round(place.x0);
        place.y0 = std::round(place.y0);
    }
    const bool isSlanted = !upright && placement.IsFlat() && !mesh.isText && !mesh.isWorld;
    const Rect bounds = isSlanted ? BoundsOf(mesh.vertices) : Rect();
    uint32_t start = 0;
    for (const QuadMesh::Run& run : mesh.runs) {
        for (uint32_t i = start; i < run.end; i += 4) {
            MeshVertex quad[4];
            float left = 1e9f, right = -1e9f, top = 1e9f, bottom = -1e9f;
            bool visible = false, behind = false;
            for (int corner = 0; corner < 4; corner++) {
                MeshVertex& v = quad[corner] = mesh.vertices[i + uint32_t(corner)];
                if (!placement.IsFlat() && placement.w.x * v.position.x + placement.w.y * v.position.y + placement.w0 <= 1e-4f)
                    behind = true;
                v.position = place * v.position;
                v.color.a = uint8_t(float(v.color.a) * alpha + 0.5f);
                visible |= v.color.a > 0;
                left = std::min(left, v.position.x), right = std::max(right, v.position.x);
                top = std::min(top, v.position.y), bottom = std::max(bottom, v.position.y);
            }
            if (!visible || behind || right <= clip.x || left >= clip.Right() || bottom <= clip.y || top >= clip.Top()) continue;
            bool isRect = upright && !mesh.isWorld && quad[0].position.x == quad[1].position.x &&
                          quad[2].position.x == quad[3].position.x && quad[0].position.y == quad[3].position.y &&
                          quad[1].position.y == quad[2].position.y;
            if (isRect) {
                Snap(quad[0].position.x, quad[2].position.x);
                Snap(quad[0].position.y, quad[2].position.y);
                quad[1].position = {quad[0].position.x, quad[2].position.y};
                quad[3].position = {quad[2].position.x, quad[0].position.y};
            }
            if (left >= clip.x && right <= clip.Right() && top >= clip.y && bottom <= clip.Top())
                newVertices.insert(newVertices.end(), quad, quad + 4);
            else AddClipped(newVertices, quad, clip);
            if (isSlanted) AddFringe(newVertices, &mesh.vertices[i], bounds, quad, clip);
        }
        start = run.end;
        uint32_t before = newRuns.empty() ? 0 : newRuns.back().end;
        if (newVertices.size() > before) newRuns.push_back({run.page, run.blend, uint32_t(newVertices.size())});
    }
    Replace(newVertices, newRuns);
}

uint32_t PaintedMesh::CountTargets() const
{
    uint32_t count = 0;
    for (const QuadMesh::Run& run : runs) count += run.page->drawings;
    return count;
}

void PaintedMesh::Renew()
{
    static uint32_t lastStamp = 0;
    stamp = runs.empty() ? 0 : ++lastStamp;
}

void PaintedMesh::Replace(std::vector<MeshVertex>& newVertices, std::vector<QuadMesh::Run>& newRuns)
{
    bool same = newVertices.size() == vertices.size() && newRuns == runs &&
                (vertices.empty() || !std::memcmp(vertices.data(), newVertices.data(), vertices.size() * sizeof(MeshVertex)));
    if (same) return;
    vertices = newVertices; // the memory of the lists passed in serves the next mesh
    runs = newRuns;
    Renew();
}
