#include "engine/ui/MeshEffect.h"

#include "engine/render/QuadMesh.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <span>

DESCRIBE(MeshEffect) { LOOK("Helper"); }

void MeshEffect::MarkChanged()
{
    if (IsComponentRunning()) GetObject().MarkChanged();
}

// Copies of the whole mesh, moved and painted in one colour, come to lie behind it.
static void AddBehind(QuadMesh& mesh, std::span<const Vector2> moves, const Color& color)
{
    QuadMesh front = std::move(mesh);
    mesh.Clear();
    mesh.isText = front.isText;
    mesh.fitsScale = front.fitsScale;
    auto addAll = [&](Vector2 move, bool behind) {
        uint32_t first = 0;
        for (const QuadMesh::Run& run : front.runs) {
            for (uint32_t i = first; i < run.end; i += 4) {
                MeshVertex quad[4];
                for (uint32_t corner = 0; corner < 4; corner++) {
                    quad[corner] = front.vertices[i + corner];
                    quad[corner].position += move;
                    if (behind) quad[corner].color = PaintColor(color.WithAlpha(color.a * float(quad[corner].color.a) / 255));
                }
                mesh.Add(run.page, quad, run.blend);
            }
            first = run.end;
        }
    };
    for (Vector2 move : moves) addAll(move, true);
    addAll({}, false);
}

static constexpr Vector2 kAround[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {0.7f, 0.7f}, {-0.7f, 0.7f}, {0.7f, -0.7f}, {-0.7f, -0.7f}};

// ---- Effects that see triangles with all their channels

static UIVertex Widen(const MeshVertex& vertex)
{
    UIVertex wide;
    wide.position = vertex.position;
    wide.color = Color::FromBytes(vertex.color.r, vertex.color.g, vertex.color.b, vertex.color.a);
    wide.uv0 = {vertex.uv.x, vertex.uv.y, 0, 0};
    return wide;
}

static MeshVertex Narrow(const UIVertex& vertex) { return {vertex.position, vertex.color, {vertex.uv0.x, vertex.uv0.y}}; }

// An enlarged quad whose tangents tell what of it is the picture: the outline is drawn around that.
static void AddOutlined(QuadMesh& outlines, QuadMesh& pictures, const CardPage* page, const UIVertex* const (&corners)[4])
{
    const UIVertex &low = *corners[0], &high = *corners[2];
    auto find = [](float uv, float uvLow, float uvHigh, float low, float high) {
        return uvLow == uvHigh ? low : low + (uv - uvLow) / (uvHigh - uvLow) * (high - low);
    };
    bool right = low.uv0.x < high.uv0.x, up = low.uv0.y < high.uv0.y;
    float u0 = right ? low.tangent.x : low.tangent.z, u1 = right ? low.tangent.z : low.tangent.x;
    float v0 = up ? low.tangent.y : low.tangent.w, v1 = up ? low.tangent.w : low.tangent.y;
    float x0 = find(u0, low.uv0.x, high.uv0.x, low.position.x, high.position.x);
    float x1 = find(u1, low.uv0.x, high.uv0.x, low.position.x, high.position.x);
    float y0 = find(v0, low.uv0.y, high.uv0.y, low.position.y, high.position.y);
    float y1 = find(v1, low.uv0.y, high.uv0.y, low.position.y, high.position.y);
    auto add = [&](QuadMesh& to, Vector2 move, const Color& color) {
        to.Add(page, {{{x0 + move.x, y0 + move.y}, color, {u0, v0}}, {{x0 + move.x, y1 + move.y}, color, {u0, v1}},
                         {{x1 + move.x, y1 + move.y}, color, {u1, v1}}, {{x1 + move.x, y0 + move.y}, color, {u1, v0}}});
    };
    Color outline{low.normal.x, low.normal.y, low.normal.z, low.position.z * low.color.a};
    for (Vector2 way : kAround) add(outlines, way * std::abs(x0 - low.position.x), outline);
    add(pictures, {}, low.color);
}

void MeshEffect::ModifyQuads(QuadMesh& mesh)
{
    QuadMesh outlines, pictures;
    uint32_t first = 0;
    for (const QuadMesh::Run& run : mesh.runs) {
        std::vector<UIVertex> triangles;
        for (uint32_t i = first; i < run.end; i += 4)
            for (uint32_t corner : {0u, 1u, 2u, 2u, 3u, 0u}) triangles.push_back(Widen(mesh.vertices[i + corner]));
        first = run.end;
        ModifyMesh(triangles);
        for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const UIVertex* t = &triangles[i];
            // Two triangles with a common side are a quad again.
            bool isQuad = i + 5 < triangles.size() && Vector2(t[2].position) == Vector2(t[3].position) &&
                          Vector2(t[0].position) == Vector2(t[5].position);
            const UIVertex* corners[4] = {t, t + 1, t + 2, isQuad ? t + 4 : t + 2};
            if (isQuad) i += 3;
            if (isQuad && t->tangent != Vector4()) AddOutlined(outlines, pictures, run.page, corners);
            else pictures.Add(run.page, {Narrow(*corners[0]), Narrow(*corners[1]), Narrow(*corners[2]), Narrow(*corners[3])}, run.blend);
        }
    }
    mesh.vertices = std::move(outlines.vertices);
    mesh.runs = std::move(outlines.runs);
    first = 0;
    for (const QuadMesh::Run& run : pictures.runs) {
        for (; first < run.end; first += 4) {
            const MeshVertex* v = &pictures.vertices[first];
            mesh.Add(run.page, {v[0], v[1], v[2], v[3]}, run.blend);
        }
    }
}

// ---- Shadow and outline

DESCRIBE(Shadow) { FIELDS(m_effectColor, m_effectDistance) }
DESCRIBE(Outline) {}

void Shadow::SetEffectColor(const Color& color)
{
    if (std::exchange(m_effectColor, color) != color) MarkChanged();
}

void Shadow::SetEffectDistance(Vector2 distance)
{
    if (std::exchange(m_effectDistance, distance) != distance) MarkChanged();
}

void Shadow::ModifyQuads(QuadMesh& mesh) { AddBehind(mesh, {&m_effectDistance, 1}, m_effectColor); }

void Outline::ModifyQuads(QuadMesh& mesh)
{
    if (GetComponent<Text>()) return; // has drawn it itself, from outlined letters
    Vector2 moves[std::size(kAround)];
    for (size_t i = 0; i < std::size(kAround); i++) moves[i] = kAround[i] * m_effectDistance;
    AddBehind(mesh, moves, m_effectColor);
}

// ---- Grey-out and shine

DESCRIBE(GreyOut) { FIELDS(m_factor) }
DESCRIBE(Shine) { FIELDS(m_place, m_width, m_brightness) }

void GreyOut::SetFactor(float factor)
{
    if (std::exchange(m_factor, factor) != factor) MarkChanged();
}

void Shine::SetPlace(float place)
{
    if (std::exchange(m_place, place) != place) MarkChanged();
}

void Shine::SetWidth(float width)
{
    if (std::exchange(m_width, width) != width) MarkChanged();
}

namespace {
// Brightest in its centre, and fading to nothing at either side.
struct LightBand {
    float center, halfWidth, brightness;

    // Lights what lies between two x of an upright quad, which is given by its lower left and its upper right corner.
    void Add(QuadMesh& mesh, const CardPage* page, MeshVertex low, MeshVertex high, float from, float to) const
    {
        from = std::max(from, low.position.x);
        to = std::min(to, high.position.x);
        if (from >= to) return;
        const auto corner = [&](float x, const MeshVertex& row) {
            const float u = Lerp(low.uv.x, high.uv.x, (x - low.position.x) / (high.position.x - low.position.x));
            const float light = brightness * (1 - std::abs(x - center) / halfWidth) * float(low.color.a) / 255;
            return MeshVertex{{x, row.position.y}, Color{1, 1, 1, light}, {u, row.uv.y}};
        };
        mesh.Add(page, {corner(from, low), corner(from, high), corner(to, high), corner(to, low)}, Blend::Add);
    }
};
} // namespace

void Shine::ModifyQuads(QuadMesh& mesh)
{
    if (mesh.vertices.empty()) return;
    const auto [leftmost, rightmost] = std::ranges::minmax(mesh.vertices, {}, [](const MeshVertex& vertex) { return vertex.position.x; });
    const float left = leftmost.position.x, width = rightmost.position.x - left, half = width * m_width / 2;
    const LightBand band{left - half + (width + half * 2) * m_place, half, m_brightness};

    const std::vector<QuadMesh::Run> runs = mesh.runs; // the mesh grows meanwhile
    uint32_t first = 0;
    for (const QuadMesh::Run& run : runs) {
        for (; first < run.end; first += 4) {
            const MeshVertex low = mesh.vertices[first], high = mesh.vertices[first + 2];
            band.Add(mesh, run.page, low, high, band.center - half, band.center);
            band.Add(mesh, run.page, low, high, band.center, band.center + half);
        }
    }
}
