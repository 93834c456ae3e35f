#include "engine/ui/Text.h"

#include "engine/render/Atlas.h"
#include "engine/render/Face.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"
#include "engine/render/TextLayout.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(Text)
{
    FIELDS(m_text, m_fontSize, m_minSize, m_maxSize, m_lineSpacing, m_style, m_alignment, m_horizontalOverflow, m_verticalOverflow, m_tags,
        m_fitted)
    FIELD(m_font).Optional();
}

// Layouts ask for the same sizes again and again.
struct Text::Cache {
    TextLayout layout;
    std::string text;
    TextStyle style;
    Vector2 box;
    int shownSize = 0;
    bool fitted = false;

    struct Measured {
        std::string text;
        TextStyle style;
        Vector2 size;
    } measured[4];
    int oldest = 0;
};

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

const TextLayout& Text::GetLayout() const
{
    Cache& cache = *m_cache;
    Vector2 box = GetRectTransform().GetSize();
    TextStyle style = MakeStyle(m_fitted ? m_maxSize : m_fontSize, box.x);
    bool same =
        cache.shownSize && cache.fitted == m_fitted && cache.text == m_text && cache.style == style && (!m_fitted || cache.box == box);
    if (same) return cache.layout;
    cache.text = m_text;
    cache.style = style;
    cache.box = box;
    cache.fitted = m_fitted;
    cache.shownSize = int(style.size);
    cache.layout.Set(m_text, style);
    if (!m_fitted) return cache.layout;

    auto fits = [&] { return cache.layout.height <= box.y + 0.01f && cache.layout.width <= box.x + 0.01f && !cache.layout.brokeWord; };
    int low = std::min(m_minSize, m_maxSize), high = m_maxSize; // the answer lies between, both included
    if (fits()) low = high;
    while (low < high) {
        int middle = (low + high + 1) / 2;
        style.size = float(std::max(middle, 1));
        cache.layout.Set(m_text, style);
        if (fits()) low = middle;
        else high = middle - 1;
    }
    cache.shownSize = std::max(low, 1);
    style.size = float(cache.shownSize);
    cache.layout.Set(m_text, style);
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
static Vector2 StartOf(const TextLayout& layout, const TextLayout::Line& line, const Rect& box, TextAnchor alignment)
{
    float across = float(int(alignment) % 3) / 2, down = float(int(alignment) / 3) / 2;
    return {box.x + (box.width - line.width) * across, box.Top() - (box.height - layout.height) * down - line.y - line.ascent};
}

void Text::Populate(QuadMesh& mesh) const
{
    const TextLayout& layout = GetLayout();
    Rect box = GetRectTransform().GetRect();
    mesh.isText = mesh.fitsScale = true;

    // Lines that stand out below or above are left out, but never all.
    auto isShown = [&](const TextLayout::Line& line) {
        if (m_verticalOverflow == VerticalOverflow::Overflow || layout.height <= box.height + 0.5f) return true;
        return &line == layout.lines.data() || line.y + line.height <= box.height + 0.5f;
    };
    TextLayout shown; // what is left out does not count for the alignment
    shown.height = 0;
    for (const TextLayout::Line& line : layout.lines)
        if (isShown(line)) shown.height = line.y + line.height;

    float pixels = mesh.pixelsPerUnit, unit = 1 / std::max(pixels, 1e-4f);
    auto addLetters = [&](int outline, const Color* onlyColor) {
        for (const TextLayout::Line& line : layout.lines) {
            if (!isShown(line)) continue;
            Vector2 start = StartOf(shown, line, box, m_alignment);
            float baseLine = std::round(start.y * pixels);
            for (uint32_t i = line.first; i < line.end; i++) {
                const TextLayout::Character& c = layout.characters[i];
                Color color = c.tint ? layout.tints[c.tint].WithAlpha(layout.tints[c.tint].a * GetColor().a) : GetColor();
                if (onlyColor) color = onlyColor->WithAlpha(onlyColor->a * color.a);
                if (c.sprite && !onlyColor) {
                    Rect place{start.x + c.x, start.y - c.size * 0.15f, c.advance, c.size};
                    const Sprite& sprite = *layout.sprites[c.sprite];
                    mesh.Add(Atlas::Place(sprite, 1, c.size * pixels / sprite.GetRect().height), place, color);
                }
                if (!c.face) continue;
                float wanted = c.size * pixels, pen = (start.x + c.x) * pixels, whole = std::floor(pen);
                int size = std::clamp(int(wanted + 0.5f), 1, Face::kLargestSize);
                const Glyph& glyph = c.face->GetGlyph(c.code, size, int((pen - whole) * 4), outline, c.fakeBold);
                if (!glyph.area.page) continue;
                float grow = wanted > Face::kLargestSize ? wanted / Face::kLargestSize : 1;
                Rect place{(whole + glyph.place.x * grow) * unit, (baseLine + glyph.place.y * grow) * unit, glyph.place.width * grow * unit,
                    glyph.place.height * grow * unit};
                mesh.Add(glyph.area, place, glyph.colored ? Color{1, 1, 1, color.a} : color);
            }
        }
    };
    for (Component* component : GetObject().ComponentsInPlace()) {
        auto* outline = component->IsComponentRunning() ? static_cast<Outline*>(KindOf<Outline>().In(*component)) : nullptr;
        if (!outline) continue;
        Vector2 distance = outline->GetEffectDistance();
        addLetters(std::max(int(std::max(std::abs(distance.x), std::abs(distance.y)) * pixels * 4 + 0.5f), 1), &outline->GetEffectColor());
    }
    addLetters(0, nullptr);
}

Vector2 Text::GetCaretPosition(size_t character) const
{
    const TextLayout& layout = GetLayout();
    const TextLayout::Line* line = &layout.lines[0];
    for (const TextLayout::Line& next : layout.lines)
        if (next.begin <= character) line = &next;
    Vector2 start = StartOf(layout, *line, GetRectTransform().GetRect(), m_alignment);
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
        if (localPoint.y <= StartOf(layout, next, box, m_alignment).y + next.ascent) line = &next;
    float start = StartOf(layout, *line, box, m_alignment).x;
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
