/*
 * Checks text layout first through TextLayout alone, then through the Text component on a scene
 * object. The table lays out short strings and compares the broken lines, with widths given in
 * measured letters instead of pixels. The component's preferred sizes, line count, fitted size and
 * caret are checked against one another, so few numbers depend on the font. The last test uses a
 * font whose files don't exist.
 */
#include "engine/render/Face.h"
#include "engine/render/Font.h"
#include "engine/render/TextLayout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/TestRun.h"

#include <algorithm>

// The lines as a reader sees them.
static std::string Lines(const TextLayout& layout)
{
    std::string all;
    for (const TextLayout::Line& line : layout.lines) {
        // The bar goes before each line but the first, so "one\ntwo\n" with its empty third line
        // reads "one|two|".
        if (&line != layout.lines.data()) all += "|";
        for (uint32_t i = line.first; i < line.end; i++)
            all += layout.characters[i].code < 128 ? std::string(1, char(layout.characters[i].code)) : "#";
    }
    return all;
}

TEST(Label, WrapsAndReadsTags)
{
    // Width 0 means no wrapping, so only newlines break those cases. A tag that is unknown,
    // unpaired or has an unusable value stays in the text as typed.
    struct {
        const char *text, *lines;
        float width; // in letters of "m"
    } cases[] = {
        {"plain", "plain", 0},
        {"one two", "one |two", 4},
        {"one\ntwo\n", "one|two|", 0},
        {"mmmmmmmm", "mmm|mmm|mm", 3.2f},
        {"mm-mm", "mm-|mm", 3.5f},
        {"m 1-mm", "m |1-mm", 3.5f}, // "3-Sterne-Bronze" stays together
        {"m  mm", "m  |mm", 2.2f},
        {"勝利の報酬", "##|##|#", 2.5f},
        {"勝利、報", "#|##|#", 2.5f}, // no line begins with a comma
        {"a<b>b</b>c", "abc", 0},
        {"a<COLOR=red>b</Color>c", "abc", 0},
        {"<size=20><i>b</i></size>", "b", 0},
        {"<b><i><size=9>a</size></i>b</b>c", "abc", 0},
        {"<size=0>a</size>", "<size=0>a</size>", 0},
        {"a < b > c", "a < b > c", 0},
        {"<b>open", "<b>open", 0},
        {"shut</b>", "shut</b>", 0},
        {"<blink>x</blink>", "<blink>x</blink>", 0},
        {"<color=nocolor>x</color>", "<color=nocolor>x</color>", 0},
        {"<sprite=Star>!", "#!", 0},
        {"<sprite=Nothing>", "<sprite=Nothing>", 0},
        {"\xff\xc3", "##", 0}, // broken UTF-8
        {"", "", 0},
    };
    TextStyle style{.font = Font::Default(), .size = 20};
    TextLayout layout;
    // Measured before the loop sets a width. With 3.2 letters of room three "m" fit and a fourth
    // doesn't, so eight of them break as 3, 3 and 2.
    layout.Set("m", style);
    float letter = layout.width;
    for (const auto& c : cases) {
        style.width = c.width * letter;
        layout.Set(c.text, style);
        EXPECT_EQ(Lines(layout), c.lines) << c.text;
    }
    layout.Set(Text::Literal("<b>x</b>"), {.font = Font::Default()});
    EXPECT_EQ(Lines(layout), "<b>x</b>");
}

TEST(Label, MeasuresFitsAndFindsTheCaret)
{
    TestRun run;
    Text& text = SceneObject::MakeUI("Label").AddComponent<Text>();
    text.GetRectTransform().SetSizeDelta({200, 50});
    text.SetText("Iron Duchess");
    text.SetFontSize(40);
    EXPECT_NEAR(text.GetPreferredWidth("Iron Duchess", 80), text.GetPreferredWidth() * 2, 0.1f);
    EXPECT_GT(text.GetPreferredWidth(), 200);
    EXPECT_EQ(text.GetLineCount(), 2);
    // The height of a single "x" is one line, and the text wraps to two.
    EXPECT_NEAR(text.GetPreferredHeight(), text.GetPreferredHeight("x", 40, 200) * 2, 0.1f);

    // A text is as wide as it says: given that width it doesn't wrap.
    text.GetRectTransform().SetWidth(text.GetPreferredWidth());
    EXPECT_EQ(text.GetLineCount(), 1);

    text.GetRectTransform().SetSizeDelta({100, 50});
    text.SetHorizontalOverflow(Text::HorizontalOverflow::Overflow);
    text.SetFitted(true);
    int size = text.GetShownSize();
    // The fitted size is the largest whole one: it fits into 100 and the next one doesn't.
    EXPECT_LE(text.GetPreferredWidth("Iron Duchess", size), 100);
    EXPECT_GT(text.GetPreferredWidth("Iron Duchess", size + 1), 100);
    // The minimum wins over the fit, even though the text is then too wide.
    text.SetMinSize(size + 5);
    EXPECT_EQ(text.GetShownSize(), size + 5);

    text.SetFitted(false);
    text.SetText("ab\ncd");
    // Five characters, the newline included, have six caret places; 5 is the one after "d".
    for (size_t i = 0; i <= 5; i++) {
        Vector2 caret = text.GetCaretPosition(i);
        EXPECT_EQ(text.GetCharacterAt({caret.x + 0.5f, caret.y + 5}), i) << i;
    }
}

TEST(Label, AMissingFontIsReportedOnceAndReplaced)
{
    TestRun run;
    static constexpr FontLook kNowhere{"no/such.ttf", "no/such.ttf", "no/such.ttf", "no/such.ttf"};
    TextStyle style{.font = New<Font>("Nowhere", kNowhere), .size = 20};
    TextLayout layout;
    layout.Set("Still readable", style);
    EXPECT_GT(layout.width, 50);
    EXPECT_TRUE(layout.characters[0].face->Has('S'));
    run.ExpectError("no/such.ttf cannot be opened");
    // Four looks name the same file, yet the log may mention it once only.
    EXPECT_EQ(
        std::count_if(run.Log().begin(), run.Log().end(), [](const std::string& line) { return line.find("such.ttf") != line.npos; }), 1);
}
