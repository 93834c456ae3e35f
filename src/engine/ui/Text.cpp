#include "engine/ui/Text.h"

#include "engine/render/Atlas.h"
#include "engine/render/Face.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"
#include "engine/render/TextLayout.h"
#include "engine/scene/ComponentCast.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"
#include <span>

// Layouts ask for the same sizes again and again.
struct Text::Cache {
    TextLayout layout;
    std::string text;
    TextStyle style;
    Vector2 box;
    int shownSize = 0;
    int smallestSize = 0; // of a fitted text; 0 for others

    struct Measured {
        std::string text;
        TextStyle style;
        Vector2 size;
    } measured[4];
    int oldest = 0;
};

DESCRIBE(Text)
{
    FIELDS(m_text, m_fontSize, m_minSize, m_maxSize, m_lineSpacing, m_style, m_alignment, m_horizontalOverflow, m_verticalOverflow, m_tags,
        m_fitted)
    FIELD(m_font).Optional();
    about.Holds([](void* self) { *static_cast<Text*>(self)->m_cache = {}; });
}

Text::Text() : m_font(Font::Default()), m_cache(std::make_unique<Cache>()) {}
Text::~Text() = default;

void Text::SetText(std::string_view text)
{
    if (m_text == text) return;
    m_text = text;
    MarkResized();
}

TextStyle Text::MakeStyle(int fontSize, float width) const
{
    return {.font = m_font ? m_font : Font::Default(),
        .size = float(std::max(fontSize, 1)),
        .width = m_horizontalOverflow == HorizontalOverflow::Wrap ? std::max(width, 1.0f) : 0,
        .lineSpacing = m_lineSpacing,
        .bold = m_style == Style::Bold || m_style == Style::BoldAndItalic,
        .italic = m_style == Style::Italic || m_style == Style::BoldAndItalic,
        .tags = m_tags};
}

// Sets the text in the largest size, from that of the style down to `smallest`, at which it fits the box. Answers that size.
static int SetFitting(TextLayout& layout, std::string_view text, TextStyle style, int smallest, Vector2 box)
{
    const auto fitsAt = [&](int size) {
        style.size = float(size);
        layout.Set(text, style);
        return layout.height <= box.y + 0.01f && layout.width <= box.x + 0.01f && !layout.brokeWord;
    };
    int high = int(style.size), low = std::min(smallest, high); // the answer lies between, both included
    if (fitsAt(high)) return high;
    while (low < high) {
        const int middle = (low + high + 1) / 2;
        if (fitsAt(middle)) low = middle;
        else high = middle - 1;
    }
    fitsAt(low);
    return low;
}

const TextLayout& Text::GetLayout() const
{
    Cache& cache = *m_cache;
    const Vector2 box = GetRectTransform().GetSize();
    const TextStyle style = MakeStyle(m_fitted ? m_maxSize : m_fontSize, box.x);
    const int smallest = m_fitted ? std::max(m_minSize, 1) : 0;
    const bool sameFitting = cache.smallestSize == smallest && (!m_fitted || cache.box == box);
    if (cache.shownSize && sameFitting && cache.text == m_text && cache.style == style) return cache.layout;

    cache.text = m_text;
    cache.style = style;
    cache.box = box;
    cache.smallestSize = smallest;
    if (m_fitted) {
        cache.shownSize = SetFitting(cache.layout, m_text, style, smallest, box);
    } else {
        cache.shownSize = int(style.size);
        cache.layout.Set(m_text, style);
    }
    return cache.layout;
}

int Text::GetShownSize() const
{
    GetLayout();
    return m_cache->shownSize;
}

int Text::GetLineCount() const { return int(GetLayout().lines.size()); }

static Vector2 Measure(std::string_view text, const TextStyle& style)
{
    static TextLayout layout;
    layout.Set(text, style);
    return {layout.width, layout.height};
}

template <class Cache>
static Vector2 MeasureOnce(Cache& cache, std::string_view text, const TextStyle& style)
{
    for (const auto& known : cache.measured)
        if (known.text == text && known.style == style) return known.size;
    auto& entry = cache.measured[std::exchange(cache.oldest, (cache.oldest + 1) % 4)];
    entry.text = text;
    entry.style = style;
    return entry.size = Measure(text, style);
}

float Text::GetPreferredWidth(std::string_view text, int fontSize) const
{
    TextStyle style = MakeStyle(fontSize, 0);
    style.width = 0;
    return MeasureOnce(*m_cache, text, style).x;
}

float Text::GetPreferredHeight(std::string_view text, int fontSize, float width) const
{
    return MeasureOnce(*m_cache, text, MakeStyle(fontSize, width)).y;
}

float Text::GetPreferredWidth() const { return GetPreferredWidth(m_text, m_fontSize); }
float Text::GetPreferredHeight() const { return GetPreferredHeight(m_text, m_fontSize, GetRectTransform().GetSize().x); }

// Where a line begins on its base line.
static Vector2 StartOf(float textHeight, const TextLayout::Line& line, const Rect& box, TextAnchor alignment)
{
    float across = float(int(alignment) % 3) / 2, down = float(int(alignment) / 3) / 2;
    return {box.x + (box.width - line.width) * across, box.Top() - (box.height - textHeight) * down - line.y - line.ascent};
}

// A sprite within a line reaches a little below the base line, as letters do.
static void AddSprite(QuadMesh& mesh, const Sprite& sprite, const TextLayout::Character& character, Vector2 lineStart, const Color& color)
{
    const Rect place{lineStart.x + character.x, lineStart.y - character.size * 0.15f, character.advance, character.size};
    mesh.Add(Atlas::Place(sprite, 1, character.size * mesh.pixelsPerUnit / sprite.GetRect().height), place, color);
}

// Letters are cut for the very pixels that they will cover. `outline`: quarters of a pixel by which the letter grows all round.
static void AddLetter(QuadMesh& mesh, const TextLayout::Character& character, Vector2 lineStart, const Color& color, int outline)
{
    const float pixels = mesh.pixelsPerUnit, unit = 1 / std::max(pixels, 1e-4f);
    const float pen = (lineStart.x + character.x) * pixels, left = std::floor(pen), baseLine = std::round(lineStart.y * pixels);
    const float wantedSize = character.size * pixels;
    const int size = std::clamp(int(wantedSize + 0.5f), 1, Face::kLargestSize);
    const Glyph& glyph = character.face->GetGlyph(character.code, size, int((pen - left) * 4), outline, character.fakeBold);
    if (!glyph.area.page) return;

    const float grow = std::max(wantedSize / Face::kLargestSize, 1.0f);
    const Rect place{(left + glyph.place.x * grow) * unit, (baseLine + glyph.place.y * grow) * unit, glyph.place.width * grow * unit,
        glyph.place.height * grow * unit};
    mesh.Add(glyph.area, place, glyph.colored ? Color{1, 1, 1, color.a} : color);
}

// With an outline, only that is added; the letters themselves follow in a later call.
static void AddLine(
    QuadMesh& mesh, const TextLayout& layout, const TextLayout::Line& line, Vector2 start, const Color& ownColor, const Outline* outline)
{
    int quarters = 0;
    if (outline) {
        const Vector2 distance = outline->GetEffectDistance();
        quarters = std::max(int(std::max(std::abs(distance.x), std::abs(distance.y)) * mesh.pixelsPerUnit * 4 + 0.5f), 1);
    }
    for (uint32_t i = line.first; i < line.end; i++) {
        const TextLayout::Character& character = layout.characters[i];
        const Color& tint = layout.tints[character.tint];
        Color color = character.tint ? tint.WithAlpha(tint.a * ownColor.a) : ownColor;
        if (outline) color = outline->GetEffectColor().WithAlpha(outline->GetEffectColor().a * color.a);
        if (character.face) AddLetter(mesh, character, start, color, quarters);
        else if (character.sprite && !outline) AddSprite(mesh, *layout.sprites[character.sprite], character, start, color);
    }
}

void Text::Populate(QuadMesh& mesh) const
{
    const TextLayout& layout = GetLayout();
    const Rect box = GetRectTransform().GetRect();
    mesh.isText = mesh.fitsScale = true;

    // Lines that stand out are left out, but never the first one. They don't count for the alignment either.
    std::span<const TextLayout::Line> lines = layout.lines;
    const auto shownHeight = [&] { return lines.back().y + lines.back().height; };
    if (m_verticalOverflow == VerticalOverflow::Truncate) {
        while (lines.size() > 1 && shownHeight() > box.height + 0.5f) lines = lines.first(lines.size() - 1);
    }

    const auto addLines = [&](const Outline* outline) {
        for (const TextLayout::Line& line : lines)
            AddLine(mesh, layout, line, StartOf(shownHeight(), line, box, m_alignment), GetColor(), outline);
    };
    for (Component* component : GetObject().ComponentsInPlace())
        if (const Outline* outline = AsRunning<Outline>(*component)) addLines(outline);
    addLines(nullptr);
}

Vector2 Text::GetCaretPosition(size_t character) const
{
    const TextLayout& layout = GetLayout();
    const TextLayout::Line* line = &layout.lines[0];
    for (const TextLayout::Line& next : layout.lines)
        if (next.begin <= character) line = &next;
    Vector2 start = StartOf(layout.height, *line, GetRectTransform().GetRect(), m_alignment);
    float x = 0;
    for (uint32_t i = line->first; i < line->end; i++) {
        const TextLayout::Character& c = layout.characters[i];
        x = c.x;
        if (c.source >= character) break;
        x += c.advance;
    }
    return {start.x + x, start.y + line->ascent - line->height};
}

size_t Text::GetCharacterAt(Vector2 localPoint) const
{
    const TextLayout& layout = GetLayout();
    Rect box = GetRectTransform().GetRect();
    const TextLayout::Line* line = &layout.lines[0];
    for (const TextLayout::Line& next : layout.lines)
        if (localPoint.y <= StartOf(layout.height, next, box, m_alignment).y + next.ascent) line = &next;
    float start = StartOf(layout.height, *line, box, m_alignment).x;
    for (uint32_t i = line->first; i < line->end; i++) {
        const TextLayout::Character& c = layout.characters[i];
        if (localPoint.x < start + c.x + c.advance / 2) return c.source;
    }
    // The end of a wrapped line is also the beginning of the next one, where the caret would jump to.
    bool wrapped = line != &layout.lines.back() && line[1].begin == line->finish && line->first < line->end;
    return wrapped ? layout.characters[line->end - 1].source : line->finish;
}

std::string Text::Literal(std::string_view text)
{
    std::string literal;
    for (char c : text) {
        literal += c;
        if (c == '<') literal += "\u2060"; // a mark without width: no tag begins like that
    }
    return literal;
}
