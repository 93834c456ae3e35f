#include "engine/render/Painter.h"

#include "engine/core/Log.h"
#include "engine/render/CardTexture.h"
#include "engine/render/PlainPicture.h"
#include "engine/render/Texture.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"

#include <SDL.h>

static bool isOpen;
static SDL_Renderer* renderer;              // of the graphics card, or else
static std::unique_ptr<PlainPicture> plain; // the picture that is shown
static bool isWindowStale;                  // and must get the whole of it

static_assert(sizeof(MeshVertex) == sizeof(SDL_Vertex));

void Painter::Close()
{
    if (!std::exchange(isOpen, false)) return;
    Atlas::Close();
    if (renderer) SDL_DestroyRenderer(renderer);
    renderer = nullptr;
    plain = nullptr;
}

bool Painter::HasWindow() { return App::GetWindow() != nullptr; }
bool Painter::TakesAnyCard() { return std::getenv("LARKSPUR_CARD") != nullptr; }

static bool drawsByItself;
void Painter::DrawByOurselves(bool does)
{
    Close();
    drawsByItself = does;
}

// Some systems say that they have a card, and draw in plain memory.
static bool IsGraphicsCard(SDL_Renderer* made)
{
    constexpr int kLeastSide = 4096; // of its largest picture: a tall window needs one of its own size
    SDL_RendererInfo info{};
    if (SDL_GetRendererInfo(made, &info) == 0) {
        const int largest = std::min(info.max_texture_width, info.max_texture_height);
        if ((info.flags & SDL_RENDERER_SOFTWARE) || (largest > 0 && largest < kLeastSide)) return false;
    }
    if (Painter::TakesAnyCard()) return true;
    using GetText = const char* (*)(unsigned);
    constexpr unsigned kRenderer = 0x1F01;
    const auto getText = SDL_GL_GetCurrentContext() ? reinterpret_cast<GetText>(SDL_GL_GetProcAddress("glGetString")) : nullptr;
    const char* const text = getText ? getText(kRenderer) : nullptr;
    const std::string_view name = text ? text : "";
    return name.find("llvmpipe") == name.npos && name.find("softpipe") == name.npos && name.find("SwiftShader") == name.npos;
}

// None without a graphics card: what others would draw there takes several times as long as our own way.
static SDL_Renderer* MakeRenderer(SDL_Window* window)
{
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // where we draw, the picture goes to the window as it is
    SDL_Renderer* made = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE);
    if (!made || IsGraphicsCard(made)) return made;
    SDL_DestroyRenderer(made);
    return nullptr;
}

// The picture stands in the middle of a window that is wider than it.
static SDL_Rect PlaceInWindow(int width, int height)
{
    return {std::max(width - App::Width(), 0) / 2, 0, std::min(width, App::Width()), height};
}

bool Painter::Open()
{
    if (!isOpen) {
        if (App::GetWindow() && !drawsByItself) {
            renderer = MakeRenderer(App::GetWindow());
            SDL_RendererInfo info{};
            Device::Facts().graphicsDevice = renderer && SDL_GetRendererInfo(renderer, &info) == 0 ? info.name : "none";
            App::FitToDesktop(); // for a card the window has been made anew, and may stand elsewhere
        }
        Atlas::Open(renderer);
        isOpen = true;
    }
    const int width = std::max(App::Width(), 1), height = std::max(App::Height(), 1);
    if (!renderer && (!plain || plain->GetWidth() != width || plain->GetHeight() != height))
        plain = std::make_unique<PlainPicture>(width, height);
    return true;
}

// A lost graphics card takes all pictures with it, or those that cameras have drawn.
static void OnSystemEvent(const SDL_Event& event)
{
    if (event.type == SDL_RENDER_DEVICE_RESET || event.type == SDL_RENDER_TARGETS_RESET) Painter::Close();
    if (event.type == SDL_WINDOWEVENT) isWindowStale = true;
}
static const bool hungEvents = App::onEvent.Add(OnSystemEvent);
static const bool hungExit = App::onExit.Add(Painter::Close);

// ---- With a graphics card

static void Clear(const Color& color)
{
    PaintColor c(color);
    SDL_SetRenderDrawColor(renderer, c.r, c.g, c.b, c.a);
    SDL_RenderClear(renderer);
}

static void Draw(const CardPage* page, Blend blend, std::vector<MeshVertex>& vertices)
{
    // Each quad is two triangles, and this list of their corners serves all meshes.
    static std::vector<int> corners;
    while (corners.size() < vertices.size() / 4 * 6) {
        int first = int(corners.size() / 6 * 4);
        for (int corner : {1, 0, 3, 1, 3, 2}) corners.push_back(first + corner);
    }
    static const SDL_BlendMode premultiplied = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
        SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    const SDL_BlendMode normal = page->premultiplied ? premultiplied : SDL_BLENDMODE_BLEND;
    SDL_SetTextureBlendMode(page->texture, blend == Blend::Add ? SDL_BLENDMODE_ADD : blend == Blend::Opaque ? SDL_BLENDMODE_NONE : normal);
    if (page->premultiplied) { // then what fades it has to be, too
        for (MeshVertex& vertex : vertices)
            for (uint8_t* part : {&vertex.color.r, &vertex.color.g, &vertex.color.b}) *part = uint8_t((*part * vertex.color.a + 127) / 255);
    }
    const auto* v = reinterpret_cast<const SDL_Vertex*>(vertices.data());
    SDL_RenderGeometryRaw(renderer, page->texture, &v->position.x, sizeof *v, &v->color, sizeof *v, &v->tex_coord.x, sizeof *v,
        int(vertices.size()), corners.data(), int(vertices.size() / 4 * 6), sizeof(int));
}

// Joins neighbours of one page to one call.
static void Draw(const std::vector<PaintItem>& items)
{
    static std::vector<MeshVertex> joined;
    joined.clear();
    const CardPage* page = nullptr;
    Blend blend = Blend::Normal;
    auto flush = [&] {
        if (!joined.empty()) Draw(page, blend, joined);
        joined.clear();
    };
    for (const PaintItem& item : items) {
        uint32_t first = 0;
        for (uint32_t r = 0; r < item.runCount; r++) {
            const QuadMesh::Run& run = item.runs[r];
            if (run.page != page || run.blend != blend) {
                flush();
                page = run.page;
                blend = run.blend;
            }
            joined.insert(joined.end(), item.vertices + first, item.vertices + run.end);
            first = run.end;
        }
    }
    flush();
}

// ---- With and without

void Painter::Paint(const std::vector<PaintItem>& items, Color background)
{
    background.a = 1;
    if (!renderer) return plain->Paint(items, background);
    int width, height;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    const SDL_Rect middle = PlaceInWindow(width, height);
    SDL_RenderSetViewport(renderer, &middle);
    Clear({0, 0, 0, 1}); // beside the picture, too
    const PaintColor ground(background);
    SDL_SetRenderDrawColor(renderer, ground.r, ground.g, ground.b, ground.a);
    SDL_RenderFillRect(renderer, nullptr);
    Draw(items);
}

bool Painter::PaintOn(Texture& target, const std::vector<PaintItem>& items, Color background)
{
    const CardArea area = Atlas::Place(target);
    if (!area.page) return false;
    if (!renderer) {
        target.m_card->drawn->Paint(items, background);
    } else {
        if (SDL_SetRenderTarget(renderer, area.page->texture)) return false;
        Clear(background);
        Draw(items);
        SDL_SetRenderTarget(renderer, nullptr);
    }
    target.m_card->own.MarkChanged();
    return true;
}

static SDL_Surface* AsSurface(const PlainPicture& picture)
{
    return SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(picture.GetPixels().data()), picture.GetWidth(), picture.GetHeight(),
        32, picture.GetWidth() * 4, SDL_PIXELFORMAT_XRGB8888);
}

void Painter::Show()
{
    if (renderer) return SDL_RenderPresent(renderer);
    SDL_Surface* const window = plain && HasWindow() ? SDL_GetWindowSurface(App::GetWindow()) : nullptr;
    if (!window) {
        static bool isReported = false;
        if (HasWindow() && !std::exchange(isReported, true)) LogError(std::string("Nothing can be shown: ") + SDL_GetError());
        return;
    }
    std::vector<SDL_Rect> parts;
    for (const PixelRect& part : plain->GetChanged())
        parts.push_back({part.left, part.top, part.right - part.left, part.bottom - part.top});
    const bool isWhole = std::exchange(isWindowStale, false);
    if (isWhole) { // its edges too
        SDL_FillRect(window, nullptr, 0);
        parts = {{0, 0, plain->GetWidth(), plain->GetHeight()}};
    }
    const SDL_Rect middle = PlaceInWindow(window->w, window->h);
    SDL_Surface* const picture = AsSurface(*plain);
    for (SDL_Rect& part : parts) {
        SDL_Rect place{part.x + middle.x, part.y, part.w, part.h};
        SDL_BlitSurface(picture, &part, window, &place);
        part = place; // what of it lies in the window
    }
    SDL_FreeSurface(picture);
    if (isWhole) SDL_UpdateWindowSurface(App::GetWindow());
    else SDL_UpdateWindowSurfaceRects(App::GetWindow(), parts.data(), int(parts.size()));
}

Ptr<Texture> Painter::Capture()
{
    if (!isOpen) return nullptr;
    int width = App::Width(), height = App::Height();
    std::vector<uint32_t> pixels;
    if (renderer) {
        SDL_Rect middle;
        SDL_RenderGetViewport(renderer, &middle);
        width = middle.w;
        height = middle.h;
        pixels.resize(size_t(width) * size_t(height));
        if (SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.data(), width * 4)) return nullptr;
    } else {
        pixels.assign(plain->GetPixels().begin(), plain->GetPixels().end());
    }
    for (uint32_t& pixel : pixels) pixel |= 0xff000000;
    auto picture = New<Texture>(width, height);
    picture->SetPixels(std::move(pixels));
    return picture;
}
