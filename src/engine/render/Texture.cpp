#include "engine/render/Texture.h"

#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/render/CardTexture.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <mutex>
#include <SDL.h>
#include <SDL_image.h>
#include <utility>

static constexpr int kLargestSide = 8192;

Texture::Texture(int width, int height, Color color) : m_width(width), m_height(height)
{
    auto byte = [](float value) { return uint32_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    m_pixels.assign(size_t(width) * size_t(height), byte(color.a) << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b));
}

Texture::~Texture() = default;

// Transparent pixels take the colour of a visible neighbour. Else a stretched picture gets a dark rim from what nobody
// should see.
static void SpreadColors(std::vector<uint32_t>& pixels, int width, int height)
{
    static constexpr std::pair<int, int> kNeighbours[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {1, 1}, {1, -1}, {-1, 1}};
    uint32_t* const first = pixels.data(); // the vector's own checks would take a seventh of the time of a game's start in a test
    for (int y = 0; y < height; y++) {
        uint32_t* const row = first + size_t(y) * size_t(width);
        for (int x = 0; x < width; x++) {
            if (row[x] >> 24) continue;
            for (const auto [dx, dy] : kNeighbours) {
                if (unsigned(x + dx) >= unsigned(width) || unsigned(y + dy) >= unsigned(height)) continue;
                const uint32_t neighbour = row[x + dx + ptrdiff_t(dy) * width];
                if (!(neighbour >> 24)) continue;
                row[x] = neighbour & 0xffffff;
                break;
            }
        }
    }
}

// Takes the surface over. A picture with a palette or a colour key needs a conversion of its own; all others are read where they lie.
static std::vector<uint32_t> TakePixels(SDL_Surface* surface)
{
    if (SDL_ISPIXELFORMAT_INDEXED(surface->format->format) || SDL_HasColorKey(surface)) {
        SDL_FreeSurface(std::exchange(surface, SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_ARGB8888, 0)));
        if (!surface) return {};
    }
    std::vector<uint32_t> pixels(size_t(surface->w) * size_t(surface->h));
    const int failed = SDL_ConvertPixels(surface->w, surface->h, surface->format->format, surface->pixels, surface->pitch,
        SDL_PIXELFORMAT_ARGB8888, pixels.data(), surface->w * 4);
    SDL_FreeSurface(surface);
    if (failed) return {};
    return pixels;
}

// Whether a picture says itself that it is too large: before it is unpacked, which may take a thousand times its bytes. Of others the
// decoder finds out.
static bool IsTooLarge(std::string_view bytes)
{
    const auto number = [&](size_t place, int count) {
        uint32_t value = 0;
        for (int i = 0; i < count && place + size_t(i) < bytes.size(); i++) value = value << 8 | uint8_t(bytes[place + size_t(i)]);
        return value;
    };
    constexpr uint32_t kMost = kLargestSide;
    if (bytes.starts_with("\x89PNG")) return number(16, 4) > kMost || number(20, 4) > kMost;
    if (const size_t drawing = bytes.substr(0, 1000).find("<svg"); drawing != bytes.npos) {
        const std::string_view head = bytes.substr(drawing, bytes.find('>', drawing) - drawing);
        uint32_t size = 0;
        for (const char c : head) {
            size = std::isdigit(uint8_t(c)) ? size * 10 + uint32_t(c - '0') : 0;
            if (size > kMost) return true;
        }
        return false;
    }
    if (!bytes.starts_with("\xFF\xD8")) return false;
    for (size_t place = 2; place + 9 < bytes.size(); place += 2 + number(place + 2, 2)) { // the parts of a JPEG
        const uint32_t kind = number(place, 2);
        if (kind < 0xFFC0) return false;
        if (kind <= 0xFFCF && kind != 0xFFC4 && kind != 0xFFC8 && kind != 0xFFCC)
            return number(place + 5, 2) > kMost || number(place + 7, 2) > kMost;
    }
    return false;
}

Ptr<Texture> Texture::Decode(std::string_view bytes, std::string name)
{
    auto texture = New<Texture>(0, 0);
    SDL_Surface* read = IsTooLarge(bytes) ? nullptr : IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1);
    if (read && read->w > 0 && read->h > 0 && read->w <= kLargestSide && read->h <= kLargestSide) {
        texture->m_width = read->w;
        texture->m_height = read->h;
        texture->m_pixels = TakePixels(read);
    } else {
        SDL_FreeSurface(read);
    }
    if (texture->m_pixels.empty()) {
        LogWarning("The picture " + name + " cannot be read.");
        return nullptr;
    }
    SpreadColors(texture->m_pixels, texture->m_width, texture->m_height);
    texture->SetName(std::move(name));
    return texture;
}

Ptr<Texture> Texture::MakeLater(int width, int height, std::function<std::vector<uint32_t>()> paint)
{
    auto texture = New<Texture>(0, 0);
    texture->m_width = width;
    texture->m_height = height;
    texture->m_paint = std::move(paint);
    texture->m_isToBePainted = true;
    return texture;
}

// ---- Painted by a thread

// Keeps the pixels until somebody takes them.
class PaintingAhead {
public:
    PaintingAhead(bool isIcon, std::function<std::vector<uint32_t>()> paint) : isIcon(isIcon), m_paint(std::move(paint)) {}
    void Paint()
    {
        const std::lock_guard hold(m_lock);
        if (m_isDone || !m_paint) return;
        m_pixels = m_paint();
        m_isDone = true;
    }
    std::vector<uint32_t> TakePixels()
    {
        const std::lock_guard hold(m_lock);
        if (!m_isDone) m_pixels = m_paint();
        m_isDone = true;
        m_paint = nullptr;
        return std::move(m_pixels);
    }
    void GiveUp() { m_hasBegun = false; }
    bool IsDone() const { return m_isDone; }

    // By the main thread: whether a thread has to begin, and whether the pixels have lain here for long.
    bool Wants() { return !m_isDone && !m_hasBegun.exchange(true); }
    void LetGoAfter(double seconds);

    const bool isIcon;

private:
    std::function<std::vector<uint32_t>()> m_paint; // none once the pixels have been taken
    std::vector<uint32_t> m_pixels;
    std::atomic<bool> m_isDone = false, m_hasBegun = false;
    std::mutex m_lock;
    double m_liesSince = 0;
};

void PaintingAhead::LetGoAfter(double seconds)
{
    const double now = Clock::Real();
    if (!m_isDone || m_liesSince == 0 || m_liesSince > now) m_liesSince = now;
    if (now - m_liesSince < seconds) return;
    const std::unique_lock hold(m_lock, std::try_to_lock);
    if (!hold || !m_paint) return;
    std::vector<uint32_t>().swap(m_pixels); // an assignment would keep its memory
    m_isDone = m_hasBegun = false;
    m_liesSince = 0;
}

namespace {
class PaintingWork : public ThreadWork {
public:
    explicit PaintingWork(std::shared_ptr<PaintingAhead> painting) : m_painting(std::move(painting)) {}

private:
    void Work() override
    {
        if (App::IsQuitting()) m_painting->GiveUp(); // or the game would end only when all pictures are done
        else m_painting->Paint();
    }
    void Deliver() override {}

    std::shared_ptr<PaintingAhead> m_painting;
};
} // namespace

static std::mutex s_aheadLock; // pictures are also made while loading, on another thread
static std::vector<std::weak_ptr<PaintingAhead>> s_ahead;

static const bool s_letsGo = OnStep(FrameStep::EndOfFrame, [] {
    constexpr double kKept = 30, kInterval = 5; // seconds
    static double last = 0;
    if (std::abs(Clock::Real() - last) < kInterval) return;
    last = Clock::Real();
    const std::lock_guard hold(s_aheadLock);
    std::erase_if(s_ahead, [](const std::weak_ptr<PaintingAhead>& known) {
        const std::shared_ptr<PaintingAhead> painting = known.lock();
        if (painting) painting->LetGoAfter(kKept);
        return !painting;
    });
});

Ptr<Texture> Texture::MakeAhead(int width, int height, std::function<std::vector<uint32_t>()> paint, Unneeded unneeded)
{
    constexpr int kLargestIcon = 300; // a side
    const bool isIcon = std::max(width, height) <= kLargestIcon;
    const auto painting = std::make_shared<PaintingAhead>(isIcon, std::move(paint));
    auto texture = MakeLater(width, height, [painting] { return painting->TakePixels(); });
    texture->m_ahead = painting;
    texture->PaintAhead();
    if (unneeded == Unneeded::Keep) return texture;
    const std::lock_guard hold(s_aheadLock);
    s_ahead.push_back(painting);
    return texture;
}

void Texture::PaintAhead() const
{
    if (!m_isToBePainted || !m_ahead || !m_ahead->Wants()) return;
    // Icons don't wait behind large pictures. Each has a single thread, as that keeps the memory that its largest drawing took.
    static Worker &icons = *new Worker("Icons"), &drawings = *new Worker("Drawings");
    (m_ahead->isIcon ? icons : drawings).Add(std::make_shared<PaintingWork>(m_ahead));
}

bool Texture::HasPixels() const
{
    PaintAhead();
    return !m_isToBePainted || !m_ahead || m_ahead->IsDone();
}

size_t Texture::CountPixelsInMemory() const
{
    if (!m_isToBePainted) return m_pixels.size();
    return m_ahead && m_ahead->IsDone() ? size_t(m_width) * size_t(m_height) : 0; // a thread keeps them until somebody needs them
}

void Texture::Paint() const
{
    static std::recursive_mutex lock; // one picture may be made of others
    const std::lock_guard hold(lock);
    if (!m_isToBePainted) return;
    m_pixels = std::exchange(m_paint, nullptr)();
    m_isToBePainted = false;
}

Ptr<Texture> Texture::MakeTarget(int width, int height)
{
    auto texture = New<Texture>(0, 0);
    texture->m_width = std::clamp(width, 1, kLargestSide);
    texture->m_height = std::clamp(height, 1, kLargestSide);
    texture->m_target = true;
    return texture;
}

Ptr<Texture> Texture::Missing()
{
    static const Ptr<Texture> missing = [] {
        auto texture = New<Texture>(16, 16);
        std::vector<uint32_t> pixels(256);
        for (size_t i = 0; i < 256; i++) pixels[i] = ((i / 8) ^ (i / 128)) & 1 ? 0xffff40c0 : 0xff302040;
        texture->SetPixels(std::move(pixels));
        texture->SetName("missing");
        return texture;
    }();
    return missing;
}

void Texture::SetPixels(std::vector<uint32_t> pixels)
{
    if (pixels.size() != size_t(m_width) * size_t(m_height)) throw std::length_error("The pixels don't fit the size of the texture");
    m_isToBePainted = false;
    m_pixels = std::move(pixels);
    m_variants.clear();
    if (m_card && m_card->own.pixels) m_card->own.pixels = m_pixels.data();
    if (m_version++ || m_card) s_changes++;
}

static void TakeColor(std::vector<uint32_t>& pixels, int quarters)
{
    for (uint32_t& pixel : pixels) {
        int rgb[3] = {int(pixel >> 16 & 255), int(pixel >> 8 & 255), int(pixel & 255)};
        int grey = (rgb[0] * 77 + rgb[1] * 150 + rgb[2] * 29) >> 8;
        pixel &= 0xff000000;
        for (int channel = 0; channel < 3; channel++) pixel |= uint32_t(grey + (rgb[channel] - grey) * quarters / 4) << (16 - channel * 8);
    }
}

// Of pixels that are equally opaque. No division is needed, and two channels go at once.
static inline uint32_t AverageOfAlike(uint32_t a, uint32_t b, uint32_t c, uint32_t d)
{
    constexpr uint32_t kTwo = 0xff00ff;
    const uint32_t upper = (a >> 8 & kTwo) + (b >> 8 & kTwo) + (c >> 8 & kTwo) + (d >> 8 & kTwo);
    const uint32_t lower = (a & kTwo) + (b & kTwo) + (c & kTwo) + (d & kTwo);
    return (upper >> 2 & kTwo) << 8 | (lower >> 2 & kTwo);
}

// Colours count by their opacity.
static uint32_t Average(const uint32_t (&pixels)[4])
{
    const auto [a, b, c, d] = pixels;
    if (((a ^ b) | (a ^ c) | (a ^ d)) >> 24 == 0) return AverageOfAlike(a, b, c, d); // as nearly everywhere
    uint32_t sums[4] = {}, alphas = 0;
    for (const uint32_t pixel : pixels) {
        const uint32_t weight = (pixel >> 24) + 1;
        alphas += weight;
        sums[0] += pixel >> 24;
        for (int channel = 1; channel < 4; channel++) sums[channel] += weight * (pixel >> (24 - channel * 8) & 255);
    }
    return (sums[0] + 2) / 4 << 24 | sums[1] / alphas << 16 | sums[2] / alphas << 8 | sums[3] / alphas;
}

static bool IsOneOpacity(const uint32_t* pixels, int count, uint32_t like)
{
    uint32_t changes = 0;
    for (int x = 0; x < count; x++) changes |= pixels[x] ^ like;
    return changes >> 24 == 0;
}

static std::vector<uint32_t> Halve(const std::vector<uint32_t>& pixels, int width, int height)
{
    const int newWidth = (width + 1) / 2, newHeight = (height + 1) / 2;
    std::vector<uint32_t> halved(size_t(newWidth) * size_t(newHeight));
    uint32_t* to = halved.data();
    for (int y = 0; y < newHeight; y++) {
        const uint32_t *upper = pixels.data() + ptrdiff_t(y) * 2 * width, *lower = y * 2 + 1 < height ? upper + width : upper;
        const int pairs = width / 2;
        // Nothing to decide for each pixel, so the compiler takes several at once.
        if (IsOneOpacity(upper, width, *upper) && IsOneOpacity(lower, width, *upper))
            for (int x = 0; x < pairs; x++) to[x] = AverageOfAlike(upper[x * 2], upper[x * 2 + 1], lower[x * 2], lower[x * 2 + 1]);
        else
            for (int x = 0; x < pairs; x++) to[x] = Average({upper[x * 2], upper[x * 2 + 1], lower[x * 2], lower[x * 2 + 1]});
        to += pairs;
        if (width % 2) *to++ = Average({upper[width - 1], upper[width - 1], lower[width - 1], lower[width - 1]});
    }
    return halved;
}

static int CountQuarters(float saturation) { return int(std::clamp(saturation, 0.0f, 1.0f) * 4 + 0.5f); }

Texture* Texture::FindVariant(float saturation, int halvings)
{
    const int quarters = CountQuarters(saturation);
    if (quarters == 4 && halvings == 0) return this;
    for (const auto& [known, variant] : m_variants)
        if (known == quarters + halvings * 8) return variant.get();
    return nullptr;
}

Texture& Texture::GetVariant(float saturation, int halvings)
{
    if (Texture* known = FindVariant(saturation, halvings)) return *known;
    if (GetPixels().empty()) return *this;
    const int quarters = CountQuarters(saturation);
    const auto variant = New<Texture>(0, 0); // whose memory is not filled in vain
    if (halvings > 0) {
        const Texture& larger = GetVariant(saturation, halvings - 1);
        variant->m_width = (larger.m_width + 1) / 2;
        variant->m_height = (larger.m_height + 1) / 2;
        variant->m_pixels = Halve(larger.GetPixels(), larger.m_width, larger.m_height);
    } else {
        variant->m_width = m_width;
        variant->m_height = m_height;
        variant->m_pixels = GetPixels();
        TakeColor(variant->m_pixels, quarters);
    }
    m_variants.push_back({quarters + halvings * 8, variant});
    return *variant;
}

Color Texture::GetPixel(int x, int y) const
{
    if (x < 0 || y < 0 || x >= m_width || y >= m_height || GetPixels().empty()) return {0, 0, 0, 0};
    uint32_t pixel = GetPixels()[size_t(y) * size_t(m_width) + size_t(x)];
    return Color::FromBytes(pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255, int(pixel >> 24));
}

std::string Texture::EncodePng() const
{
    if (GetPixels().empty()) return {};
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<uint32_t*>(m_pixels.data()), m_width, m_height, 32, m_width * 4, SDL_PIXELFORMAT_ARGB8888);
    std::string png(m_pixels.size() * 5 + 4096, '\0');
    SDL_RWops* memory = SDL_RWFromMem(png.data(), int(png.size()));
    bool written = IMG_SavePNG_RW(surface, memory, 0) == 0;
    png.resize(written ? size_t(SDL_RWtell(memory)) : 0);
    SDL_RWclose(memory);
    SDL_FreeSurface(surface);
    return png;
}
