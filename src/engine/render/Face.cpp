#include "engine/render/Face.h"

#include "engine/core/Log.h"
#include "engine/render/Atlas.h"

#include <fcntl.h>
#include <map>
#include <SDL.h>
#include <SDL_ttf.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <unordered_map>

static constexpr int kMeasuredSize = 256;
// Small letters are cut from larger ones, which places them between pixels; their rhythm stays even.
static constexpr int kSmallSize = 48, kFiner = 4;
static constexpr char32_t kAscii = 128; // characters whose lengths stand in plain tables
static constexpr float kUnknownAdvance = -1, kUnknownKerning = 99;

struct Face::Memory {
    std::unordered_map<uint64_t, Glyph> glyphs;
    uint32_t generation = 0;
    float advances[kAscii];
    std::unordered_map<char32_t, float> otherAdvances;
    std::unique_ptr<float[]> kerning; // of pairs of ASCII characters
    std::unordered_map<char32_t, bool> has;
};

// Each letter is read from many places of its file, which as a stream would take a third of the time. It stays, as all faces do.
static std::string_view MapFile(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    struct stat about{};
    void* const bytes =
        fstat(file, &about) == 0 && about.st_size > 0 ? mmap(nullptr, size_t(about.st_size), PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    close(file);
    return bytes == MAP_FAILED ? std::string_view() : std::string_view(static_cast<const char*>(bytes), size_t(about.st_size));
}

Face::Face(std::string file) : m_memory(std::make_unique<Memory>())
{
    std::fill(m_memory->advances, m_memory->advances + kAscii, kUnknownAdvance);
    static const bool ready = TTF_Init() == 0;
    const std::string_view bytes = MapFile(file);
    const auto openFont = [bytes] { return TTF_OpenFontRW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, kMeasuredSize); };
    if (ready && !bytes.empty()) m_measured = openFont();
    if (!m_measured) {
        LogError("The font " + file + " cannot be opened.");
        return;
    }
    m_cut = openFont();
    TTF_SetFontHinting(m_measured, TTF_HINTING_NONE);
    TTF_SetFontHinting(m_cut, TTF_HINTING_NONE);

    // Emoji are pictures of a fixed size, whatever size the font is opened in.
    int height = TTF_FontHeight(m_measured);
    m_colored = file.find("Emoji") != std::string::npos;
    m_unit = 1.0f / float(m_colored ? std::max(height, 1) : kMeasuredSize);
    m_ascent = float(TTF_FontAscent(m_measured)) * m_unit;
    m_descent = float(-TTF_FontDescent(m_measured)) * m_unit;
}

Face::~Face()
{
    if (m_measured) TTF_CloseFont(m_measured);
    if (m_cut) TTF_CloseFont(m_cut);
}

bool Face::Has(char32_t character) const
{
    if (!m_measured) return false;
    auto [known, isNew] = m_memory->has.try_emplace(character);
    if (isNew) known->second = TTF_GlyphIsProvided32(m_measured, character) != 0;
    return known->second;
}

float Face::GetAdvance(char32_t character) const
{
    float& advance =
        character < kAscii ? m_memory->advances[character] : m_memory->otherAdvances.try_emplace(character, kUnknownAdvance).first->second;
    if (advance == kUnknownAdvance) {
        int pixels = 0;
        if (!m_measured || TTF_GlyphMetrics32(m_measured, character, nullptr, nullptr, nullptr, nullptr, &pixels))
            pixels = kMeasuredSize / 2;
        advance = float(pixels) * m_unit;
    }
    return advance;
}

float Face::GetKerning(char32_t left, char32_t right) const
{
    if (!m_measured || left >= kAscii || right >= kAscii || m_colored) return 0;
    if (!m_memory->kerning) {
        m_memory->kerning = std::make_unique<float[]>(kAscii * kAscii);
        std::fill_n(m_memory->kerning.get(), kAscii * kAscii, kUnknownKerning);
    }
    float& kerning = m_memory->kerning[left * kAscii + right];
    if (kerning == kUnknownKerning) kerning = float(TTF_GetFontKerningSizeGlyphs32(m_measured, left, right)) * m_unit;
    return kerning;
}

const Glyph& Face::GetGlyph(char32_t character, int size, int quarters, int outline, bool bold) const
{
    if (m_memory->generation != Atlas::Generation()) m_memory->glyphs.clear();
    m_memory->generation = Atlas::Generation();
    size = std::clamp(size, 1, kLargestSize);
    outline = std::clamp(outline, 0, 255);
    if (size > kSmallSize) quarters = 0;
    uint64_t key = uint64_t(character) | uint64_t(size) << 24 | uint64_t(quarters) << 34 | uint64_t(outline) << 36 | uint64_t(bold) << 44;
    const auto known = m_memory->glyphs.find(key);
    if (known != m_memory->glyphs.end()) return known->second;
    static const Glyph nothing;
    if (!Atlas::HasTime()) return nothing;
    return m_memory->glyphs[key] = Cut(character, size, quarters, outline, bold);
}

// Averages blocks of pixels; the first column and row may be partly filled.
static std::vector<uint32_t> Shrink(const SDL_Surface& from, float scale, int offsetX, int offsetY, int width, int height)
{
    std::vector<float> sums(size_t(width) * size_t(height) * 4);
    for (int y = 0; y < from.h; y++) {
        const auto* row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(from.pixels) + ptrdiff_t(y) * from.pitch);
        int toY = int(float(y + offsetY) * scale);
        for (int x = 0; x < from.w; x++) {
            uint32_t alpha = row[x] >> 24;
            if (!alpha) continue;
            int toX = int(float(x + offsetX) * scale);
            if (toX >= width || toY >= height) continue;
            float* sum = &sums[(size_t(toY) * size_t(width) + size_t(toX)) * 4];
            sum[0] += float(alpha);
            for (int i = 1; i < 4; i++) sum[i] += float(alpha * (row[x] >> (24 - i * 8) & 255));
        }
    }
    std::vector<uint32_t> pixels(size_t(width) * size_t(height), 0xffffff);
    for (size_t i = 0; i < pixels.size(); i++) {
        const float* sum = &sums[i * 4];
        if (sum[0] <= 0) continue;
        auto channel = [&](int n) { return uint32_t(sum[n] / sum[0] + 0.5f); };
        pixels[i] = std::min(uint32_t(sum[0] * scale * scale + 0.5f), 255u) << 24 | channel(1) << 16 | channel(2) << 8 | channel(3);
    }
    return pixels;
}

// The smallest rectangle that holds all pixels that are not clear; empty when there are none.
static SDL_Rect FindInk(const std::vector<uint32_t>& pixels, int width, int height)
{
    int left = width, top = height, right = 0, bottom = 0;
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            if (!(pixels[size_t(y) * size_t(width) + size_t(x)] >> 24)) continue;
            left = std::min(left, x);
            top = std::min(top, y);
            right = std::max(right, x + 1);
            bottom = y + 1;
        }
    }
    return {left, top, right - left, bottom - top};
}

static std::vector<uint32_t> Crop(const std::vector<uint32_t>& pixels, int width, const SDL_Rect& part)
{
    std::vector<uint32_t> cropped;
    for (int y = part.y; y < part.y + part.h; y++) {
        const uint32_t* start = &pixels[size_t(y) * size_t(width) + size_t(part.x)];
        cropped.insert(cropped.end(), start, start + part.w);
    }
    return cropped;
}

Glyph Face::Cut(char32_t character, int size, int quarters, int outline, bool bold) const
{
    Glyph glyph;
    if (!m_cut) { // no font at all: a box shows that something stands here
        glyph.area = Atlas::White();
        glyph.place = {float(size) * 0.05f, 0, float(size) * 0.4f, float(size) * 0.7f};
        return glyph;
    }
    int finer = size <= kSmallSize ? kFiner : 1;
    if (!m_colored && m_cutSize != size * finer) TTF_SetFontSize(m_cut, m_cutSize = size * finer);
    int grown = m_colored ? 0 : (outline * finer + 2) / 4;
    TTF_SetFontOutline(m_cut, grown);
    TTF_SetFontStyle(m_cut, bold ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL);

    int left = 0, highest = 0;
    TTF_GlyphMetrics32(m_cut, character, &left, nullptr, nullptr, &highest, nullptr);
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(m_cut, character, {255, 255, 255, 255});
    if (!surface) return glyph; // a space
    left = std::min(left, 0) - grown;
    // Of the surface, above the base line. Accents on capitals rise above the ascent; both measures have the outline twice.
    int top = std::max(TTF_FontAscent(m_cut), highest) - grown;

    // The surface's corner lies between two pixels of the letter: fill up to the next whole one.
    float scale = m_colored ? float(size) * m_unit : 1.0f / float(finer);
    float pixelLeft = float(left) * scale + float(quarters) / 4, pixelTop = float(top) * scale;
    int placeLeft = int(std::floor(pixelLeft)), placeTop = int(std::ceil(pixelTop));
    int offsetX = int((pixelLeft - float(placeLeft)) / scale + 0.5f), offsetY = int((float(placeTop) - pixelTop) / scale + 0.5f);
    int width = int(std::ceil(float(surface->w + offsetX) * scale)), height = int(std::ceil(float(surface->h + offsetY) * scale));
    std::vector<uint32_t> pixels = Shrink(*surface, scale, offsetX, offsetY, width, height);
    SDL_FreeSurface(surface);

    // Only what is inked goes on the page.
    const SDL_Rect ink = FindInk(pixels, width, height);
    if (SDL_RectEmpty(&ink)) return glyph;
    glyph.area = Atlas::Place(Crop(pixels, width, ink).data(), ink.w, ink.h);
    glyph.place = {float(placeLeft + ink.x), float(placeTop - ink.y - ink.h), float(ink.w), float(ink.h)};
    glyph.colored = m_colored;
    return glyph;
}

static const Face& OpenFace(std::string_view file)
{
    static std::map<std::string, Face, std::less<>> faces;
    auto known = faces.find(file);
    if (known == faces.end()) known = faces.try_emplace(std::string(file), "/usr/share/fonts/truetype/" + std::string(file)).first;
    return known->second;
}

const Face& FaceFor(const FontLook& look, bool bold, bool italic, char32_t character)
{
    const Face& own = OpenFace(look.files[int(bold) + int(italic) * 2]);
    if ((character < kAscii && own.IsOpen()) || own.Has(character)) return own;
    for (std::string_view file :
        {"wqy/wqy-microhei.ttc", "noto/NotoSans-Regular.ttf", "noto/NotoSansSymbols2-Regular.ttf", "noto/NotoColorEmoji.ttf"}) {
        const Face& other = OpenFace(file);
        if (other.Has(character)) return other;
    }
    return own;
}
