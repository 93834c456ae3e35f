#include "engine/render/TextLayout.h"

#include "engine/core/Text.h"
#include "engine/render/Face.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"
#include "engine/scene/NamedValues.h"

#include <algorithm>
#include <charconv>
#include <utility>

// As they can be read on a dark ground.
static constexpr struct {
    std::string_view name;
    uint32_t color;
} kColors[] = {
    {"aqua", 0x00ffff},
    {"black", 0x000000},
    {"blue", 0x5c97ff},
    {"brown", 0xc98a4a},
    {"cyan", 0x00ffff},
    {"darkblue", 0x4a7ae0},
    {"fuchsia", 0xff7cf0},
    {"gray", 0xaab4cc},
    {"green", 0x3fd07a},
    {"grey", 0xaab4cc},
    {"lightblue", 0xadd8e6},
    {"lime", 0x5fe06a},
    {"magenta", 0xd77cff},
    {"maroon", 0xe0566a},
    {"navy", 0x5c7fd0},
    {"olive", 0xb8b84a},
    {"orange", 0xffa500},
    {"purple", 0xbc7cff},
    {"red", 0xff6b5e},
    {"silver", 0xc0c0c0},
    {"teal", 0x3fc0c0},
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
    return text.starts_with('#') ? Color::TryParse(text, color) : NamedValues::TryFindColor(text, color);
}

namespace {

enum class TagKind { None, Color, Size, Bold, Italic, Sprite };

struct Tag {
    TagKind kind = TagKind::None;
    bool closes = false;
    std::string_view value;
    size_t length = 0; // with its brackets
};

// How characters look at one place of the text, and which tag made them so.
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

// Where the tags stand that are closed again, the last one first. A tag of another kind may not end between them.
static std::vector<size_t> FindClosedTags(std::string_view text)
{
    std::vector<size_t> closed, ends[int(TagKind::Sprite)]; // of what is still to open, by kind; sprites are never closed
    for (size_t at = text.rfind('<'); at != text.npos; at = at > 0 ? text.rfind('<', at - 1) : text.npos) {
        const Tag tag = ReadTag(text.substr(at));
        if (tag.kind == TagKind::None || tag.kind == TagKind::Sprite) continue;
        std::vector<size_t>& own = ends[int(tag.kind)];
        if (tag.closes) {
            own.push_back(at);
        } else if (!own.empty()) {
            if (std::ranges::none_of(ends, [&](const auto& other) { return !other.empty() && other.back() < own.back(); }))
                closed.push_back(at);
            own.pop_back();
        }
    }
    return closed;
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

// Joiners, marks of byte order and the like take no room.
static bool IsInvisible(char32_t c) { return c == '\r' || c == 0x2060 || c == 0xfeff || c == 0xfe0f || c == 0x200d; }

static bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }

static bool MayBreakBetween(char32_t beforeHyphen, char32_t before, char32_t after)
{
    if (IsBlank(before)) return true;
    if (before == '-') return !IsDigit(beforeHyphen) && !IsBlank(beforeHyphen); // "3-Sterne-Bronze" and "-5" stay together
    return (IsIdeograph(before) || IsIdeograph(after)) && !CannotBegin(after) && !CannotEnd(before);
}

namespace {
constexpr float kLargestTagSize = 500;
constexpr char32_t kSpriteCode = 0xfffc;   // Unicode's mark for an object within a text
constexpr char32_t kFirstNonLatin = 0x370; // from here on, letters may come from a file that has no bold sister

// Goes through a text once and fills an empty layout with its characters and lines.
class Typesetter {
public:
    Typesetter(TextLayout& layout, const TextStyle& style)
        : m_layout(layout),
          m_style(style),
          m_font(style.font->GetLook()),
          m_ascent(style.font->GetAscent()),
          m_lineHeight(style.font->GetLineHeight() * style.lineSpacing),
          m_look{.size = style.size, .bold = style.bold, .italic = style.italic}
    {
    }

    void Set(std::string_view text)
    {
        if (m_style.tags) m_closedTags = FindClosedTags(text);
        for (size_t at = 0; at < text.size();) {
            const size_t source = at;
            if (m_style.tags && text[at] == '<') {
                at += FollowTag(text.substr(at), source);
                if (at > source) continue;
            }
            const char32_t code = NextCharacter(text, at);
            if (code == '\n') BreakLine(source, at);
            else if (!IsInvisible(code)) AddCharacter(code, source);
        }
        BreakLine(text.size(), text.size());
    }

private:
    // The length of the tag with which the text begins; 0 when it is none that works, and is shown as it stands.
    size_t FollowTag(std::string_view text, size_t source)
    {
        const Tag tag = ReadTag(text);
        if (tag.kind == TagKind::None) return 0;
        bool works = false;
        if (tag.closes) works = Close(tag.kind);
        else if (tag.kind == TagKind::Sprite) works = AddSprite(tag.value, source);
        else works = IsClosed(source) && Open(tag);
        return works ? tag.length : 0;
    }

    bool IsClosed(size_t source)
    {
        while (!m_closedTags.empty() && m_closedTags.back() < source) m_closedTags.pop_back();
        return !m_closedTags.empty() && m_closedTags.back() == source;
    }

    bool Open(const Tag& tag)
    {
        Look look = m_look;
        look.opened = tag.kind;
        if (tag.kind == TagKind::Bold) look.bold = true;
        if (tag.kind == TagKind::Italic) look.italic = true;
        if (tag.kind == TagKind::Size) {
            look.size = 0;
            std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), look.size);
            if (!(look.size > 0 && look.size <= kLargestTagSize)) return false;
        }
        if (tag.kind == TagKind::Color) {
            Color color;
            if (!ReadColor(tag.value, color)) return false;
            look.tint = uint16_t(m_layout.tints.size());
            m_layout.tints.push_back(color);
        }
        m_outerLooks.push_back(std::exchange(m_look, look));
        return true;
    }

    // Also ends what was opened within that tag.
    bool Close(TagKind kind)
    {
        const auto isOfKind = [kind](const Look& look) { return look.opened == kind; };
        if (!isOfKind(m_look) && std::ranges::none_of(m_outerLooks, isOfKind)) return false;
        for (bool found = false; !found; m_outerLooks.pop_back()) found = isOfKind(std::exchange(m_look, m_outerLooks.back()));
        return true;
    }

    bool AddSprite(std::string_view name, size_t source)
    {
        const Ptr<Sprite> sprite = Sprite::FindShape(name);
        if (!sprite) return false;
        const Vector2 size = sprite->GetRect().Size();
        const float advance = m_look.size * size.x / std::max(size.y, 1.0f);
        const auto number = uint16_t(m_layout.sprites.size());
        m_layout.sprites.push_back(sprite);
        m_previousFace = nullptr;
        Add({kSpriteCode, uint32_t(source), m_pen, advance, m_look.size, nullptr, m_look.tint, number, false});
        return true;
    }

    void AddCharacter(char32_t code, size_t source)
    {
        const Face& face = FaceFor(m_font, m_look.bold, m_look.italic, code);
        if (&face == m_previousFace) m_pen += face.GetKerning(m_previous, code) * m_look.size;
        m_previous = code;
        m_previousFace = &face;
        const float advance = (code == '\t' ? 2 : face.GetAdvance(code)) * m_look.size;
        const bool fakeBold = m_look.bold && code >= kFirstNonLatin && &face != &FaceFor(m_font, true, m_look.italic, 'x');
        Add({code, uint32_t(source), m_pen, advance, m_look.size, IsBlank(code) ? nullptr : &face, m_look.tint, 0, fakeBold});
    }

    void Add(const TextLayout::Character& character)
    {
        m_layout.characters.push_back(character);
        m_pen += character.advance;
        // Rounding must not wrap a text in the very width that it was measured for.
        if (m_style.width > 0 && m_pen > m_style.width * 1.0001f + 0.01f && !IsBlank(character.code)) Wrap();
    }

    // The pen has passed the edge: the last word moves to a new line.
    void Wrap()
    {
        std::vector<TextLayout::Character>& characters = m_layout.characters;
        const uint32_t last = uint32_t(characters.size()) - 1;
        if (last == m_lineFirst) return; // a line has one character at least
        uint32_t at = last;
        const auto before = [&](uint32_t index) { return index > m_lineFirst ? characters[index - 1].code : U' '; };
        while (at > m_lineFirst && !MayBreakBetween(before(at - 1), before(at), characters[at].code)) at--;
        if (at == m_lineFirst) {
            at = last;
            m_layout.brokeWord = true;
        }
        EndLine(at, characters[at].source, characters[at].source);
        const float moved = characters[at].x;
        for (uint32_t i = at; i <= last; i++) characters[i].x -= moved;
        m_pen -= moved;
    }

    void BreakLine(size_t finish, size_t nextBegin)
    {
        EndLine(uint32_t(m_layout.characters.size()), finish, nextBegin);
        m_pen = 0;
        m_previousFace = nullptr;
    }

    // `end` counts characters; the other two are bytes of the text.
    void EndLine(uint32_t end, size_t finish, size_t nextBegin)
    {
        TextLayout::Line line{m_lineFirst, end, 0, 0, 0, m_layout.height, m_lineBegin, uint32_t(finish)};
        float largest = m_lineFirst == end ? m_look.size : 0;
        for (uint32_t i = m_lineFirst; i < end; i++) {
            const TextLayout::Character& character = m_layout.characters[i];
            if (!IsBlank(character.code)) line.width = character.x + character.advance;
            largest = std::max(largest, character.size);
        }
        line.ascent = largest * m_ascent;
        line.height = largest * m_lineHeight;
        m_layout.height += line.height;
        m_layout.width = std::max(m_layout.width, line.width);
        m_layout.lines.push_back(line);
        m_lineFirst = end;
        m_lineBegin = uint32_t(nextBegin);
    }

    TextLayout& m_layout;
    const TextStyle& m_style;
    const FontLook& m_font;
    const float m_ascent, m_lineHeight; // for size 1

    Look m_look;
    std::vector<Look> m_outerLooks; // what held before each of the open tags
    std::vector<size_t> m_closedTags;
    uint32_t m_lineFirst = 0; // the first character of the present line
    uint32_t m_lineBegin = 0; // its first byte
    float m_pen = 0;
    char32_t m_previous = 0; // for kerning, as long as the face stays the same
    const Face* m_previousFace = nullptr;
};
} // namespace

void TextLayout::Set(std::string_view text, const TextStyle& style)
{
    characters.clear();
    lines.clear();
    tints.resize(1);
    sprites.resize(1);
    width = height = 0;
    brokeWord = false;
    Typesetter(*this, style).Set(text);
}
