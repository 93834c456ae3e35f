#include "engine/render/PaintedMesh.h"

#include "engine/render/Atlas.h"

#include <cstring>
#include <span>
#include <utility>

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
    middle.color.r = mix(a.color.r, b.color.r);
    middle.color.g = mix(a.color.g, b.color.g);
    middle.color.b = mix(a.color.b, b.color.b);
    middle.color.a = mix(a.color.a, b.color.a);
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

namespace {
// The smallest upright rectangle around some corners.
struct Extent {
    Vector2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};

    explicit Extent(std::span<const MeshVertex> corners)
    {
        for (const MeshVertex& corner : corners) {
            min = {std::min(min.x, corner.position.x), std::min(min.y, corner.position.y)};
            max = {std::max(max.x, corner.position.x), std::max(max.y, corner.position.y)};
        }
    }
    bool Meets(const Rect& clip) const { return max.x > clip.x && min.x < clip.Right() && max.y > clip.y && min.y < clip.Top(); }
    bool IsWithin(const Rect& clip) const { return min.x >= clip.x && max.x <= clip.Right() && min.y >= clip.y && max.y <= clip.Top(); }
    Rect ToRect() const { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
};
} // namespace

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

// Brings the corners to the screen and fades them. False when the quad cannot be seen: it is clear, or behind the viewer.
static bool PlaceQuad(MeshVertex (&quad)[4], const Placement& placement, float alpha)
{
    bool hasColor = false;
    for (MeshVertex& corner : quad) {
        if (placement.DistanceTo(corner.position) <= 1e-4f) return false;
        corner.position = placement * corner.position;
        corner.color.a = uint8_t(float(corner.color.a) * alpha + 0.5f);
        hasColor |= corner.color.a > 0;
    }
    return hasColor;
}

static void SnapIfRectangle(MeshVertex (&quad)[4])
{
    Vector2 &lowerLeft = quad[0].position, &upperLeft = quad[1].position, &upperRight = quad[2].position, &lowerRight = quad[3].position;
    if (lowerLeft.x != upperLeft.x || upperRight.x != lowerRight.x || lowerLeft.y != lowerRight.y || upperLeft.y != upperRight.y) return;
    Snap(lowerLeft.x, upperRight.x);
    Snap(lowerLeft.y, upperRight.y);
    upperLeft = {lowerLeft.x, upperRight.y};
    lowerRight = {upperRight.x, lowerLeft.y};
}

// After a quarter turn, plain colour is an upright rectangle again. As triangles, the bands of a fade would leave lines between them.
static bool TurnBackIfPlain(MeshVertex (&quad)[4])
{
    const auto isSmall = [](float way) { return std::abs(way) < 0.01f; };
    const Vector2 first = quad[0].position, opposite = quad[2].position;
    if (!isSmall(quad[1].position.y - first.y) || !isSmall(quad[3].position.x - first.x)) return false;
    for (const MeshVertex& corner : quad)
        if (corner.uv != quad[0].uv || corner.color != quad[0].color) return false;
    quad[1].position = {first.x, opposite.y};
    quad[3].position = {opposite.x, first.y};
    return true;
}

void PaintedMesh::Project()
{
    // Their memory serves one mesh after the other.
    static std::vector<MeshVertex> newVertices;
    static std::vector<QuadMesh::Run> newRuns;
    newVertices.clear();
    newRuns.clear();

    const bool isUpright = placement.IsUpright();
    const bool isSlanted = !isUpright && placement.IsFlat() && !mesh.isText && !mesh.isWorld;
    const Rect bounds = isSlanted ? Extent(mesh.vertices).ToRect() : Rect();
    Placement place = placement;
    if (isUpright && mesh.isText) {
        place.x0 = std::round(place.x0);
        place.y0 = std::round(place.y0);
    }

    uint32_t first = 0;
    for (const QuadMesh::Run& run : mesh.runs) {
        const size_t before = newVertices.size();
        for (; first < run.end; first += 4) {
            const MeshVertex* own = &mesh.vertices[first];
            MeshVertex quad[4] = {own[0], own[1], own[2], own[3]};
            if (!PlaceQuad(quad, place, alpha)) continue;
            const Extent extent(quad);
            if (!extent.Meets(clip)) continue;
            const bool isTurnedBack = isSlanted && TurnBackIfPlain(quad);
            if ((isUpright && !mesh.isWorld) || isTurnedBack) SnapIfRectangle(quad);
            if (extent.IsWithin(clip)) newVertices.insert(newVertices.end(), quad, quad + 4);
            else AddClipped(newVertices, quad, clip);
            if (isTurnedBack) continue;
            if (isSlanted) AddFringe(newVertices, own, bounds, quad, clip);
        }
        if (newVertices.size() > before) newRuns.push_back({run.page, run.blend, uint32_t(newVertices.size())});
    }
    Replace(newVertices, newRuns);
}

void PaintedMesh::FollowPages()
{
    uint32_t versions = 0;
    for (const QuadMesh::Run& run : runs) versions = versions * 31 + run.page->version;
    if (std::exchange(m_pageVersions, versions) != versions) Renew();
}

void PaintedMesh::Renew()
{
    static uint32_t lastStamp = 0;
    stamp = runs.empty() ? 0 : ++lastStamp;
}

void PaintedMesh::Replace(const std::vector<MeshVertex>& newVertices, const std::vector<QuadMesh::Run>& newRuns)
{
    bool same = newVertices.size() == vertices.size() && newRuns == runs &&
                (vertices.empty() || !std::memcmp(vertices.data(), newVertices.data(), vertices.size() * sizeof(MeshVertex)));
    if (same) return;
    vertices = newVertices;
    runs = newRuns;
    Renew();
}
