#pragma once
#include "engine/ui/Graphic.h"

#include <string>
#include <string_view>

class Font;
struct TextLayout;
struct TextStyle;

ENUM(TextAnchor, UpperLeft = 0, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)

// Text on a canvas. With tags on, these work, in any letter case:
//     <color=red> <color=#RRGGBBAA> <size=30> <b> <i>, closed by </color> and so on, and <sprite=name>.
// Unknown and unclosed ones are shown as they stand.
class Text : public Graphic {
    COMPONENT(Text, Graphic)
public:
    ENUM_IN_CLASS(Style, Normal = 0, Bold, Italic, BoldAndItalic)
    ENUM_IN_CLASS(HorizontalOverflow, Wrap = 0, Overflow)
    ENUM_IN_CLASS(VerticalOverflow, Truncate = 0, Overflow)

    Text();
    ~Text() override;

    const std::string& GetText() const { return m_text; }
    void SetText(std::string_view text);
    const Ptr<Font>& GetFont() const { return m_font; }
    void SetFont(Ptr<Font> font) { Resize(m_font, font); }
    int GetFontSize() const { return m_fontSize; }
    void SetFontSize(int size) { Resize(m_fontSize, size); }
    TextAnchor GetAlignment() const { return m_alignment; }
    void SetAlignment(TextAnchor alignment) { Change(m_alignment, alignment); }
    HorizontalOverflow GetHorizontalOverflow() const { return m_horizontalOverflow; }
    void SetHorizontalOverflow(HorizontalOverflow overflow) { Resize(m_horizontalOverflow, overflow); }
    void SetTags(bool tags) { Resize(m_tags, tags); }

    // The largest size between two limits at which all of it fits the rectangle.
    void SetFitted(bool fitted) { Resize(m_fitted, fitted); }
    int GetMinSize() const { return m_minSize; }
    void SetMinSize(int size) { Resize(m_minSize, size); }
    void SetMaxSize(int size) { Resize(m_maxSize, size); }
    int GetShownSize() const; // after fitting

    float GetPreferredWidth() const override;  // on one line, whatever the rectangle
    float GetPreferredHeight() const override; // wrapped at the present width, if it wraps
    float GetPreferredWidth(std::string_view text, int fontSize) const;
    float GetPreferredHeight(std::string_view text, int fontSize, float width) const;
    int GetLineCount() const;
    // Where the caret stands before a character, at the foot of its line, and the character nearest to a point.
    // Both count bytes of the text.
    Vector2 GetCaretPosition(size_t character) const;
    size_t GetCharacterAt(Vector2 localPoint) const;

    // Keeps the tags in other people's texts from working.
    static std::string Literal(std::string_view text);

protected:
    void Populate(QuadMesh& mesh) const override;

private:
    struct Cache;
    TextStyle MakeStyle(int fontSize, float width) const;
    const TextLayout& GetLayout() const;

    std::string m_text;
    Ptr<Font> m_font;
    int m_fontSize = 14, m_minSize = 10, m_maxSize = 40;
    float m_lineSpacing = 1;
    Style m_style = Style::Normal;
    TextAnchor m_alignment = TextAnchor::UpperLeft;
    HorizontalOverflow m_horizontalOverflow = HorizontalOverflow::Wrap;
    VerticalOverflow m_verticalOverflow = VerticalOverflow::Truncate;
    bool m_tags = true, m_fitted = false;
    std::unique_ptr<Cache> m_cache;
};
