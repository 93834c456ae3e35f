#include "engine/render/TextLayout.h"

#include "engine/core/Text.h"
#include "engine/render/Face.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"

#include <charconv>

char32_t ReadCharacter(std::string_view text, size_t& position)
{
    auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0; };
    uint8_t first = byte(position++);
    if (first < 0x80) return first;
    int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : 1;
    if (first < 0xc2 || first > 0xf4) return 0xfffd;
    char32_t character = first & (0x3f >> more);
    for (; more > 0; more--) {
        if ((byte(position) & 0xc0) != 0x80) return 0xfffd;
        character = character << 6 | (byte(position++) & 0x3f);
    }
    return character;
}

static constexpr struct {
    std::string_view name;
    uint32_t color;
} kColors[] = {
    {"aqua", 0x00ffff},
    {"black", 0x000000},
    {"blue", 0x0000ff},
    {"brown", 0xa52a2a},
    {"cyan", 0x00ffff},
    {"darkblue", 0x0000a0},
    {"fuchsia", 0xff00ff},
    {"gray", 0x808080},
    {"green", 0x008000},
    {"grey", 0x808080},
    {"lightblue", 0xadd8e6},
    {"lime", 0x00ff00},
    {"magenta", 0xff00ff},
    {"maroon", 0x800000},
    {"navy", 0x000080},
    {"olive", 0x808000},
    {"orange", 0xffa500},
    {"purple", 0x800080},
    {"red", 0xff0000},
    {"silver", 0xc0c0c0},
    {"teal", 0x008080},
    {"white", 0xffffff},
    {"yellow", 0xffff00},
};

static bool ReadColor(std::string_view text, Color& color)
{
    for (const auto& known : kColors) {
        if (!EqualIgnoringCase(known.name, text)) continue;
        color = Color::FromBytes(known.color >> 16, known.color >> 8 & 255, known.color & 255);
        return true;
    }
    return text.starts_with('#') && Color::TryParse(text, color);
}

namespace {

enum class TagKind { None, Color, Size, Bold, Italic, Sprite };

struct Tag {
    TagKind kind = TagKind::None;
    bool closes = false;
    std::string_view value;
    size_t length = 0; // with its brackets
};

// What holds for the characters now; one more for each open tag.
struct Look {
    TagKind opened = TagKind::None;
    uint16_t tint = 0;
    float size;
    bool bold, italic;
};

} // namespace

static Tag ReadTag(std::string_view text)
{
    size_t end = text.substr(0, 80).find('>');
    if (text[0] != '<' || end == text.npos) return {};
    Tag tag;
    tag.length = end + 1;
    std::string_view inside = text.substr(1, end - 1);
    if (inside.starts_with('/')) {
        tag.closes = true;
        inside.remove_prefix(1);
    }
    size_t sign = inside.find('=');
    if (sign != inside.npos) {
        tag.value = inside.substr(sign + 1);
        if (tag.value.size() >= 2 && tag.value.front() == '"' && tag.value.back() == '"')
            tag.value = tag.value.substr(1, tag.value.size() - 2);
    }
    std::string_view name = inside.substr(0, sign);
    static constexpr struct {
        std::string_view name;
        TagKind kind;
        bool hasValue;
    } kTags[] = {{"color", TagKind::Color, true}, {"size", TagKind::Size, true}, {"b", TagKind::Bold, false}, {"i", TagKind::Italic, false},
        {"sprite", TagKind::Sprite, true}};
    for (const auto& known : kTags) {
        if (EqualIgnoringCase(known.name, name) && (tag.closes ? sign == inside.npos : known.hasValue == (sign != inside.npos)))
            tag.kind = known.kind;
    }
    return tag;
}

// Whether a tag that has just opened is closed again.
static bool IsClosed(std::string_view text, TagKind kind)
{
    int open[6] = {};
    for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
        Tag tag = ReadTag(text.substr(at));
        if (tag.kind == TagKind::None || tag.kind == TagKind::Sprite) continue;
        int& count = open[int(tag.kind)];
        if (!tag.closes) count++;
        else if (count > 0) count--;
        else return tag.kind == kind;
    }
    return false;
}

static bool IsBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000 || c == 0x200b; }
// Chinese and Japanese break between any two characters, but no line begins with what closes.
static bool IsIdeograph(char32_t c)
{
    return (c >= 0x2e80 && c <= 0x9fff) || (c >= 0xf900 && c <= 0xfaff) || (c >= 0xff00 && c <= 0xffef) || c >= 0x20000;
}
static bool CannotBegin(char32_t c)
{
    static constexpr std::u32string_view kClosing = U"、。，．・：；？！」』）】〉》”’ーぁぃぅぇぉっゃゅょァィゥェォッャュョ々,.!?:;)%";
    return kClosing.find(c) != kClosing.npos;
}
static bool CannotEnd(char32_t c) { return c == U'「' || c == U'『' || c == U'（' || c == U'【' || c == U'(' || c == U'“'; }

void TextLayout::Set(std::string_view text, const TextStyle& style)
{
    characters.clear();
    lines.clear();
    tints.resize(1);
    sprites.resize(1);
    width = height = 0;
    brokeWord = false;

    const FontLook& font = style.font->GetLook();
    float ascent = style.font->GetAscent(), lineHeight = style.font->GetLineHeight() * style.lineSpacing;
    static std::vector<Look> looks;
    looks.assign(1, {.size = style.size, .bold = style.bold, .italic = style.italic});

    uint32_t lineStart = 0, lineBegin = 0;
    float pen = 0;
    auto endLine = [&](uint32_t end, size_t source, size_t next) {
        Line line{lineStart, end, 0, 0, 0, height, lineBegin, uint32_t(source)};
        lineBegin = uint32_t(next);
        float largest = lineStart == end ? looks.back().size : 0;
        for (uint32_t i = lineStart; i < end; i++) {
            if (!IsBlank(characters[i].code)) line.width = characters[i].x + characters[i].advance;
            largest = std::max(largest, characters[i].size);
        }
        line.ascent = largest * ascent;
        line.height = largest * lineHeight;
        height += line.height;
        width = std::max(width, line.width);
        lines.push_back(line);
        lineStart = end;
    };
    // The pen has passed the edge: the last word moves to a new line.
    auto wrap = [&] {
        uint32_t last = uint32_t(characters.size()) - 1, at = last;
        for (; at > lineStart; at--) {
            char32_t before = characters[at - 1].code, after = characters[at].code;
            if (IsBlank(before) || before == '-') break;
            if ((IsIdeograph(before) || IsIdeograph(after)) && !CannotBegin(after) && !CannotEnd(before)) break;
        }
        if (at == lineStart) {
            if (last == lineStart) return; // a line has one character at least
            at = last;
            brokeWord = true;
        }
        endLine(at, characters[at].source, characters[at].source);
        float moved = characters[at].x;
        for (uint32_t i = at; i <= last; i++) characters[i].x -= moved;
        pen -= moved;
    };

    char32_t previous = 0;
    const Face* previousFace = nullptr;
    for (size_t at = 0; at < text.size();) {
        size_t source = at;
        if (text[at] == '<' && style.tags) {
            Tag tag = ReadTag(text.substr(at));
            Look look = looks.back();
            bool works = false;
            if (tag.closes) {
                size_t open = looks.size() - 1;
                while (open > 0 && looks[open].opened != tag.kind) open--;
                works = open > 0;
                if (works) looks.resize(open, looks[0]); // with what was opened within it
            } else if (tag.kind == TagKind::Sprite) {
                if (Ptr<Sprite> sprite = Sprite::FindShape(tag.value)) {
                    works = true;
                    Vector2 size = sprite->GetRect().Size();
                    float advance = look.size * size.x / std::max(size.y, 1.0f);
                    sprites.push_back(sprite);
                    characters.push_back(
                        {0xfffc, uint32_t(source), pen, advance, look.size, nullptr, look.tint, uint16_t(sprites.size() - 1), false});
                    pen += advance;
                    previousFace = nullptr;
                    if (style.width > 0 && pen > style.width) wrap();
                }
            } else if (tag.kind != TagKind::None && IsClosed(text.substr(at + tag.length), tag.kind)) {
                works = true;
                look.opened = tag.kind;
                Color color;
                switch (tag.kind) {
                case TagKind::Bold: look.bold = true; break;
                case TagKind::Italic: look.italic = true; break;
                case TagKind::Size: {
                    float size = 0;
                    std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), size);
                    works = size > 0 && size <= 500;
                    look.size = size;
                    break;
                }
                default:
                    works = ReadColor(tag.value, color);
                    tints.push_back(color);
                    look.tint = uint16_t(tints.size() - 1);
                }
                if (works) looks.push_back(look);
            }
            if (works) {
                at += tag.length;
                continue;
            }
        }

        char32_t code = ReadCharacter(text, at);
        const Look& look = looks.back();
        if (code == '\r' || code == 0x2060 || code == 0xfeff || code == 0xfe0f || code == 0x200d) continue;
        if (code == '\n') {
            endLine(uint32_t(characters.size()), source, at);
            pen = 0;
            previousFace = nullptr;
            continue;
        }
        const Face& face = FaceFor(font, look.bold, look.italic, code);
        if (&face == previousFace) pen += face.GetKerning(previous, code) * look.size;
        float advance = code == '\t' ? look.size * 2 : face.GetAdvance(code) * look.size;
        bool fakeBold = look.bold && code >= 0x370 && &face != &FaceFor(font, true, look.italic, 'x');
        characters.push_back({code, uint32_t(source), pen, advance, look.size, IsBlank(code) ? nullptr : &face, look.tint, 0, fakeBold});
        pen += advance;
        previous = code;
        previousFace = &face;
        // Rounding must not wrap a text in the very width that it was measured for.
        if (style.width > 0 && pen > style.width * 1.0001f + 0.01f && !IsBlank(code)) wrap();
    }
    endLine(uint32_t(characters.size()), text.size(), text.size());
}
