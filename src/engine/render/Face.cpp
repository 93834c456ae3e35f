/*
 * Opens font files, measures their letters and cuts them into pixels for the atlas. FaceFor picks
 * the Face whose file has a character; that Face then answers for advance, kerning and glyph.
 * Lengths are read at kReadSize and multiplied by m_unit, so callers scale them from size 1.
 * Measurements are remembered for as long as the Face lives, glyphs only until the atlas changes
 * its generation. The const methods fill these memories without a lock, and each load overwrites
 * the one glyph slot of the FreeType face, so calls must not overlap.
 */
#include "engine/render/Face.h"

#include "engine/core/Log.h"
#include "engine/render/Atlas.h"

#include <fcntl.h>
#include <freetype/freetype.h>
#include <freetype/ftadvanc.h>
#include <freetype/ftbbox.h>
#include <freetype/ftglyph.h>
#include <freetype/ftoutln.h>
#include <freetype/ftstroke.h>
#include <map>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <unordered_map>

static constexpr int kReadSize = 256;   // letters are measured and read in this size, and brought to any other
static constexpr int kSmallSize = 48;   // up to here letters are placed between pixels, which keeps their rhythm even
static constexpr char32_t kAscii = 128; // characters whose lengths stand in plain tables
static constexpr float kUnknownAdvance = -1, kUnknownKerning = 99;

// The library counts in 1/64 of a pixel.
static constexpr int kUnit = 64;
// Rounds towards the larger number: 64 gives 1 and 65 gives 2. Together with RoundDown, where -1
// gives -1, it widens a box to whole pixels on both sides of zero.
static int RoundUp(FT_Pos length) { return int((length + kUnit - 1) >> 6); }
static int RoundDown(FT_Pos length) { return int(length >> 6); }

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
    // An empty file cannot be mapped, so it takes the same way out as a failed call. The mapping
    // stays valid after the descriptor is closed.
    void* const bytes =
        fstat(file, &about) == 0 && about.st_size > 0 ? mmap(nullptr, size_t(about.st_size), PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    close(file);
    return bytes == MAP_FAILED ? std::string_view() : std::string_view(static_cast<const char*>(bytes), size_t(about.st_size));
}

// Null if FreeType cannot start. The constructor checks this before it makes a face, so code that
// has an m_file can rely on the library.
static FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library opened = nullptr;
        return FT_Init_FreeType(&opened) ? nullptr : opened;
    }();
    return library;
}

Face::Face(std::string file) : m_memory(std::make_unique<Memory>())
{
    // This comes before the early return, because GetAdvance reads the table even when no file is
    // open.
    std::fill(m_memory->advances, m_memory->advances + kAscii, kUnknownAdvance);
    const std::string_view bytes = MapFile(file);
    const auto* const first = reinterpret_cast<const FT_Byte*>(bytes.data());
    // FreeType returns 0 for success. It reads from these bytes later on too and does not copy
    // them, which is why the mapping must outlive the face.
    if (!Library() || bytes.empty() || FT_New_Memory_Face(Library(), first, FT_Long(bytes.size()), 0, &m_file)) {
        m_file = nullptr;
        LogError("The font " + file + " cannot be opened.");
        return;
    }
    m_colored = !FT_IS_SCALABLE(m_file); // emoji are pictures of a fixed size
    if (m_colored) FT_Select_Size(m_file, 0);
    else FT_Set_Pixel_Sizes(m_file, 0, kReadSize);
    const FT_Size_Metrics& size = m_file->size->metrics;
    // Scalable files give their heights in font units, which y_scale turns into 1/64 of a pixel.
    // With 2048 units to the em, an ascender of 1900 becomes 237.5 pixels, rounded up to 238, and
    // so an ascent of 0.93 for size 1.
    const auto scaled = [&](FT_Short length) { return FT_MulFix(length, size.y_scale); };
    m_unit = 1.0f / float(m_colored ? std::max(RoundUp(size.height), 1) : kReadSize);
    m_ascent = float(RoundUp(m_colored ? size.ascender : scaled(m_file->ascender))) * m_unit;
    // The file counts depth below the base line as negative; here it is kept as a positive length.
    m_descent = float(-RoundUp(m_colored ? size.descender : scaled(m_file->descender))) * m_unit;
}

Face::~Face()
{
    if (m_file) FT_Done_Face(m_file);
}

bool Face::Has(char32_t character) const
{
    if (!m_file) return false;
    auto [known, isNew] = m_memory->has.try_emplace(character);
    // Index 0 is the glyph for missing characters.
    if (isNew) known->second = FT_Get_Char_Index(m_file, character) != 0;
    return known->second;
}

float Face::GetAdvance(char32_t character) const
{
    float& advance =
        character < kAscii ? m_memory->advances[character] : m_memory->otherAdvances.try_emplace(character, kUnknownAdvance).first->second;
    if (advance == kUnknownAdvance) {
        FT_Fixed pixels = 0; // in 1/65536, whose last bits are not exact: rounded up, they would count
        if (!m_file || FT_Get_Advance(m_file, FT_Get_Char_Index(m_file, character), FT_LOAD_NO_HINTING, &pixels))
            pixels = kReadSize / 2 * 65536;
        // The shift goes from 1/65536 to 1/64 and rounds to the nearest, so 140.001 pixels become
        // 140 and not 141 when RoundUp follows.
        advance = float(RoundUp((pixels + 512) >> 10)) * m_unit;
    }
    return advance;
}

float Face::GetKerning(char32_t left, char32_t right) const
{
    if (!m_file || left >= kAscii || right >= kAscii || m_colored) return 0;
    // The table of 128 × 128 pairs is made only when a face is first asked for kerning. Each pair
    // is looked up once; "AV" stands at 65 * 128 + 86 = 8406.
    if (!m_memory->kerning) {
        m_memory->kerning = std::make_unique<float[]>(kAscii * kAscii);
        std::fill_n(m_memory->kerning.get(), kAscii * kAscii, kUnknownKerning);
    }
    float& kerning = m_memory->kerning[left * kAscii + right];
    if (kerning == kUnknownKerning) {
        FT_Vector moved{};
        FT_Get_Kerning(m_file, FT_Get_Char_Index(m_file, left), FT_Get_Char_Index(m_file, right), FT_KERNING_DEFAULT, &moved);
        kerning = float(RoundDown(moved.x)) * m_unit;
    }
    return kerning;
}

// The reference holds only until a later call finds a new atlas generation and clears the glyphs,
// so copy what must last longer.
const Glyph& Face::GetGlyph(char32_t character, int size, int quarters, int outline, bool bold) const
{
    // Glyphs hold areas of the atlas, which mean nothing once its generation has changed.
    if (m_memory->generation != Atlas::Generation()) m_memory->glyphs.clear();
    m_memory->generation = Atlas::Generation();
    size = std::clamp(size, 1, kLargestSize);
    outline = std::clamp(outline, 0, 255);
    if (size > kSmallSize) quarters = 0;
    // Each value has its own bits: 24 for the character, 10 for the size, 2 for the quarters, 8
    // for the outline, then bold. The clamps above keep size and outline within theirs; `quarters`
    // must come in as 0 to 3, or it would run into the outline.
    uint64_t key = uint64_t(character) | uint64_t(size) << 24 | uint64_t(quarters) << 34 | uint64_t(outline) << 36 | uint64_t(bold) << 44;
    const auto known = m_memory->glyphs.find(key);
    if (known != m_memory->glyphs.end()) return known->second;
    static const Glyph nothing;
    // The empty glyph is not stored, so the letter is tried again at the next call. Letters
    // already cut are still returned when time is up.
    if (!Atlas::HasTime()) return nothing;
    return m_memory->glyphs[key] = Cut(character, size, quarters, outline, bold);
}

// Averages blocks of pixels, whose colours are multiplied by their alpha already.
static std::vector<uint32_t> Shrink(const FT_Bitmap& from, float scale, int width, int height)
{
    struct Block {
        uint32_t blue = 0, green = 0, red = 0, alpha = 0, count = 0;
    };
    std::vector<Block> blocks(size_t(width) * size_t(height));
    for (int y = 0; y < int(from.rows); y++) {
        const uint8_t* part = from.buffer + ptrdiff_t(y) * from.pitch;
        for (int x = 0; x < int(from.width); x++, part += 4) {
            // With a scale of at most 1, several source pixels fall into one block. At 0.25, a
            // picture 136 wide becomes 34 wide, and its last column, 135, lands in block 33.
            Block& block = blocks[size_t(float(y) * scale) * size_t(width) + size_t(float(x) * scale)];
            block.blue += part[0];
            block.green += part[1];
            block.red += part[2];
            block.alpha += part[3];
            block.count++;
        }
    }
    std::vector<uint32_t> pixels(blocks.size());
    std::ranges::transform(blocks, pixels.begin(), [](const Block& block) {
        // Dividing by the summed alpha takes the multiplication out again, so half-transparent
        // edges do not darken: a colour sum of 6400 with an alpha sum of 12800 gives 127. The 1
        // guards blocks that are wholly transparent.
        const auto color = [&](uint32_t sum) { return std::min(sum * 255 / std::max(block.alpha, 1u), 255u); };
        const uint32_t alpha = block.alpha / std::max(block.count, 1u);
        return alpha << 24 | color(block.red) << 16 | color(block.green) << 8 | color(block.blue);
    });
    return pixels;
}

Glyph Face::CutPicture(char32_t character, int size) const
{
    if (FT_Load_Char(m_file, character, FT_LOAD_COLOR) || m_file->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    const FT_GlyphSlot slot = m_file->glyph;
    // For pictures 128 high, size 32 gives a scale of 0.25 and the atlas gets the shrunken
    // picture. Size 200 gives 1.56: the atlas gets the picture as it is, and only `shown` grows.
    const float scale = float(size) * m_unit, kept = std::min(scale, 1.0f); // where it is shown larger, it is stretched
    const int width = int(std::ceil(float(slot->bitmap.width) * kept)), height = int(std::ceil(float(slot->bitmap.rows) * kept));
    const CardArea area = Atlas::Place(Shrink(slot->bitmap, kept, width, height).data(), width, height);
    const Vector2 shown = Vector2{float(width), float(height)} * (scale / kept);
    const float left = std::round(float(slot->bitmap_left) * scale), top = std::round(float(slot->bitmap_top) * scale);
    // FreeType gives the top edge above the base line, while a place starts at its bottom.
    return {area, {left, top - shown.y, shown.x, shown.y}, true};
}

// What lies around a letter, to be brought to this size with it.
static FT_Glyph Surround(FT_GlyphSlot letter, int size, int quarters)
{
    static const FT_Stroker stroker = [] {
        FT_Stroker made = nullptr;
        return FT_Stroker_New(Library(), &made) ? nullptr : made;
    }();
    FT_Glyph around = nullptr;
    if (!stroker || FT_Get_Glyph(letter, &around)) return nullptr;
    // The radius is enlarged because Cut shrinks the result afterwards. An outline of 8 quarters
    // at size 32 gives 1024 units, or 16 pixels at the reading size, which become the wanted 2.
    FT_Stroker_Set(stroker, FT_Fixed(quarters) * kUnit / 4 * kReadSize / size, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_Stroke(&around, stroker, true);
    return around;
}

static Glyph Fill(FT_Outline& outline)
{
    FT_BBox around{};
    FT_Outline_Get_BBox(&outline, &around);
    // The box grows outwards to whole pixels: edges at -70 and 600 units give left -2, right 10
    // and width 12.
    const int left = RoundDown(around.xMin), bottom = RoundDown(around.yMin);
    const int width = RoundUp(around.xMax) - left, height = RoundUp(around.yMax) - bottom;
    if (width <= 0 || height <= 0) return {}; // a space
    // Only whole pixels are taken off, so the fraction that `quarters` added survives in the
    // smoothing of the edges.
    FT_Outline_Translate(&outline, -left * kUnit, -bottom * kUnit);
    std::vector<uint8_t> alphas(size_t(width) * size_t(height));
    const FT_Bitmap bitmap{.rows = unsigned(height),
        .width = unsigned(width),
        .pitch = width,
        .buffer = alphas.data(),
        .num_grays = 256,
        .pixel_mode = FT_PIXEL_MODE_GRAY};
    FT_Outline_Get_Bitmap(Library(), &outline, &bitmap);
    std::vector<uint32_t> pixels(alphas.size());
    // The letter is white all over and its shape lies in the alpha alone.
    std::ranges::transform(alphas, pixels.begin(), [](uint8_t alpha) { return uint32_t(alpha) << 24 | 0xffffff; });
    return {Atlas::Place(pixels.data(), width, height), {float(left), float(bottom), float(width), float(height)}};
}

Glyph Face::Cut(char32_t character, int size, int quarters, int outline, bool bold) const
{
    if (!m_file) // no font at all: a box shows that something stands here
        return {Atlas::White(), {float(size) * 0.05f, 0, float(size) * 0.4f, float(size) * 0.7f}};
    if (m_colored) return CutPicture(character, size);
    // Hinting would fit the letter to the pixels of the reading size, not of the final one.
    // Without embedded bitmaps the slot holds an outline, which the steps below need.
    if (FT_Load_Char(m_file, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
    const FT_GlyphSlot letter = m_file->glyph;
    // Widens by a tenth of the size, sideways only. It must come before Surround, so that the
    // outline goes around the bold letter.
    if (bold) FT_Outline_EmboldenXY(&letter->outline, kReadSize * kUnit / 10, 0);
    const FT_Glyph around = outline > 0 ? Surround(letter, size, outline) : nullptr;
    FT_Outline& shape = around ? reinterpret_cast<FT_OutlineGlyph>(around)->outline : letter->outline;
    const FT_Fixed scale = 65536 / kReadSize * size;
    const FT_Matrix toSize{scale, 0, 0, scale};
    FT_Outline_Transform(&shape, &toSize);
    // The shift counts pixels of the final size, 16 units to a quarter, so it has to follow the
    // scaling.
    FT_Outline_Translate(&shape, quarters * kUnit / 4, 0);
    const Glyph glyph = Fill(shape);
    // The surrounding shape is a copy of our own to free; the letter's outline belongs to the
    // face.
    if (around) FT_Done_Glyph(around);
    return glyph;
}

static const Face& OpenFace(std::string_view file)
{
    // Entries of a map do not move, so the references handed out stay valid as more faces are
    // added. A file that failed to open keeps its entry too and is not tried again.
    static std::map<std::string, Face, std::less<>> faces;
    auto known = faces.find(file);
    if (known == faces.end()) known = faces.try_emplace(std::string(file), "/usr/share/fonts/truetype/" + std::string(file)).first;
    return known->second;
}

const Face& FaceFor(const FontLook& look, bool bold, bool italic, char32_t character)
{
    // Regular is 0, bold 1, italic 2 and both 3, the order of FontLook.
    const Face& own = OpenFace(look.files[int(bold) + int(italic) * 2]);
    if ((character < kAscii && own.IsOpen()) || own.Has(character)) return own;
    // Tried in this order, and each opened only when the ones before lack the character. The emoji
    // come last, so a character that a text font also has is drawn as a letter.
    for (std::string_view file :
        {"wqy/wqy-microhei.ttc", "noto/NotoSans-Regular.ttf", "noto/NotoSansSymbols2-Regular.ttf", "noto/NotoColorEmoji.ttf"}) {
        const Face& other = OpenFace(file);
        if (other.Has(character)) return other;
    }
    return own;
}
