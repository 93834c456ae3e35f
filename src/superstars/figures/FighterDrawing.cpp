#include "superstars/figures/FighterDrawing.h"

#include "engine/assets/Content.h"
#include "engine/core/Text.h"
#include "superstars/figures/FighterLook.h"

#include <cmath>
#include <cstdio>

// ---- Colours

static Color Read(std::string_view hex)
{
    Color color;
    Color::TryParse(hex, color);
    return color;
}

static std::string Hex(const Color& c)
{
    char text[8];
    auto byte = [](float v) { return int(std::clamp(v, 0.0f, 1.0f) * 255 + 0.5f); };
    std::snprintf(text, sizeof text, "#%02X%02X%02X", byte(c.r), byte(c.g), byte(c.b));
    return text;
}

// Shade leans to violet, light to yellow.
static std::string Shade(std::string_view hex) { return Hex(Lerp(Read(hex), {0.13f, 0.05f, 0.16f, 1}, 0.32f)); }
static std::string Light(std::string_view hex) { return Hex(Lerp(Read(hex), {1, 0.93f, 0.78f, 1}, 0.38f)); }

// The text with each of its colours changed.
template <class F>
static std::string Recolored(std::string drawing, F change)
{
    for (size_t at = drawing.find("\"#"); at != drawing.npos; at = drawing.find("\"#", at + 8))
        drawing.replace(at + 1, 7, change(std::string_view(drawing).substr(at + 1, 7)));
    return drawing;
}

static constexpr const char* kSkins[] = {"#F3C6A2", "#E8AE84", "#D98F5C", "#B9744A", "#8F5636", "#6B3F2A"};
static constexpr const char* kHair[] = {"#2B2233", "#5B3A1E", "#8A4B22", "#C98A2E", "#E9D9A8", "#B0342C", "#9AA3B8"};
static constexpr const char* kMaskColors[] = {"#F4F7FD", "#2A2F45", "#D9363E", "#1E9AA8", "#E0568A", "#3F9A4E", "#F28C28", "#5A3E9B"};
static constexpr const char* kOutline = "#1A1024";

namespace {
struct ClassColors {
    const char *name, *gear, *ground;
};
}
static constexpr ClassColors kClasses[] = {{"Black", "#3A4258", "#4C5672"}, {"Red", "#D9363E", "#B5323C"}, {"Blue", "#2F74E0", "#2C66C8"},
    {"Green", "#2C9A62", "#2B7F55"}, {"Yellow", "#E0A020", "#C08A22"}, {"Purple", "#8E4EC6", "#8046B4"}};

static const ClassColors& ColorsOf(std::string_view color)
{
    for (const ClassColors& one : kClasses)
        if (color == one.name) return one;
    return kClasses[0];
}

Color FighterDrawing::ClassColor(std::string_view color) { return Read(ColorsOf(color).ground); }

// ---- Hair, masks, clothes

namespace {
// A stream of numbers from a text, the same on every machine.
class Dice {
public:
    explicit Dice(std::string_view text)
    {
        for (char c : text) m_state = (m_state ^ uint8_t(c)) * 16777619u;
        for (int i = 0; i < 4; i++) Roll(2); // ids that differ in one digit begin alike
    }
    int Roll(int sides)
    {
        m_state ^= m_state << 13;
        m_state ^= m_state >> 17;
        m_state ^= m_state << 5;
        return int(m_state % uint32_t(sides));
    }
    template <size_t N>
    const char* Pick(const char* const (&list)[N])
    {
        return list[Roll(N)];
    }

private:
    uint32_t m_state = 2166136284u; // of many, one by which the first opponents look unlike the player's first superstar
};

// Switches the named groups of the drawing on and off.
class Wardrobe {
public:
    explicit Wardrobe(std::string& drawing) : m_drawing(drawing) {}
    void Show(std::string_view part)
    {
        const std::string id = "id=\"" + std::string(part) + "\"";
        if (!part.empty()) m_drawing = ReplaceAll(m_drawing, id + " display=\"none\"", id);
    }
    void Hide(std::string_view part)
    {
        Show(part);
        const std::string id = "id=\"" + std::string(part) + "\"";
        m_drawing = ReplaceAll(m_drawing, id, id + " display=\"none\"");
    }

private:
    std::string& m_drawing;
};
}

// What tells somebody from the others of his class at first sight. It has dice of its own.
static void MarkHead(const FighterLook& look, Dice& dice, Wardrobe& parts)
{
    static constexpr const char* kMarks[] = {
        "mark-paint", "mark-stripe", "mark-cheek", "mark-scar", "mark-freckles", "mark-plaster", "mark-patch", "mark-shades"};
    static constexpr const char* kBeards[] = {"beard-chin", "beard-sides"};
    if (dice.Roll(5) < 3) parts.Show(dice.Pick(kMarks));
    if (!look.isFemale && dice.Roll(4) == 0) parts.Show(dice.Pick(kBeards));
}

static void DressHead(const FighterLook& look, Dice& dice, Dice& more, Wardrobe& parts)
{
    static constexpr const char* kMasks[] = {"mask-star", "mask-fin", "mask-stripe"};
    static constexpr const char* kOtherMasks[] = {"mask-ears", "mask-crown", "mask-flame", "mask-bolt"};
    static constexpr const char* kHersToo[] = {"hair-bob", "hair-curls", "hair-braid"};
    static constexpr const char* kHisToo[] = {"hair-spikes", "hair-curls", "hair-braid"};
    static constexpr const char* kHers[] = {"hair-long", "hair-tail", "hair-bun", "hair-short"};
    static constexpr const char* kHis[] = {"hair-short", "hair-short", "hair-crest", "hair-long", "", "hair-tail"};
    static constexpr const char* kBeards[] = {"", "", "beard-full", "beard-tache"};

    const int oneIn = look.color == "Blue" || look.color == "Purple" ? 2 : 5;
    if (dice.Roll(oneIn) == 0) {
        parts.Show("mask");
        const char* const usual = dice.Pick(kMasks);
        return parts.Show(more.Roll(2) ? more.Pick(kOtherMasks) : usual);
    }
    std::string_view hair = look.isFemale ? dice.Pick(kHers) : dice.Pick(kHis);
    if (more.Roll(5) < 2) hair = look.isFemale ? more.Pick(kHersToo) : more.Pick(kHisToo);
    parts.Show(hair);
    if (hair == "hair-long" || hair == "hair-tail" || hair == "hair-bun" || hair == "hair-braid") parts.Show("hair-front");
    MarkHead(look, more, parts);
    if (!look.isFemale) parts.Show(dice.Pick(kBeards));
    if (dice.Roll(look.isFemale ? 3 : 4) == 0) parts.Show("band");
}

static void DressBody(const FighterLook& look, Dice& dice, Wardrobe& parts)
{
    parts.Show("sign-" + look.color);
    if (look.isFemale) {
        parts.Hide("body-his");
        parts.Show("body-her");
        parts.Show("lips");
        if (dice.Roll(2)) parts.Show("top-full");
    } else if (dice.Roll(look.color == "Red" ? 2 : 5) == 0) parts.Show("top-strap");
    if (look.color == "Black" || dice.Roll(4) == 0) {
        parts.Show("glove");
        parts.Hide("wrist");
    }
    if (dice.Roll(look.color == "Blue" || look.color == "Green" ? 2 : 5) == 0) parts.Show("tights");
    if (dice.Roll(3) == 0) parts.Show("armband");
}

static bool StandsOut(std::string_view hair, std::string_view skin)
{
    const Color a = Read(hair), b = Read(skin);
    return std::hypot(a.r - b.r, a.g - b.g, a.b - b.b) > 0.27f;
}

static const char* PickHair(Dice& dice, std::string_view skin)
{
    const size_t first = size_t(dice.Roll(std::size(kHair)));
    for (size_t i = first; i < first + std::size(kHair); i++)
        if (const char* const hair = kHair[i % std::size(kHair)]; StandsOut(hair, skin)) return hair;
    return kHair[first];
}

// The drawing with this look's colours and clothes.
static std::string Dressed(const FighterLook& look)
{
    std::string drawing;
    if (!look.HasCostume() || !Content::Read(look.CostumePath(), ".svg", drawing)) Content::Read("Art/Fighter", ".svg", drawing);
    Dice dice(look.id);
    const std::string skin = dice.Pick(kSkins), hair = PickHair(dice, skin);
    const std::string cloth = look.gear.empty() ? ColorsOf(look.color).gear : look.gear;
    Dice more(look.id + " more");
    const std::string mask = more.Roll(3) == 0 ? cloth : std::string(more.Pick(kMaskColors)); // most stand out from their class
    const std::string trim = look.tier == "Bronze" ? "#E57640" : look.tier == "Silver" ? "#B9CBE0" : "#FFC53D";
    const std::pair<std::string_view, std::string> colors[] = {{"#D98F5C", skin}, {"#B06A42", Shade(skin)}, {"#F0B283", Light(skin)},
        {"#D9363E", cloth}, {"#9E2232", Shade(cloth)}, {"#D9363F", mask}, {"#9E2233", Shade(mask)}, {"#FFC53D", trim}, {"#5B3A1E", hair},
        {"#3E2612", Shade(hair)}};
    drawing = Recolored(std::move(drawing), [&](std::string_view old) {
        for (const auto& [from, to] : colors)
            if (old == from) return to;
        return std::string(old);
    });

    Wardrobe parts(drawing);
    if (look == FighterLook::Referee()) {
        for (const char* part : {"top-ref", "tights", "hair-short"}) parts.Show(part);
        parts.Hide("wrist");
        return drawing;
    }
    DressHead(look, dice, more, parts);
    DressBody(look, dice, parts);
    return drawing;
}

// ---- Pictures

// The same pieces in one dark colour, a little larger.
static std::string Outlined(std::string pieces)
{
    return "<g stroke=\"" + std::string(kOutline) + "\" stroke-width=\"8.4\" stroke-linejoin=\"round\">" +
           Recolored(std::move(pieces), [](std::string_view) { return std::string(kOutline); }) + "</g>";
}

static std::string Opening(int width, int height, float viewWidth, float viewHeight)
{
    char text[200];
    std::snprintf(text, sizeof text, "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"%d\" height=\"%d\" viewBox=\"0 0 %g %g\">", width,
        height, viewWidth, viewHeight);
    return text;
}

// What stands within the group of that piece, moved so that its joint comes to this place.
static std::string Piece(const std::string& drawing, std::string_view name, Vector2 joint)
{
    const size_t start = drawing.find("<g id=\"" + std::string(name) + "\"");
    if (start == drawing.npos) return {};
    const size_t begin = drawing.find('>', start) + 1, end = drawing.find("\n  </g>", begin);
    char place[80];
    std::snprintf(place, sizeof place, "<g transform=\"translate(%g %g)\">", double(joint.x), double(joint.y));
    return place + drawing.substr(begin, end - begin) + "</g>";
}

// The same head with another face, which masks and beards let through.
static std::string HeadWith(std::string_view face, std::string drawing, Vector2 neck)
{
    Wardrobe parts(drawing);
    for (const char* part : {"face", "mask-face", "lips"}) parts.Hide(part);
    parts.Show(face);
    return Piece(drawing, "head", neck);
}

std::string FighterDrawing::Sheet(const FighterLook& look, float pixelsPerUnit)
{
    const std::string drawing = Dressed(look);
    const size_t begin = drawing.find('>') + 1, end = drawing.rfind("</svg>");
    if (begin == 0 || end == drawing.npos) return {};
    const std::string pieces = drawing.substr(begin, end - begin);
    return Opening(int(kWidth * pixelsPerUnit), int(2 * kHeight * pixelsPerUnit), kWidth, 2 * kHeight) + pieces +
           HeadWith("pain", drawing, kHeadInPain) + HeadWith("joy", drawing, kHeadInJoy) + "<g transform=\"translate(0 304)\">" +
           Outlined(pieces) + "</g></svg>";
}

std::string FighterDrawing::Portrait(const FighterLook& look, int pixels, Ground ground, bool downToTheHips)
{
    const float view = downToTheHips ? 250 : 138;
    const Vector2 neck = downToTheHips ? Vector2{116, 96} : Vector2{62, 128}, waist = neck + Vector2{-4, 116}, hip = waist + Vector2{0, 20};
    std::string picture = Opening(pixels, pixels, view, view);
    if (ground == Ground::ClassColor) { // lighter towards the top
        const Color color = ClassColor(look.color);
        constexpr int kBands = 8;
        for (int i = 0; i < kBands; i++) {
            char band[120];
            std::snprintf(band, sizeof band, "<rect x=\"0\" y=\"%g\" width=\"%g\" height=\"%g\" fill=\"%s\"/>",
                double(view / kBands * float(i)), double(view), double(view / kBands + 0.25f),
                Hex(Lerp(color, {0.06f, 0.07f, 0.14f, 1}, 0.62f * float(i) / (kBands - 1))).c_str());
            picture += band;
        }
    }
    const std::string drawing = Dressed(look);
    auto put = [&](std::string_view name, Vector2 joint, float light = 1) {
        const std::string piece = Piece(drawing, name, joint);
        picture += Outlined(piece);
        picture += light == 1 ? piece : Recolored(piece, [light](std::string_view hex) { return Hex(Read(hex) * light); });
    };
    put("arm", waist + Vector2{40, -88}, 0.8f);
    if (downToTheHips) {
        put("thigh", hip + Vector2{15, 2}, 0.8f);
        put("thigh", hip + Vector2{-13, 4});
        put("hips", hip);
    }
    put("torso", waist);
    put("head", neck);
    put("arm", waist + Vector2{-36, -86});
    return picture + "</svg>";
}
