#include "engine/render/Atlas.h"

#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/render/CardTexture.h"
#include "engine/render/PictureMemory.h"
#include "engine/render/Sprite.h"

#include <chrono>
#include <SDL.h>

static constexpr int kPageSide = 2048, kMaxPages = 6;
static constexpr int kLargestShared = 512; // a side

// The pictures of a page lie on one another. What the next ones can lie on is a skyline, from left to right.
struct Step {
    int x, y, width;
};
struct SharedPage {
    CardPage page;
    std::shared_ptr<PictureMemory> memory; // without a graphics card
    int fetched = 0;                       // rows of it that are there, or on their way
    std::vector<Step> skyline{{0, 0, kPageSide}};

    bool Take(int width, int height, int& x, int& y);
    float Room() const; // 1 for an empty page
    void FetchBelow(int row);
};

static bool isOpen;
static SDL_Renderer* renderer; // none without a graphics card
static std::vector<std::unique_ptr<SharedPage>> pages;
static CardArea white;
static uint32_t generation = 1;
static uint32_t opening = 0; // counts the renderers that have been opened
static bool full;

static SDL_Texture* MakeTexture(int width, int height, int access)
{
    SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, access, width, height);
    if (!texture) {
        LogError(std::string("The graphics card has no place for a picture: ") + SDL_GetError());
        return nullptr;
    }
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    return texture;
}

void CardTexture::Release()
{
    if (own.texture && renderer && opening == ::opening) SDL_DestroyTexture(own.texture); // else it went with its renderer
    own = {};
    drawn = nullptr;
}

void Atlas::Open(SDL_Renderer* newRenderer)
{
    renderer = newRenderer;
    isOpen = true;
    opening++;
    generation++;
}

void Atlas::Close()
{
    pages.clear(); // the textures go with the renderer
    white = {};
    renderer = nullptr;
    isOpen = full = false;
    generation++;
}

// ---- Pictures that take their time

static constexpr double kAllTime = std::numeric_limits<double>::infinity();
static double timeForNew = kAllTime;
static std::optional<std::chrono::steady_clock::time_point> firstMade; // in the present picture
static bool isCardFree;                                                // has drawn the last one
static int leftOut;

void Atlas::BeginPicture(double seconds)
{
    timeForNew = seconds;
    firstMade.reset();
    isCardFree = !renderer;
    leftOut = 0;
}

bool Atlas::EndPicture()
{
    timeForNew = kAllTime;
    if (!renderer) Reserve(0.1f); // the next page, before a picture needs it
    return leftOut == 0 && !full;
}

int Atlas::CountLeftOut() { return leftOut; }

bool Atlas::HasPixels(const Texture& texture)
{
    const bool has = timeForNew == kAllTime || texture.HasPixels();
    leftOut += !has;
    return has;
}

bool Atlas::HasTime()
{
    if (timeForNew == kAllTime) return true;
    if (!std::exchange(isCardFree, true)) return true; // the first waits until then, which is no time of its own
    const auto now = std::chrono::steady_clock::now();
    if (!firstMade) firstMade = now; // and at least this one, however slow the machine is
    const bool has = std::chrono::duration<double>(now - *firstMade).count() <= timeForNew;
    leftOut += !has;
    return has;
}

// ----

uint32_t Atlas::Generation() { return generation; }

void Atlas::Tidy()
{
    if (!full) return;
    full = false;
    for (auto& shared : pages)
        if (shared->page.texture) SDL_DestroyTexture(shared->page.texture);
    pages.clear();
    white = {};
    generation++;
}

static bool AddPage()
{
    if (pages.size() == kMaxPages) return false;
    auto added = std::make_unique<SharedPage>();
    if (renderer) added->page.texture = MakeTexture(kPageSide, kPageSide, SDL_TEXTUREACCESS_STATIC);
    else added->page.pixels = (added->memory = std::make_shared<PictureMemory>(size_t(kPageSide) * kPageSide))->Get();
    added->FetchBelow(0);
    added->page.width = added->page.height = kPageSide;
    if (!added->page.texture && !added->page.pixels) return false;
    pages.push_back(std::move(added));
    return true;
}

void Atlas::Reserve(float pagesOfRoom)
{
    float room = 0;
    for (const auto& shared : pages) room += shared->Room();
    while (isOpen && room < pagesOfRoom && AddPage()) room++;
}

float SharedPage::Room() const
{
    int room = 0;
    for (const Step& step : skyline) room += (kPageSide - step.y) * step.width;
    return float(room) / (kPageSide * kPageSide);
}

// The room for the next pictures, two megabytes at a time. To get them in the midst of a frame takes 1 to 10 ms.
void SharedPage::FetchBelow(int row)
{
    constexpr int kRows = 256;
    for (; memory && fetched < std::min(row + kRows, kPageSide); fetched += kRows)
        RunOnPool([memory = memory, first = fetched] { memory->Fetch(size_t(first) * kPageSide, size_t(kRows) * kPageSide); });
}

bool SharedPage::Take(int width, int height, int& x, int& y)
{
    auto place = skyline.end();
    int top = kPageSide + 1;
    for (auto from = skyline.begin(); from != skyline.end() && from->x + width <= kPageSide; ++from) {
        int ground = 0;
        for (auto step = from; step != skyline.end() && step->x < from->x + width; ++step) ground = std::max(ground, step->y);
        if (ground + height >= top) continue;
        top = ground + height;
        place = from;
    }
    if (place == skyline.end()) return false;

    x = place->x;
    y = top - height;
    auto rest = place;
    while (rest != skyline.end() && rest->x + rest->width <= x + width) ++rest;
    if (rest != skyline.end()) {
        rest->width -= x + width - rest->x;
        rest->x = x + width;
    }
    skyline.insert(skyline.erase(place, rest), {x, top, width});
    FetchBelow(top);
    return true;
}

static SharedPage* FindPlace(int width, int height, int& x, int& y)
{
    for (const auto& shared : pages)
        if (shared->Take(width, height, x, y)) return shared.get();
    if (AddPage()) return FindPlace(width, height, x, y);
    full = pages.size() == kMaxPages;
    return nullptr;
}

CardArea Atlas::Place(const uint32_t* pixels, int width, int height)
{
    int x, y;
    SharedPage* shared = isOpen ? FindPlace(width + 2, height + 2, x, y) : nullptr;
    if (!shared) return {};

    // The border repeats the outermost pixels, or neighbours would shine through when a picture is stretched.
    static std::vector<uint32_t> framed;
    if (renderer) framed.resize(size_t(width + 2) * size_t(height + 2));
    uint32_t* const first = renderer ? framed.data() : shared->memory->Get() + size_t(y) * kPageSide + size_t(x);
    const ptrdiff_t pitch = renderer ? width + 2 : kPageSide;
    for (int row = 0; row < height + 2; row++) {
        const uint32_t* from = pixels + ptrdiff_t(std::clamp(row - 1, 0, height - 1)) * width;
        uint32_t* to = first + row * pitch;
        to[0] = from[0];
        std::copy(from, from + width, to + 1);
        to[width + 1] = from[width - 1];
    }
    const SDL_Rect place{x, y, width + 2, height + 2};
    if (renderer) SDL_UpdateTexture(shared->page.texture, &place, framed.data(), (width + 2) * 4);
    constexpr float unit = 1.0f / kPageSide;
    return {&shared->page, {float(x + 1) * unit, float(y + 1 + height) * unit}, {float(x + 1 + width) * unit, float(y + 1) * unit}};
}

// The page of a picture that has one for itself.
static bool Fill(CardTexture& card, const Texture& texture)
{
    CardPage& page = card.own;
    const bool isTarget = texture.IsTarget();
    page.width = texture.GetWidth();
    page.height = texture.GetHeight();
    page.premultiplied = isTarget;
    page.MarkChanged();
    if (!renderer) { // drawn from where its pixels are
        if (isTarget && !card.drawn) {
            card.drawn = std::make_shared<PlainPicture>(page.width, page.height);
            card.drawnIsReady = RunOnPool([picture = card.drawn] { picture->FetchMemory(); });
        }
        if (isTarget && timeForNew != kAllTime && card.drawnIsReady.IsPending()) {
            leftOut++;
            return false;
        }
        page.pixels = isTarget ? card.drawn->GetPixels().data() : texture.GetPixels().data();
        return page.pixels;
    }
    if (!page.texture) page.texture = MakeTexture(page.width, page.height, isTarget ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC);
    if (page.texture && !isTarget) SDL_UpdateTexture(page.texture, nullptr, texture.GetPixels().data(), page.width * 4);
    return page.texture;
}

CardArea Atlas::Place(Texture& texture)
{
    if (!isOpen) return {};
    if (!texture.m_card) texture.m_card = std::make_unique<CardTexture>();
    CardTexture& card = *texture.m_card;
    if (card.area.page && card.generation == generation && card.version == texture.m_version) return card.area;
    if (!HasPixels(texture) || (!card.area.page && !HasTime())) return {};

    bool shares = !texture.m_target && texture.m_width <= kLargestShared && texture.m_height <= kLargestShared;
    if (card.opening != opening) card.own = {};
    card.opening = opening;
    card.generation = generation;
    card.version = texture.m_version;
    if (shares)
        return card.area = texture.GetPixels().empty() ? CardArea() : Place(texture.GetPixels().data(), texture.m_width, texture.m_height);
    return card.area = Fill(card, texture) ? CardArea{&card.own, {0, 1}, {1, 0}} : CardArea();
}

CardArea Atlas::Place(Texture& texture, float saturation, int halvings)
{
    if (Texture* known = texture.FindVariant(saturation, halvings)) return Place(*known);
    return HasPixels(texture) && HasTime() ? Place(texture.GetVariant(saturation, halvings)) : CardArea();
}

CardArea Atlas::Place(const Sprite& sprite, float saturation, float scale)
{
    Texture& texture = *sprite.GetTexture();
    // What is shown at about half its size or less is drawn from a smaller copy.
    constexpr float kHalfSize = 0.55f;
    constexpr int kMostHalvings = 4;
    int halvings = 0;
    for (; scale <= kHalfSize && halvings < kMostHalvings; scale *= 2) halvings++;
    CardArea whole = Place(texture, saturation, halvings);
    Rect part = sprite.GetRect();
    Vector2 size = texture.GetSize();
    return {whole.page, whole.At({part.x / size.x, part.y / size.y}), whole.At({part.Right() / size.x, part.Top() / size.y})};
}

CardArea Atlas::White()
{
    if (white.page) return white;
    uint32_t pixels[16];
    std::fill(pixels, pixels + 16, 0xffffffff);
    white = Place(pixels, 4, 4);
    white.min = white.max = white.At({0.5f, 0.5f});
    return white;
}
