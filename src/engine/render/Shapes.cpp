#include "engine/assets/Content.h"
#include "engine/core/Map.h"
#include "engine/render/Sprite.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <mutex>

// Texture pixels for each canvas unit: between an ordinary and a high-density screen.
static constexpr float kDensity = 1.5f;
static constexpr int kMostDetail = 6;
static constexpr size_t kMostKept = 4'000'000; // pixels of all shapes together, before those are dropped that nobody shows

namespace {

// How much of a pixel lies inside an outline, when its centre lies so many units inside.
float Cover(float depth, float density) { return std::clamp(depth * density + 0.5f, 0.0f, 1.0f); }

// Lengths in units. A pixel's colour depends on how far inside the shape it lies, `depth`, and how far down, `fall` (0 to 1).
struct Pixel {
    float depth, fall, density;
    float Inside(float margin = 0) const { return Cover(depth - margin, density); }
    float OnRim(float width) const { return Inside() * (1 - Inside(width)); }
};
struct Look {
    float light, alpha;
};
struct Shape {
    std::string_view name;
    float side, radius, border; // of the stretched middle; 0 for shapes that are not stretched
    Look (*look)(Pixel pixel);
    int mostDetail = kMostDetail; // soft ones gain nothing by more
};

float Smooth(float t)
{
    t = std::clamp(t, 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}

} // namespace

static constexpr Shape kShapes[] = {
    {"Rounded", 32, 10, 12, [](Pixel p) { return Look{1, p.Inside()}; }},
    {"RoundedSmall", 20, 5, 7, [](Pixel p) { return Look{1, p.Inside()}; }},
    {"Pill", 48, 24, 23.5f, [](Pixel p) { return Look{1, p.Inside()}; }},
    {"Frame", 32, 10, 12, [](Pixel p) { return Look{1, p.OnRim(2.2f)}; }},
    {"Panel", 64, 14, 20, [](Pixel p) { return Look{p.depth < 1.6f ? 1.0f : 0.9f - 0.12f * p.fall, p.Inside()}; }},
    {"Button", 48, 12, 18,
        [](Pixel p) {
            const bool isLip = p.fall > 0.9f;
            return Look{isLip ? 0.62f : p.depth < 1.4f ? 1.0f : 0.97f - 0.14f * p.fall, p.Inside()};
        }},
    {"ButtonPressed", 48, 12, 18, [](Pixel p) { return Look{p.fall < 0.07f ? 0.6f : 0.78f + 0.06f * p.fall, p.Inside()}; }},
    {"Shadow", 72, 34, 35, [](Pixel p) { return Look{1, Smooth(p.depth / 26) * 0.75f}; }},
    {"Circle", 64, 32, 0, [](Pixel p) { return Look{1, p.Inside()}; }},
    {"Ring", 64, 32, 0, [](Pixel p) { return Look{1, p.OnRim(5)}; }},
    {"Ball", 64, 32, 0, [](Pixel p) { return Look{std::lerp(0.75f, 1.0f - 0.35f * p.fall, p.Inside(2)), p.Inside()}; }},
    {"Glow", 64, 32, 0, [](Pixel p) { return Look{1, Smooth(p.depth / 32) * Smooth(p.depth / 32)}; }, 2},
    {"FadeDown", 32, 0, 0, [](Pixel p) { return Look{1, 1 - p.fall}; }}, // solid above
    {"FadeUp", 32, 0, 0, [](Pixel p) { return Look{1, p.fall}; }},
    {"Beam", 96, 0, 0, [](Pixel p) { return Look{1, Smooth(p.depth / (14 + 20 * p.fall)) * (1 - p.fall)}; }, 2}, // of a spotlight
    {"Gradient", 32, 0, 0, [](Pixel p) { return Look{1 - 0.55f * p.fall, 1}; }},
};

// Icons on a field of 48 x 48, y down: S width points (a line), P points (an area), C x y radius (a disc); a small letter cuts out.
static constexpr struct {
    std::string_view name, drawing;
    int leastDetail = 1; // those that are always shown large have more pixels
} kIcons[] = {
    {"Check", "S6 10 25 20 35 38 14"},
    {"Cross", "S6 12 12 36 36 S6 36 12 12 36"},
    {"Plus", "S6 24 9 24 39 S6 9 24 39 24"},
    {"Minus", "S6 9 24 39 24"},
    {"Left", "S6 30 10 16 24 30 38"},
    {"Right", "S6 18 10 32 24 18 38"},
    {"Up", "S6 10 30 24 16 38 30"},
    {"Down", "S6 10 18 24 32 38 18"},
    {"Menu", "S5 9 13 39 13 S5 9 24 39 24 S5 9 35 39 35"},
    {"Search", "C20 20 14 c20 20 9 S6 30 30 40 40"},
    {"Star", "P24 4 30 17 44 19 34 29 36 43 24 36 12 43 14 29 4 19 18 17"},
    {"StarRays", "P24 4 30 17 44 19 34 29 36 43 24 36 12 43 14 29 4 19 18 17 c24 25 9.5"}, // round a number
    {"Heart", "C15 17 10 C33 17 10 P7.5 23.6 24 42 40.5 23.6 33 14 24 17 15 14"},
    {"Lock", "C24 18 11 c24 18 6 P10 21 38 21 38 42 10 42 c24 30 3 s3 24 30 24 35"},
    {"Person", "C24 14 9 P8 42 10 31 17 26 31 26 38 31 40 42"},
    {"People", "C16 17 7 P4 40 6 30 11 26 21 26 26 30 28 40 C33 15 7 P30 40 28 28 24 25 38 24 44 29 45 40"},
    {"Coin", "C24 24 20 c24 24 16 C24 24 13 s4 24 17 24 31"},
    {"Gem", "P14 8 34 8 44 19 24 42 4 19 s2 5 19 43 19 s2 16 20 24 39 32 20"},
    {"Bolt", "P28 3 10 27 22 27 18 45 38 19 26 19"},
    {"Bell", "C24 20 12 P12 20 36 20 41 35 7 35 C24 38 5"},
    {"Mail", "P5 11 43 11 43 37 5 37 s3 6 13 24 27 42 13"},
    {"Speech", "P7 9 41 9 44 12 44 32 41 35 26 35 14 44 15 35 7 35 4 32 4 12 c15 22 3 c24 22 3 c33 22 3"},
    {"Home", "P24 6 45 25 38 25 38 42 10 42 10 25 3 25 p20 42 20 30 28 30 28 42"},
    {"Clock", "C24 24 20 c24 24 15 S4 24 13 24 25 32 29"},
    {"Info", "C24 24 20 s5 24 22 24 34 c24 14 3"},
    {"Trophy",
        "P13 6 35 6 34 20 28 28 26 35 22 35 20 28 14 20 S4 14 10 6 10 9 20 16 22 S4 34 10 42 10 39 20 32 22 P14 37 34 37 34 42 14 42"},
    {"Flag", "S4 12 6 12 44 P14 8 41 8 34 17 41 26 14 26"},
    {"Swap", "S5 9 16 32 16 P31 7 42 16 31 25 S5 39 33 16 33 P17 24 6 33 17 42"},
    {"Shield", "P24 4 41 10 40 26 34 36 24 44 14 36 8 26 7 10"},
    {"Gear", "C24 24 14 S8 24 5 24 43 S8 5 24 43 24 S8 11 11 37 37 S8 37 11 11 37 c24 24 7"},
    {"Play", "P14 7 40 24 14 41"},
    {"Pause", "S8 16 10 16 38 S8 32 10 32 38"},
    {"Gift", "C16 10 7 c16 10 3 C32 10 7 c32 10 3 P5 15 43 15 43 24 5 24 P8 27 40 27 40 44 8 44 s4 24 15 24 44"},
    {"Fist", "P10 16 38 16 40 30 34 40 16 40 10 32 C14 15 5 C22 13 5 C30 13 5 C37 16 5 s2 18 17 18 25 s2 26 16 26 25 s2 33 17 33 25"},
    {"Ticket", "P5 14 43 14 43 34 5 34 c4 24 4 c44 24 4 s2 32 16 32 19 s2 32 23 32 25 s2 32 29 32 32 s2 14 21 26 21 s2 14 27 22 27"},
    {"Whistle", "C8 17 4.5 c8 17 2.2 C19 27 12 P19 16 43 16 43 22 28 24 c19 27 4.5 s3 28 14 28 18"},
    {"Dumbbell", "S4 8 24 40 24 S6 15 14 15 34 S6 33 14 33 34 S5 8 19 8 29 S5 40 19 40 29"},
    {"Bandage", "S17 14 34 34 14 s1.5 12 22 26 36 s1.5 22 12 36 26 c24 21 1.2 c24 27 1.2 c21 24 1.2 c27 24 1.2"},
    {"Spring", "S3.5 14 7 34 7 14 14 34 21 14 27 34 34 14 41 34 41"},
    {"Rope", "C23 22 16 c23 22 12.5 C23 22 10 c23 22 6.5 S3.5 23 36.2 33 37 40 41"},
    {"Curtain", "S4 8 8 40 8 P10 14 22 14 19 24 13 31 16 40 10 40 P38 14 26 14 29 24 35 31 32 40 38 40"},
    {"Key", "C14 24 10 c14 24 4.5 S5 22 24 43 24 S4.5 34 24 34 33 S4.5 41 24 41 31"},
    {"Locker", "P11 4 37 4 37 42 11 42 S4 14 42 14 45 S4 34 42 34 45 s2.5 17 11 31 11 s2.5 17 17 31 17 s2.5 17 23 31 23 s3.5 31 30 31 35"},
    // Numbers on badges
    {"Number1", "S4 20 17 25 13 25 33"},
    {"Number2", "S4 18 17 22 13 27 13 31 17 31 20 18 33 32 33"},
    {"Number3", "S4 18 13 31 13 24 20 30 24 30 30 26 33 21 33 17 31"},
    {"Number4", "S4 28 33 28 13 17 27 33 27"},
    {"Number5", "S4 30 13 19 13 18 21 25 20 30 23 30 30 26 33 21 33 17 31"},
    {"Number6", "S4 29 13 22 17 18 25 18 30 22 33 27 33 31 30 31 25 27 22 22 22 18 26"},
    {"Number7", "S4 17 13 31 13 22 33"},
    {"Number8", "S4 24 22 19 19 19 16 22 13 27 13 30 16 30 19 24 22 18 26 18 30 22 33 27 33 31 30 31 26 24 22"},
    {"Number9", "S4 30 20 27 24 22 24 18 20 18 17 22 13 27 13 30 17 30 23 26 30 20 33"},
    {"Number10", "S3.5 13 17 17 13 17 33 S3.5 28 13 24 17 24 29 28 33 31 33 35 29 35 17 31 13 28 13"},
    {"Sack", "C24 30 14 C16 36 9 C32 36 9 P16 37 32 37 32 44 16 44 P20 15 28 15 36 24 12 24 P21 14 15 5 20 7 24 4 28 7 33 5 27 14", 4},
};

static uint32_t White(float light, float alpha)
{
    auto byte = [](float value) { return uint32_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return byte(alpha) << 24 | byte(light) * 0x10101;
}

// A thread draws them: the frame that first names a shape does not wait for it.
static Ptr<Sprite> Square(int side, float density, float border, std::function<std::vector<uint32_t>()> paint)
{
    return New<Sprite>(Texture::MakeAhead(side, side, std::move(paint), Texture::Unneeded::Keep), Rect{0, 0, float(side), float(side)},
        Vector2{0.5f, 0.5f}, 100 * density, SpriteBorder{border, border, border, border});
}

static Ptr<Sprite> Draw(const Shape& shape, int detail)
{
    const float density = kDensity * float(detail);
    const int side = int(shape.side * density);
    return Square(side, density, shape.border * density, [&shape, density, side] {
        std::vector<uint32_t> pixels(size_t(side) * size_t(side));
        float half = shape.side / 2;
        for (int y = 0; y < side; y++) {
            for (int x = 0; x < side; x++) {
                float px = (float(x) + 0.5f) / density, py = (float(y) + 0.5f) / density;
                float dx = std::abs(px - half) - half + shape.radius, dy = std::abs(py - half) - half + shape.radius;
                float outside = Vector2{std::max(dx, 0.0f), std::max(dy, 0.0f)}.Length();
                float depth = shape.radius - outside - std::min(std::max(dx, dy), 0.0f);
                Look look = shape.look({depth, py / shape.side, density});
                pixels[size_t(y) * size_t(side) + size_t(x)] = White(look.light, look.alpha);
            }
        }
        return pixels;
    });
}

static float DistanceToLine(Vector2 p, Vector2 a, Vector2 b)
{
    Vector2 along = b - a, from = p - a;
    float t = std::clamp((from.x * along.x + from.y * along.y) / std::max(along.x * along.x + along.y * along.y, 1e-6f), 0.0f, 1.0f);
    return (from - along * t).Length();
}

// Below 0 inside.
static float DistanceToArea(Vector2 p, const std::vector<Vector2>& points)
{
    float distance = 1e9f;
    bool inside = false;
    for (size_t i = 0, j = points.size() - 1; i < points.size(); j = i++) {
        Vector2 a = points[i], b = points[j];
        distance = std::min(distance, DistanceToLine(p, a, b));
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
    }
    return inside ? -distance : distance;
}

namespace {

// One line, area or disc of an icon.
struct Stroke {
    char kind = 0; // 'S', 'P' or 'C'
    bool cutsOut = false;
    std::vector<Vector2> points;
    float reach = 0; // how far it spreads around its points

    // Below 0 inside.
    float DistanceTo(Vector2 p) const
    {
        if (kind == 'C') return Distance(p, points[0]) - reach;
        if (kind == 'P') return DistanceToArea(p, points) - reach;
        float distance = 1e9f;
        for (size_t i = 1; i < points.size(); i++) distance = std::min(distance, DistanceToLine(p, points[i - 1], points[i]));
        return distance - reach;
    }

    // Outside this rectangle it changes no pixel, not even with its soft edge.
    Rect GetBounds() const
    {
        Rect around{points[0].x, points[0].y, 0, 0};
        for (Vector2 point : points) around = Union(around, {point.x, point.y, 0, 0});
        const float margin = reach + 1;
        return {around.x - margin, around.y - margin, around.width + 2 * margin, around.height + 2 * margin};
    }
};

} // namespace

static std::vector<Stroke> ReadStrokes(std::string_view drawing)
{
    constexpr float kRoundingOfAreas = 1;
    std::vector<Stroke> strokes;
    const std::string text(drawing);
    for (const char* at = text.c_str(); *at;) {
        const char letter = *at++;
        std::vector<float> numbers;
        while (true) {
            char* end;
            const float number = std::strtof(at, &end);
            if (end == at) break;
            numbers.push_back(number);
            at = end;
        }
        while (*at == ' ') at++;

        Stroke stroke{.kind = char(std::toupper(letter)), .cutsOut = std::islower(letter) != 0};
        for (size_t i = stroke.kind == 'S' ? 1 : 0; i + 1 < numbers.size(); i += 2) stroke.points.push_back({numbers[i], numbers[i + 1]});
        stroke.reach = stroke.kind == 'S' ? numbers[0] / 2 : stroke.kind == 'C' ? numbers[2] : kRoundingOfAreas;
        strokes.push_back(std::move(stroke));
    }
    return strokes;
}

static std::vector<uint32_t> PaintIcon(std::string_view drawing, float density, int side)
{
    const auto pixelAt = [&](float units) { return std::clamp(int(units * density), 0, side - 1); };
    std::vector<float> alphas(size_t(side * side));
    for (const Stroke& stroke : ReadStrokes(drawing)) {
        const Rect bounds = stroke.GetBounds();
        for (int y = pixelAt(bounds.y), lastY = pixelAt(bounds.Top()); y <= lastY; y++) {
            for (int x = pixelAt(bounds.x), lastX = pixelAt(bounds.Right()); x <= lastX; x++) {
                const float inside = Cover(-stroke.DistanceTo(Vector2{float(x) + 0.5f, float(y) + 0.5f} / density), density);
                float& alpha = alphas[size_t(y) * size_t(side) + size_t(x)];
                alpha = stroke.cutsOut ? std::min(alpha, 1 - inside) : std::max(alpha, inside);
            }
        }
    }
    std::vector<uint32_t> pixels(alphas.size()); // kept for good, so none to spare
    std::ranges::transform(alphas, pixels.begin(), [](float alpha) { return White(1, alpha); });
    return pixels;
}

static Ptr<Sprite> DrawIcon(std::string_view drawing, int detail)
{
    constexpr float kField = 48;
    const float density = kDensity * float(detail);
    const int side = int(kField * density);
    return Square(side, density, 0, [drawing, density, side] { return PaintIcon(drawing, density, side); });
}

static Ptr<Sprite> LikeIt(const Sprite& shape, std::function<std::vector<uint32_t>()> paint)
{
    const Texture& texture = *shape.GetTexture();
    return New<Sprite>(Texture::MakeLater(texture.GetWidth(), texture.GetHeight(), std::move(paint)), shape.GetRect(), shape.GetPivot(),
        shape.GetPixelsPerUnit(), shape.GetBorder());
}

static Ptr<Sprite> Tinted(const Sprite& shape, const Color& color)
{
    return LikeIt(shape, [white = shape.GetTexture(), color] {
        uint32_t tinted[256]; // each lightness, which is the same in all three channels
        for (int i = 0; i < 256; i++) {
            const float light = float(i);
            tinted[i] = uint32_t(light * color.r) << 16 | uint32_t(light * color.g) << 8 | uint32_t(light * color.b);
        }
        std::vector<uint32_t> pixels = white->GetPixels();
        for (uint32_t& pixel : pixels) pixel = (pixel & 0xFF000000) | tinted[pixel & 255];
        return pixels;
    });
}

static std::vector<uint32_t> Lay(const Texture& above, const Texture& below)
{
    const int width = below.GetWidth(), height = below.GetHeight();
    const int left = (width - above.GetWidth()) / 2, top = (height - above.GetHeight()) / 2;
    std::vector<uint32_t> pixels = below.GetPixels();
    const std::vector<uint32_t>& overs = above.GetPixels();
    for (int y = std::max(top, 0); y < std::min(top + above.GetHeight(), height); y++)
        for (int x = std::max(left, 0); x < std::min(left + above.GetWidth(), width); x++) {
            uint32_t& under = pixels[size_t(y) * size_t(width) + size_t(x)];
            const uint32_t over = overs[size_t((y - top) * above.GetWidth() + x - left)], alpha = over >> 24;
            if (alpha == 0) continue;
            const uint32_t belowAlpha = (under >> 24) * (255 - alpha) / 255, sum = alpha + belowAlpha;
            if (belowAlpha == 0) {
                under = over;
                continue;
            }
            uint32_t mixed = sum << 24;
            for (int shift : {0, 8, 16}) mixed |= ((over >> shift & 255) * alpha + (under >> shift & 255) * belowAlpha) / sum << shift;
            under = mixed;
        }
    return pixels;
}

// The second one in the middle of the first.
static Ptr<Sprite> Together(const Sprite& back, const Sprite& front)
{
    return LikeIt(back, [below = back.GetTexture(), above = front.GetTexture()] { return Lay(*above, *below); });
}

static Ptr<Sprite> Find(std::string_view name, int detail, bool keepsMixed);

// Under another name.
static Ptr<Sprite> Same(const Sprite& shape)
{
    return New<Sprite>(shape.GetTexture(), shape.GetRect(), shape.GetPivot(), shape.GetPixelsPerUnit(), shape.GetBorder());
}

static Ptr<Sprite> Make(std::string_view name, int detail, bool keepsMixed)
{
    if (const size_t plus = name.rfind('+'); plus != name.npos) {
        const Ptr<Sprite> back = Find(name.substr(0, plus), detail, keepsMixed);
        const Ptr<Sprite> front = Find(name.substr(plus + 1), detail, keepsMixed);
        return back && front ? Together(*back, *front) : nullptr;
    }
    if (const size_t hash = name.find('#'); hash != name.npos) {
        Color color;
        const Ptr<Sprite> shape = Find(name.substr(0, hash), detail, keepsMixed);
        return shape && Color::TryParse(name.substr(hash), color) ? Tinted(*shape, color) : nullptr;
    }
    for (const Shape& shape : kShapes)
        if (shape.name == name) return detail > shape.mostDetail ? Same(*Find(name, shape.mostDetail, keepsMixed)) : Draw(shape, detail);
    for (const auto& icon : kIcons)
        if (icon.name == name)
            return detail < icon.leastDetail ? Same(*Find(name, icon.leastDetail, keepsMixed)) : DrawIcon(icon.drawing, detail);
    return nullptr;
}

static std::recursive_mutex s_lock; // pictures are also made while loading, on another thread

static Map<std::string, Ptr<Sprite>>& Made()
{
    static Map<std::string, Ptr<Sprite>> made;
    return made;
}

static const bool s_forgets = Content::AlsoForget([] {
    const std::lock_guard hold(s_lock);
    size_t kept = 0;
    for (const auto& [name, sprite] : Made()) kept += sprite->GetTexture()->CountPixelsInMemory();
    if (kept > kMostKept) Made().RemoveIf([](const std::string&, const Ptr<Sprite>& sprite) { return sprite.IsOnlyHolder(); });
});

// Those that are coloured or put together are quickly made again.
static Ptr<Sprite> Find(std::string_view name, int detail, bool keepsMixed)
{
    const std::lock_guard hold(s_lock);
    const std::string fullName = "Shapes/" + std::string(name) + (detail > 1 ? "*" + std::to_string(detail) : "");
    if (const Ptr<Sprite>* known = Made().Find(fullName)) return *known;
    const Ptr<Sprite> sprite = Make(name, detail, keepsMixed);
    if (!sprite) return nullptr;
    sprite->SetName(fullName);
    if (keepsMixed || name.find_first_of("#+") == name.npos) Made().Set(fullName, sprite);
    return sprite;
}

// "Star*3" has three times the pixels each way, for places that show it large.
Ptr<Sprite> Sprite::FindShape(std::string_view name, bool keepsMixed)
{
    if (name.starts_with("Shapes/")) name.remove_prefix(7);
    const size_t times = name.rfind('*');
    if (times == name.npos) return Find(name, 1, keepsMixed);
    const int detail = std::atoi(std::string(name.substr(times + 1)).c_str());
    return Find(name.substr(0, times), std::clamp(detail, 1, kMostDetail), keepsMixed);
}
