#include "engine/render/Painter.h"

#include "engine/core/Log.h"
#include "engine/render/Atlas.h"
#include "engine/render/Texture.h"
#include "engine/system/App.h"

#include <cmath>
#include <SDL.h>

static SDL_Renderer* renderer;
static SDL_Surface* surface; // without a window
static int width, height;
static bool hasEdges; // a wide window shows them beside the picture
static bool isSoftware;

// The back layers of the picture, up to the first item that has changed of late.
static struct {
    SDL_Texture* texture = nullptr;
    std::vector<uint32_t> stamps;
    Color background;
} kept;
static std::vector<uint32_t> lastStamps;

// Drawing fewer quads than this is cheaper than bringing back a kept picture.
static constexpr size_t kLeastWorthKeeping = 20;

static_assert(sizeof(MeshVertex) == sizeof(SDL_Vertex));

void Painter::Close()
{
    if (!renderer) return;
    Atlas::Close();
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
    renderer = nullptr;
    surface = nullptr;
    kept = {};
    lastStamps.clear();
}

static bool MakeRenderer()
{
    if (SDL_Window* window = App::GetWindow()) {
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE);
        if (!renderer) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
    } else {
        surface = SDL_CreateRGBSurfaceWithFormat(0, std::max(App::Width(), 1), std::max(App::Height(), 1), 32, SDL_PIXELFORMAT_ARGB8888);
        renderer = surface ? SDL_CreateSoftwareRenderer(surface) : nullptr;
    }
    if (!renderer) {
        static bool reported = false;
        if (!std::exchange(reported, true)) LogError(std::string("Nothing can be drawn: ") + SDL_GetError());
        return false;
    }
    SDL_RendererInfo info{};
    isSoftware = SDL_GetRendererInfo(renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE);
    Atlas::Open(renderer);
    return true;
}

// The picture stands in the middle of a window that is wider than it.
static void FollowWindowSize()
{
    int newWidth, newHeight;
    SDL_GetRendererOutputSize(renderer, &newWidth, &newHeight);
    const SDL_Rect middle{std::max(newWidth - App::Width(), 0) / 2, 0, std::min(newWidth, App::Width()), newHeight};
    hasEdges = middle.w < newWidth;
    if (!surface) {
        SDL_RenderSetViewport(renderer, &middle);
        newWidth = middle.w;
    }
    if (newWidth == width && newHeight == height) return;
    width = newWidth;
    height = newHeight;
    if (kept.texture) SDL_DestroyTexture(kept.texture);
    kept = {};
    lastStamps.clear();
}

bool Painter::Open()
{
    if (renderer && surface && (surface->w != App::Width() || surface->h != App::Height())) Close();
    if (!renderer && !MakeRenderer()) return false;
    FollowWindowSize();
    return true;
}

bool Painter::HasWindow() { return App::GetWindow() != nullptr; }

// A lost graphics card takes all pictures with it.
static void OnSystemEvent(const SDL_Event& event)
{
    if (event.type == SDL_RENDER_DEVICE_RESET) Painter::Close();
    if (event.type == SDL_RENDER_TARGETS_RESET) {
        kept.stamps.clear();
        lastStamps.clear();
    }
}
static const bool hungEvents = App::onEvent.Add(OnSystemEvent);
static const bool hungExit = App::onExit.Add(Painter::Close);

static void Clear(const Color& color)
{
    PaintColor c(color);
    SDL_SetRenderDrawColor(renderer, c.r, c.g, c.b, c.a);
    SDL_RenderClear(renderer);
}

static void Draw(const CardPage* page, Blend blend, const MeshVertex* vertices, size_t count)
{
    // Each quad is two triangles, and this list of their corners serves all meshes. SDL's software renderer copies pixels
    // exactly only when both triangles begin with the upper left corner.
    static std::vector<int> corners;
    while (corners.size() < count / 4 * 6) {
        int first = int(corners.size() / 6 * 4);
        for (int corner : {1, 0, 3, 1, 3, 2}) corners.push_back(first + corner);
    }
    static const SDL_BlendMode premultiplied = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
        SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    SDL_BlendMode mode = blend == Blend::Add ? SDL_BLENDMODE_ADD : blend == Blend::Opaque ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND;
    if (!page->premultiplied || SDL_SetTextureBlendMode(page->texture, premultiplied)) SDL_SetTextureBlendMode(page->texture, mode);
    if (isSoftware && blend == Blend::Opaque) {
        // A ground that is far larger than its picture has no edges to smooth, which would take as long as all that stands on it.
        constexpr float kFarLarger = 4;
        const float shown = Distance(vertices[1].position, vertices[2].position),
                    made = std::abs(vertices[1].uv.x - vertices[2].uv.x) * float(page->width);
        SDL_SetTextureScaleMode(page->texture, shown > made * kFarLarger ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
    }
    const auto* v = reinterpret_cast<const SDL_Vertex*>(vertices);
    SDL_RenderGeometryRaw(renderer, page->texture, &v->position.x, sizeof *v, &v->color, sizeof *v, &v->tex_coord.x, sizeof *v, int(count),
        corners.data(), int(count / 4 * 6), sizeof(int));
}

static MeshVertex Mix(const MeshVertex& a, const MeshVertex& b, float t)
{
    MeshVertex mix{Lerp(a.position, b.position, t), {}, Lerp(a.uv, b.uv, t)};
    for (uint8_t PaintColor::* part : {&PaintColor::r, &PaintColor::g, &PaintColor::b, &PaintColor::a})
        mix.color.*part = uint8_t(std::lerp(float(a.color.*part), float(b.color.*part), t) + 0.5f);
    return mix;
}

// SDL's software renderer fills an upright rectangle with plain colour when it shows less than one pixel of its page, as a
// frame's cut-off middle may. Then it shows that pixel whole.
static void ShowWholePixel(float& from, float& to, int size)
{
    const float first = from * float(size), last = to * float(size);
    if (first == last || int(last - std::trunc(first)) != 0) return; // white shows no part of its page: plain colour is meant
    const float pixel = std::floor((first + last) / 2), hair = 0.01f;
    from = (pixel + hair) / float(size);
    to = (pixel + 1 + hair) / float(size);
}

// SDL's software renderer reckons with 32 bits, so that a large triangle shows other pictures of its page. It copies upright
// rectangles of any size.
static void AddInParts(std::vector<MeshVertex>& to, const MeshVertex* corners, const CardPage& page)
{
    // What was cut off at the edge of the picture may begin with any corner.
    const MeshVertex* const upperLeft = std::min_element(
        corners, corners + 4, [](const auto& a, const auto& b) { return a.position.x + a.position.y < b.position.x + b.position.y; });
    MeshVertex quad[4];
    for (int i = 0; i < 4; i++) quad[i] = corners[(upperLeft - corners + i + 3) % 4];
    constexpr float kLongestSide = 300;
    const auto way = [quad](int from, int end) { return quad[end].position - quad[from].position; };
    const auto parts = [](Vector2 one, Vector2 other) { return 1 + int(std::max(one.Length(), other.Length()) / kLongestSide); };
    const int columns = parts(way(0, 3), way(1, 2)), rows = parts(way(0, 1), way(3, 2));
    const bool isUpright = way(0, 1).x == 0 && way(3, 2).x == 0 && way(0, 3).y == 0 && way(1, 2).y == 0;
    if (isUpright || columns * rows == 1) {
        to.insert(to.end(), quad, quad + 4);
        if (!isUpright) return;
        MeshVertex* added = &to[to.size() - 4];
        ShowWholePixel(added[1].uv.x, added[2].uv.x, page.width);
        ShowWholePixel(added[1].uv.y, added[0].uv.y, page.height);
        added[0].uv.x = added[1].uv.x;
        added[3].uv = {added[2].uv.x, added[0].uv.y};
        added[2].uv.y = added[1].uv.y;
        return;
    }
    const auto at = [&](int column, int row) {
        const float x = float(column) / float(columns);
        return Mix(Mix(quad[0], quad[3], x), Mix(quad[1], quad[2], x), float(row) / float(rows));
    };
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++)
            for (const auto& [right, up] : {std::pair{0, 0}, {0, 1}, {1, 1}, {1, 0}}) to.push_back(at(column + right, row + up));
}

// Joins neighbours of one page to one call.
static void Draw(const std::vector<PaintItem>& items, size_t begin, size_t end)
{
    static std::vector<MeshVertex> joined;
    joined.clear();
    const CardPage* page = nullptr;
    Blend blend = Blend::Normal;
    auto flush = [&] {
        if (!joined.empty()) Draw(page, blend, joined.data(), joined.size());
        joined.clear();
    };
    for (size_t i = begin; i < end; i++) {
        uint32_t first = 0;
        for (uint32_t r = 0; r < items[i].runCount; r++) {
            const QuadMesh::Run& run = items[i].runs[r];
            if (run.page != page || run.blend != blend) {
                flush();
                page = run.page;
                blend = run.blend;
            }
            if (!isSoftware) joined.insert(joined.end(), items[i].vertices + first, items[i].vertices + run.end);
            else
                for (uint32_t quad = first; quad < run.end; quad += 4) AddInParts(joined, items[i].vertices + quad, *page);
            first = run.end;
        }
    }
    flush();
}

static size_t CommonStart(const std::vector<PaintItem>& items, const std::vector<uint32_t>& stamps)
{
    size_t n = 0, end = std::min(items.size(), stamps.size());
    while (n < end && items[n].stamp == stamps[n]) n++;
    return n;
}

static void BringKept()
{
    SDL_SetTextureBlendMode(kept.texture, SDL_BLENDMODE_NONE);
    SDL_RenderCopy(renderer, kept.texture, nullptr, nullptr);
}

static size_t CountQuads(const std::vector<PaintItem>& items, size_t begin, size_t end)
{
    size_t quads = 0;
    for (size_t i = begin; i < end; i++)
        if (items[i].runCount) quads += items[i].runs[items[i].runCount - 1].end / 4;
    return quads;
}

// Whether this alone is all that can be seen of what was drawn so far.
static bool CoversAll(const PaintItem& item)
{
    if (item.runCount != 1 || item.runs[0].blend != Blend::Opaque || item.runs[0].end != 4) return false;
    const auto at = [&](int corner) { return item.vertices[corner % 4].position; };
    constexpr float kHair = 0.02f; // what is cut off at the edge of the picture ends nearly there, and may begin with any corner
    const auto goesStraight = [&](int from) {
        const Vector2 way = at(from + 1) - at(from), next = at(from + 2) - at(from + 1);
        return (std::abs(way.x) < kHair && std::abs(next.y) < kHair) || (std::abs(way.y) < kHair && std::abs(next.x) < kHair);
    };
    const auto [left, right] = std::minmax(at(0).x, at(2).x);
    const auto [top, bottom] = std::minmax(at(0).y, at(2).y);
    return goesStraight(0) && goesStraight(2) && left < kHair && top < kHair && right > float(width) - kHair &&
           bottom > float(height) - kHair;
}

// Adds these items to the kept picture, which holds all before them. False when the graphics card cannot keep one.
static bool Keep(const std::vector<PaintItem>& items, size_t begin, size_t end, const Color& background)
{
    if (!kept.texture) kept.texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height);
    if (!kept.texture || SDL_SetRenderTarget(renderer, kept.texture) != 0) return false;
    if (begin == 0) Clear(background);
    Draw(items, begin, end);
    SDL_SetRenderTarget(renderer, nullptr);
    kept.stamps.resize(end);
    for (size_t i = begin; i < end; i++) kept.stamps[i] = items[i].stamp;
    return true;
}

void Painter::Paint(const std::vector<PaintItem>& items, Color background)
{
    background.a = 1;
    if (std::exchange(kept.background, background) != background) {
        kept.stamps.clear();
        lastStamps.clear();
    }
    // Both count items from the first one on.
    const size_t unchanged = CommonStart(items, lastStamps);
    size_t inKept = CommonStart(items, kept.stamps) == kept.stamps.size() ? kept.stamps.size() : 0;
    if (CountQuads(items, inKept, unchanged) >= kLeastWorthKeeping && Keep(items, inKept, unchanged, background)) inKept = unchanged;

    size_t cover = items.size(); // the item after the last that hides all before it
    while (cover > inKept && !CoversAll(items[cover - 1])) cover--;
    const bool isCovered = cover > inKept;
    if ((inKept == 0 && !isCovered) || hasEdges) Clear(background);
    if (inKept > 0 && !isCovered) BringKept();
    Draw(items, isCovered ? cover - 1 : inKept, items.size());

    lastStamps.resize(items.size());
    for (size_t i = 0; i < items.size(); i++) lastStamps[i] = items[i].stamp;
}

void Painter::PaintOn(Texture& target, const std::vector<PaintItem>& items, Color background)
{
    CardArea area = Atlas::Place(target);
    if (!area.page || SDL_SetRenderTarget(renderer, area.page->texture)) return;
    Clear(background);
    Draw(items, 0, items.size());
    SDL_SetRenderTarget(renderer, nullptr);
    const_cast<CardPage*>(area.page)->MarkChanged();
}

void Painter::Show()
{
    if (renderer && !surface) SDL_RenderPresent(renderer);
}

Ptr<Texture> Painter::Capture()
{
    if (!renderer) return nullptr;
    std::vector<uint32_t> pixels(size_t(width) * size_t(height));
    if (SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.data(), width * 4)) return nullptr;
    for (uint32_t& pixel : pixels) pixel |= 0xff000000;
    auto picture = New<Texture>(width, height);
    picture->SetPixels(std::move(pixels));
    return picture;
}
