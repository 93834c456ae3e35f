#include "engine/render/Raster.h"

#include "engine/render/Atlas.h"

#include <bit>
#include <cstring>

#define INLINE [[gnu::always_inline]] inline
#pragma clang diagnostic ignored "-Wpsabi" // on how wide vectors are passed to functions: all that take them are inlined

// ---- A few pixels at once

namespace {
using Bytes = uint8_t __attribute__((vector_size(16)));  // four pixels as they lie in memory: blue, green, red, alpha
using Parts = uint16_t __attribute__((vector_size(32))); // the same with room for products
using TwoBytes = uint8_t __attribute__((vector_size(8)));
using TwoParts = uint16_t __attribute__((vector_size(16)));
using OneBytes = uint8_t __attribute__((vector_size(4)));
using OneParts = uint16_t __attribute__((vector_size(8)));
using OneFixed = uint32_t __attribute__((vector_size(16)));
using OneWhole = int32_t __attribute__((vector_size(16)));

struct Four {
    uint64_t first = 0, last = 0; // two pixels each
};
enum class Laying { Normal, Premultiplied, Add, Opaque };

constexpr uint64_t kAlphas = 0xff000000ff000000;
constexpr uint32_t kAlpha = 0xff000000;
} // namespace

INLINE static Four Load(const uint32_t* from)
{
    Four pixels;
    std::memcpy(&pixels, from, sizeof pixels);
    return pixels;
}
INLINE static Four LoadRest(const uint32_t* from, int count) // fewer than four
{
    return {from[0] | (count > 1 ? uint64_t(from[1]) << 32 : 0), count > 2 ? from[2] : 0};
}
INLINE static void Store(uint32_t* to, const Four& pixels) { std::memcpy(to, &pixels, sizeof pixels); }
INLINE static void StoreRest(uint32_t* to, const Four& pixels, int count)
{
    to[0] = uint32_t(pixels.first);
    if (count > 1) to[1] = uint32_t(pixels.first >> 32);
    if (count > 2) to[2] = uint32_t(pixels.last);
}
INLINE static Parts Widen(const Four& pixels) { return __builtin_convertvector(std::bit_cast<Bytes>(pixels), Parts); }
INLINE static Four Narrow(const Parts& parts) { return std::bit_cast<Four>(__builtin_convertvector(parts, Bytes)); }
INLINE static Parts Repeat(uint32_t pixel)
{
    const uint64_t two = uint64_t(pixel) << 32 | pixel;
    return Widen({two, two});
}

// Divides products of two bytes by 255, rounded.
template <class T>
INLINE static T By255(T product)
{
    product += 128;
    return (product + (product >> 8)) >> 8;
}
INLINE static Parts AlphaOf(const Parts& p)
{
    return __builtin_shufflevector(p, p, 3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15);
}
INLINE static Parts AtMost255(const Parts& parts) { return parts > 255 ? Parts{} + 255 : parts; }

template <Laying laying>
INLINE static Parts Lay(const Parts& above, const Parts& below)
{
    const Parts alpha = AlphaOf(above);
    if constexpr (laying == Laying::Normal) return By255((above | Repeat(kAlpha)) * alpha + below * (255 - alpha));
    if constexpr (laying == Laying::Premultiplied) return AtMost255(above + By255(below * (255 - alpha)));
    if constexpr (laying == Laying::Add) return AtMost255(below + By255((above & Repeat(~kAlpha)) * alpha));
    return above;
}

// ---- A row of pixels onto others

namespace {
template <Laying laying, bool isTinted>
struct Layer {
    Parts tint;

    static bool IsSeen(const Four& above)
    {
        constexpr uint64_t kSeen = laying == Laying::Premultiplied ? ~uint64_t(0) : kAlphas;
        return laying == Laying::Opaque || ((above.first | above.last) & kSeen);
    }
    INLINE Four On(const Four& below, const Four& above) const
    {
        const bool isOpaque =
            laying == Laying::Opaque || (laying == Laying::Normal && (above.first & above.last & kAlphas) == kAlphas && tint[3] == 255);
        if constexpr (!isTinted) return isOpaque ? above : Narrow(Lay<laying>(Widen(above), Widen(below)));
        const Parts tinted = By255(Widen(above) * tint);
        return Narrow(isOpaque ? tinted : Lay<laying>(tinted, Widen(below)));
    }
};
} // namespace

template <Laying laying, bool isTinted>
static void LayRow(uint32_t* to, const uint32_t* from, int count, uint32_t tint)
{
    const Layer<laying, isTinted> layer{Repeat(tint)};
    for (; count >= 4; count -= 4, to += 4, from += 4)
        if (const Four above = Load(from); layer.IsSeen(above)) Store(to, layer.On(Load(to), above));
    if (count == 0) return;
    if (const Four above = LoadRest(from, count); layer.IsSeen(above)) StoreRest(to, layer.On(LoadRest(to, count), above), count);
}

template <Laying laying>
static void LayPlain(uint32_t* to, int count, uint32_t color)
{
    if (laying == Laying::Opaque || (color >> 24 == 255 && laying != Laying::Add)) {
        std::fill(to, to + count, color);
        return;
    }
    const Parts above = Repeat(color);
    for (; count >= 4; count -= 4, to += 4) Store(to, Narrow(Lay<laying>(above, Widen(Load(to)))));
    if (count > 0) StoreRest(to, Narrow(Lay<laying>(above, Widen(LoadRest(to, count)))), count);
}

namespace {
struct RowPainter {
    void (*lay)(uint32_t* to, const uint32_t* from, int count, uint32_t tint);
    void (*layTinted)(uint32_t* to, const uint32_t* from, int count, uint32_t tint);
    void (*layPlain)(uint32_t* to, int count, uint32_t color);
};
} // namespace

template <Laying laying>
static constexpr RowPainter kPainter{LayRow<laying, false>, LayRow<laying, true>, LayPlain<laying>};

static const RowPainter& PainterFor(const CardPage& page, Blend blend)
{
    if (blend == Blend::Opaque) return kPainter<Laying::Opaque>;
    if (blend == Blend::Add) return kPainter<Laying::Add>;
    return page.premultiplied ? kPainter<Laying::Premultiplied> : kPainter<Laying::Normal>;
}

// ---- Texels. Their places are counted in 1/65536; a whole number is the middle of one.

static constexpr int64_t kOne = 65536;
static constexpr int kLongestRow = 1024; // pixels; longer ones are filled in parts

static int64_t ToFixed(double value)
{
    constexpr double kMost = double(int64_t(1) << 40);
    value *= kOne;
    return value > -kMost ? value < kMost ? int64_t(value + (value < 0 ? -0.5 : 0.5)) : int64_t(kMost) : -int64_t(kMost);
}

// Between two rows, in 1/256 of the way.
static void MixRows(uint32_t* to, const uint32_t* upper, const uint32_t* lower, int count, int way)
{
    const auto mix = [&](const Four& a, const Four& b) __attribute__((always_inline)) {
        return Narrow((Widen(a) * uint16_t(256 - way) + Widen(b) * uint16_t(way) + 128) >> 8);
    };
    for (; count >= 4; count -= 4, to += 4, upper += 4, lower += 4) Store(to, mix(Load(upper), Load(lower)));
    if (count > 0) StoreRest(to, mix(LoadRest(upper, count), LoadRest(lower, count)), count);
}

INLINE static uint64_t LoadTwo(const uint32_t* from)
{
    uint64_t two;
    std::memcpy(&two, from, sizeof two);
    return two;
}

// Between neighbours in one row: `from` and `step` are places in it.
static void MixAlong(uint32_t* to, const uint32_t* row, uint32_t from, uint32_t step, int count)
{
    const auto low = [](uint32_t place) { return uint16_t(place); };
    const uint16_t a = low(from), b = low(from + step);
    TwoParts ways{a, a, a, a, b, b, b, b};
    const TwoParts next = TwoParts{} + low(step * 2);
    for (int i = 0; i < count; i += 2, from += step * 2, ways += next) {
        const uint64_t first = LoadTwo(row + (from >> 16)), second = i + 1 < count ? LoadTwo(row + ((from + step) >> 16)) : 0;
        const uint64_t left = uint32_t(first) | second << 32, right = first >> 32 | (second & ~uint64_t(0xffffffff));
        const TwoParts l = __builtin_convertvector(std::bit_cast<TwoBytes>(left), TwoParts),
                       r = __builtin_convertvector(std::bit_cast<TwoBytes>(right), TwoParts);
        const TwoParts mixed = ((l << 8) + (r - l) * (ways >> 8) + 128) >> 8; // right even where a step of it is below 0
        const uint64_t two = std::bit_cast<uint64_t>(__builtin_convertvector(mixed, TwoBytes));
        if (i + 1 < count) std::memcpy(to + i, &two, sizeof two);
        else to[i] = uint32_t(two);
    }
}

// `count` texels from column x on, at any height. Beyond the edge of the page its outermost repeat.
static const uint32_t* RowAt(const CardPage& page, int64_t height, int x, int count, uint32_t* buffer)
{
    const auto row = [&](int64_t y) { return page.pixels + std::clamp<int64_t>(y, 0, page.height - 1) * page.width; };
    const uint32_t *upper = row(height >> 16), *lower = row((height >> 16) + 1);
    const int way = int(height >> 8 & 255);
    uint32_t repeated[2][kLongestRow * 2 + 4];
    if (x >= 0 && x + count <= page.width) {
        upper += x;
        lower += x;
    } else {
        for (int i = 0; i < count; i++) {
            const int column = std::clamp(x + i, 0, page.width - 1);
            repeated[0][i] = upper[column];
            repeated[1][i] = lower[column];
        }
        if (way == 0) {
            std::copy(repeated[0], repeated[0] + count, buffer);
            return buffer;
        }
        upper = repeated[0];
        lower = repeated[1];
    }
    if (way == 0 || upper == lower) return upper;
    MixRows(buffer, upper, lower, count, way);
    return buffer;
}

namespace {
// What changes evenly across the picture, as seen from the middle of its first pixel.
struct Slope {
    int64_t start = 0, across = 0, down = 0;

    int64_t At(int x, int y) const { return start + x * across + y * down; }
};

// Which texels a picture may show: those of its neighbours on the page are none of them.
struct TexelRange {
    int64_t left = 0, right = 0, top = 0, bottom = 0;

    TexelRange() = default;
    TexelRange(std::initializer_list<Vector2> corners, const CardPage& page)
    {
        const auto [minU, maxU] = std::ranges::minmax(corners, {}, &Vector2::x);
        const auto [minV, maxV] = std::ranges::minmax(corners, {}, &Vector2::y);
        const auto place = [](float fraction, int size) {
            return std::clamp<int64_t>(ToFixed(double(fraction) * size - 0.5), 0, (size - 1) * kOne - 1);
        };
        left = place(minU.x, page.width);
        right = std::max(left, place(maxU.x, page.width));
        top = place(minV.y, page.height);
        bottom = std::max(top, place(maxV.y, page.height));
    }
    bool HasLine(int64_t u, int64_t v, int64_t lastU, int64_t lastV) const
    {
        return std::min(u, lastU) >= left && std::max(u, lastU) <= right && std::min(v, lastV) >= top && std::max(v, lastV) <= bottom;
    }
};
} // namespace

// Texels along any line.
static void MixAnywhere(
    uint32_t* to, const CardPage& page, int64_t u, int64_t v, int64_t uStep, int64_t vStep, int count, const TexelRange& range)
{
    // A texel and its right neighbour, each mixed with the one below.
    const auto mixDown = [&](int64_t x, int64_t y) __attribute__((always_inline)) {
        const uint32_t* upper = page.pixels + (y >> 16) * page.width + (x >> 16);
        const auto widen = [](uint64_t two) { return __builtin_convertvector(std::bit_cast<TwoBytes>(two), TwoParts); };
        const TwoParts a = widen(LoadTwo(upper)), b = widen(LoadTwo(upper + page.width));
        return ((a << 8) + (b - a) * uint16_t(y >> 8 & 255) + 128) >> 8;
    };
    int i = 0;
    if (range.HasLine(u, v, u + (count - 1) * uStep, v + (count - 1) * vStep)) {
        for (; i + 2 <= count; i += 2, u += 2 * uStep, v += 2 * vStep) {
            const TwoParts one = mixDown(u, v), other = mixDown(u + uStep, v + vStep);
            const TwoParts l = __builtin_shufflevector(one, other, 0, 1, 2, 3, 8, 9, 10, 11),
                           r = __builtin_shufflevector(one, other, 4, 5, 6, 7, 12, 13, 14, 15);
            const uint16_t first = u >> 8 & 255, second = (u + uStep) >> 8 & 255;
            const TwoParts way{first, first, first, first, second, second, second, second};
            const TwoBytes mixed = __builtin_convertvector(((l << 8) + (r - l) * way + 128) >> 8, TwoBytes);
            std::memcpy(to + i, &mixed, sizeof mixed);
        }
    }
    for (; i < count; i++, u += uStep, v += vStep) {
        const int64_t x = std::clamp(u, range.left, range.right);
        const TwoParts mixed = mixDown(x, std::clamp(v, range.top, range.bottom));
        const OneParts l = __builtin_shufflevector(mixed, mixed, 0, 1, 2, 3), r = __builtin_shufflevector(mixed, mixed, 4, 5, 6, 7);
        to[i] = std::bit_cast<uint32_t>(__builtin_convertvector(((l << 8) + (r - l) * uint16_t(x >> 8 & 255) + 128) >> 8, OneBytes));
    }
}

// ---- Quads

static uint32_t ToPixel(const PaintColor& color, bool isPremultiplied)
{
    const auto part = [&](uint8_t value) { return isPremultiplied ? (uint32_t(value) * color.a + 127) / 255 : value; };
    return uint32_t(color.a) << 24 | part(color.r) << 16 | part(color.g) << 8 | part(color.b);
}

INLINE static uint32_t Multiply(uint32_t pixel, const OneParts& tint)
{
    const OneParts parts = __builtin_convertvector(std::bit_cast<OneBytes>(pixel), OneParts);
    return std::bit_cast<uint32_t>(__builtin_convertvector(By255(parts * tint), OneBytes));
}

INLINE static uint32_t Multiply(uint32_t pixel, uint32_t tint)
{
    return Multiply(pixel, __builtin_convertvector(std::bit_cast<OneBytes>(tint), OneParts));
}

// The first pixel whose middle lies at `edge` or behind it.
static int FirstFrom(double edge)
{
    const double middle = edge - 0.5;
    const int whole = int(middle);
    return whole + (middle > whole);
}

static bool HasOneColor(const MeshVertex* quad)
{
    return quad[0].color == quad[1].color && quad[0].color == quad[2].color && quad[0].color == quad[3].color;
}

static bool IsPlain(const MeshVertex* quad) { return quad[0].uv == quad[1].uv && quad[0].uv == quad[2].uv && quad[0].uv == quad[3].uv; }

static uint32_t PlainTexel(const MeshVertex* quad, const CardPage& page)
{
    const auto place = [](float fraction, int size) { return std::clamp<int64_t>(ToFixed(double(fraction) * size) >> 16, 0, size - 1); };
    return page.pixels[place(quad->uv.y, page.height) * page.width + place(quad->uv.x, page.width)];
}

namespace {
// The same quad, whose picture is neither turned nor skewed on the screen.
struct Upright {
    const MeshVertex *upperLeft = nullptr, *lowerRight = nullptr;

    explicit Upright(const MeshVertex* quad)
    {
        // What was cut off at the edge of the picture ends nearly there, and may begin with any corner.
        const auto isNear = [](float a, float b, float hair) { return std::abs(a - b) < hair; };
        int first = 0;
        for (int i = 1; i < 4; i++)
            if (quad[i].position.x + quad[i].position.y < quad[first].position.x + quad[first].position.y) first = i;
        const MeshVertex &from = quad[first], &to = quad[(first + 2) % 4];
        const MeshVertex *right = &quad[(first + 1) % 4], *below = &quad[(first + 3) % 4];
        if (!isNear(right->position.y, from.position.y, kHair)) std::swap(right, below);
        const auto fits = [&](Vector2 MeshVertex::* place, float hair) {
            return isNear((right->*place).y, (from.*place).y, hair) && isNear((right->*place).x, (to.*place).x, hair) &&
                   isNear((below->*place).x, (from.*place).x, hair) && isNear((below->*place).y, (to.*place).y, hair);
        };
        if (!fits(&MeshVertex::position, kHair) || !fits(&MeshVertex::uv, 1e-5f)) return;
        upperLeft = &from;
        lowerRight = &to;
    }
    explicit operator bool() const { return upperLeft; }

private:
    static constexpr float kHair = 0.01f;
};

// The texels that one side of an upright picture shows.
struct Side {
    int64_t start, step;

    Side(float from, float to, float firstTexel, float lastTexel, int size, int begin)
    {
        const double texels = (double(lastTexel) - firstTexel) * size, eachPixel = texels / (double(to) - from);
        const double first = double(firstTexel) * size - 0.5 + (begin + 0.5 - from) * eachPixel;
        // Where texels fall on pixels, but for a hair, they are copied.
        constexpr double kHair = 1 / 32.0;
        const double whole = std::floor(first + 0.5);
        const bool isCopy = std::abs(texels - (double(to) - from)) < kHair && std::abs(first - whole) < kHair;
        start = ToFixed(isCopy ? whole : first);
        step = isCopy ? kOne : ToFixed(eachPixel);
    }
};
} // namespace

static void DrawUpright(const Raster::Target& target, const PixelRect& around, const PixelRect& clip, const Upright& quad,
    const CardPage& page, const RowPainter& painter, uint32_t tint)
{
    const MeshVertex &from = *quad.upperLeft, &to = *quad.lowerRight;
    // Counted from the quad's own edge, so that the clip changes nothing.
    const Side columns(from.position.x, to.position.x, from.uv.x, to.uv.x, page.width, around.left),
        rows(from.position.y, to.position.y, from.uv.y, to.uv.y, page.height, around.top);
    const auto lay = tint == ~0u ? painter.lay : painter.layTinted;
    const bool isCopy = columns.step == kOne && (columns.start & (kOne - 1)) == 0;
    const bool isFarSmaller = std::abs(columns.step) > 2 * kOne; // most of its texels are not needed
    if (isFarSmaller && (page.width < 2 || page.height < 2)) return;
    const TexelRange range = isFarSmaller ? TexelRange({from.uv, to.uv}, page) : TexelRange();
    const bool isFarLarger = std::abs(columns.step) < kOne / 4; // then a row is often of one colour: panels, skies
    uint32_t mixed[kLongestRow * 2 + 4], stretched[kLongestRow];
    for (int left = clip.left; left < clip.right; left += kLongestRow) {
        const int count = std::min(clip.right - left, kLongestRow);
        const int64_t u = columns.start + (left - around.left) * columns.step, last = u + (count - 1) * columns.step;
        const int64_t first = std::min(u, last) >> 16, texels = (std::max(u, last) >> 16) - first + 2;
        const uint32_t* row = nullptr;
        bool hasRowOneColor = false;
        for (int y = clip.top; y < clip.bottom; y++) {
            const int64_t v = rows.start + (y - around.top) * rows.step;
            if (isFarSmaller) {
                MixAnywhere(stretched, page, u, v, columns.step, 0, count, range);
                row = stretched;
            } else if (!row || rows.step != 0) {
                row = RowAt(page, v, int(first), isCopy ? count : int(texels), mixed);
                hasRowOneColor = isFarLarger && std::all_of(row, row + texels, [row](uint32_t texel) { return texel == *row; });
                if (!isCopy && !hasRowOneColor) {
                    MixAlong(stretched, row, uint32_t(u - first * kOne), uint32_t(columns.step), count);
                    row = stretched;
                }
            }
            uint32_t* const to = target.pixels + ptrdiff_t(y) * target.width + left;
            if (hasRowOneColor) painter.layPlain(to, count, Multiply(*row, tint));
            else lay(to, row, count, tint);
        }
    }
}

namespace {
// Half of a quad whose picture is turned, skewed, or of several colours.
class Triangle {
public:
    Triangle(const MeshVertex& a, const MeshVertex& b, const MeshVertex& c) : m_corners{&a, &b, &c} {}

    // None when it is too thin to be seen.
    bool IsSeen() const { return std::abs(Area()) > 1e-5; }

    template <class Value>
    Slope SlopeOf(Value value) const
    {
        const auto& [a, b, c] = m_corners;
        const double ab = value(*b) - value(*a), ac = value(*c) - value(*a), area = Area();
        const double across = (ab * Way(a, c).y - ac * Way(a, b).y) / area, down = (ac * Way(a, b).x - ab * Way(a, c).x) / area;
        return {ToFixed(value(*a) + (0.5 - a->position.x) * across + (0.5 - a->position.y) * down), ToFixed(across), ToFixed(down)};
    }

    // Both triangles at an edge reckon it in the same way, so that they share no pixel and leave none out.
    template <class Fill>
    void ForEachRow(const PixelRect& clip, Fill fill) const
    {
        std::array<const MeshVertex*, 3> corners = m_corners;
        const auto isAbove = [](const MeshVertex* one, const MeshVertex* other) {
            return std::pair(one->position.y, one->position.x) < std::pair(other->position.y, other->position.x);
        };
        if (isAbove(corners[1], corners[0])) std::swap(corners[0], corners[1]);
        if (isAbove(corners[2], corners[1])) std::swap(corners[1], corners[2]);
        if (isAbove(corners[1], corners[0])) std::swap(corners[0], corners[1]);
        const Edge whole(corners[0], corners[2]), upper(corners[0], corners[1]), lower(corners[1], corners[2]);
        const int middle = FirstFrom(corners[1]->position.y);
        const int end = std::min(clip.bottom, FirstFrom(corners[2]->position.y));
        for (int y = std::max(clip.top, FirstFrom(corners[0]->position.y)); y < end; y++) {
            const double one = whole.At(y), other = (y < middle ? upper : lower).At(y);
            const int left = std::max(clip.left, FirstFrom(std::min(one, other))),
                      right = std::min(clip.right, FirstFrom(std::max(one, other)));
            if (left < right) fill(left, right, y);
        }
    }

private:
    struct Edge {
        double x, y, slope;
        Edge(const MeshVertex* from, const MeshVertex* to)
            : x(from->position.x),
              y(from->position.y),
              slope(to->position.y > from->position.y ? (double(to->position.x) - x) / (double(to->position.y) - y) : 0)
        {
        }
        double At(int row) const { return x + (row + 0.5 - y) * slope; }
    };
    struct Distance {
        double x, y;
    };
    static Distance Way(const MeshVertex* from, const MeshVertex* to)
    {
        return {double(to->position.x) - from->position.x, double(to->position.y) - from->position.y};
    }
    double Area() const
    {
        const Distance one = Way(m_corners[0], m_corners[1]), other = Way(m_corners[0], m_corners[2]);
        return one.x * other.y - other.x * one.y;
    }

    std::array<const MeshVertex*, 3> m_corners;
};

// How a triangle's colours change.
struct Shades {
    Slope parts[4]; // as in memory

    explicit Shades(const Triangle& triangle, bool isPremultiplied)
    {
        constexpr uint8_t PaintColor::* kParts[] = {&PaintColor::b, &PaintColor::g, &PaintColor::r, &PaintColor::a};
        for (int i = 0; i < 4; i++)
            parts[i] = triangle.SlopeOf([part = kParts[i], isPremultiplied](const MeshVertex& corner) {
                const double value = corner.color.*part;
                return isPremultiplied && part != &PaintColor::a ? value * corner.color.a / 255 : value;
            });
    }
    bool AreAlongRows() const
    {
        return std::ranges::all_of(parts, [](const Slope& part) { return std::abs(part.across) < 8; });
    }
    // Whatever rounding has brought out of its range comes back by ToTint.
    OneFixed At(int x, int y) const
    {
        const auto part = [&](int i) { return uint32_t(parts[i].At(x, y)); };
        return {part(0), part(1), part(2), part(3)};
    }
    OneFixed Step() const
    {
        const auto part = [&](int i) { return uint32_t(parts[i].across); };
        return {part(0), part(1), part(2), part(3)};
    }
    INLINE static OneParts ToTint(const OneFixed& place)
    {
        OneWhole whole = OneWhole(place + 32768) >> 16;
        whole = whole < 0 ? OneWhole{} : whole;
        whole = whole > 255 ? OneWhole{} + 255 : whole;
        return __builtin_convertvector(whole, OneParts);
    }
};
} // namespace

// Gives each pixel its own tint.
static void Shade(uint32_t* pixels, int count, OneFixed tint, const OneFixed& step)
{
    for (int i = 0; i < count; i++, tint += step) pixels[i] = Multiply(pixels[i], Shades::ToTint(tint));
}

static void DrawTriangle(const Raster::Target& target, const PixelRect& clip, const Triangle& triangle, const MeshVertex* quad,
    const CardPage& page, const RowPainter& painter)
{
    if (!triangle.IsSeen()) return;
    const bool isPlain = IsPlain(quad) || page.width < 2 || page.height < 2, hasOneColor = HasOneColor(quad);
    const uint32_t texel = isPlain ? PlainTexel(quad, page) : 0, tint = ToPixel(quad->color, page.premultiplied);
    const uint32_t color = Multiply(texel, tint);
    const auto fillPlain = [&](int left, int right, int y) {
        painter.layPlain(target.pixels + ptrdiff_t(y) * target.width + left, right - left, color);
    };
    if (isPlain && hasOneColor) return triangle.ForEachRow(clip, fillPlain);

    const Shades shades(triangle, page.premultiplied);
    if (isPlain && shades.AreAlongRows())
        return triangle.ForEachRow(clip, [&](int left, int right, int y) {
            painter.layPlain(
                target.pixels + ptrdiff_t(y) * target.width + left, right - left, Multiply(texel, Shades::ToTint(shades.At(left, y))));
        });

    const Slope u = triangle.SlopeOf([&](const MeshVertex& corner) { return double(corner.uv.x) * page.width - 0.5; }),
                v = triangle.SlopeOf([&](const MeshVertex& corner) { return double(corner.uv.y) * page.height - 0.5; });
    const TexelRange range = isPlain ? TexelRange() : TexelRange({quad[0].uv, quad[1].uv, quad[2].uv, quad[3].uv}, page);
    const auto lay = hasOneColor && tint != ~0u ? painter.layTinted : painter.lay;
    triangle.ForEachRow(clip, [&](int left, int right, int y) {
        uint32_t row[kLongestRow];
        for (; left < right; left += kLongestRow) {
            const int count = std::min(right - left, kLongestRow);
            if (isPlain) std::fill(row, row + count, texel);
            else MixAnywhere(row, page, u.At(left, y), v.At(left, y), u.across, v.across, count, range);
            if (!hasOneColor) Shade(row, count, shades.At(left, y), shades.Step());
            lay(target.pixels + ptrdiff_t(y) * target.width + left, row, count, tint);
        }
    });
}

// ----

PixelRect Raster::Around(const MeshVertex* quad)
{
    Vector2 min = quad->position, max = min;
    for (int i = 0; i < 4; i++) {
        const Vector2 at = quad[i].position;
        constexpr float kFarthest = 1e6f;
        if (!(std::abs(at.x) < kFarthest && std::abs(at.y) < kFarthest)) return {};
        min = {std::min(min.x, at.x), std::min(min.y, at.y)};
        max = {std::max(max.x, at.x), std::max(max.y, at.y)};
    }
    return {FirstFrom(min.x), FirstFrom(min.y), FirstFrom(max.x), FirstFrom(max.y)};
}

bool Raster::IsOpaque(const MeshVertex* quad, const CardPage& page, Blend blend)
{
    if (!HasOneColor(quad) || !Upright(quad)) return false;
    return blend == Blend::Opaque ||
           (blend == Blend::Normal && quad->color.a == 255 && IsPlain(quad) && PlainTexel(quad, page) >> 24 == 255);
}

void Raster::Draw(const Target& target, const PixelRect& clip, const MeshVertex* quad, const CardPage& page, Blend blend)
{
    const PixelRect around = Around(quad), seen = around.Cut(clip);
    if (seen.IsEmpty() || !page.pixels) return;
    const RowPainter& painter = PainterFor(page, blend);
    if (const Upright upright(quad); upright && HasOneColor(quad)) {
        const uint32_t tint = ToPixel(quad->color, page.premultiplied);
        if (!IsPlain(quad)) return DrawUpright(target, around, seen, upright, page, painter, tint);
        const uint32_t color = Multiply(PlainTexel(quad, page), tint);
        for (int y = seen.top; y < seen.bottom; y++)
            painter.layPlain(target.pixels + ptrdiff_t(y) * target.width + seen.left, seen.right - seen.left, color);
        return;
    }
    DrawTriangle(target, seen, {quad[1], quad[0], quad[3]}, quad, page, painter);
    DrawTriangle(target, seen, {quad[1], quad[3], quad[2]}, quad, page, painter);
}
