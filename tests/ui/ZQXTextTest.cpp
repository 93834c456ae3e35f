/*
 * Checks how ZQXText picks its font size, text and colour, and how marker components on the same
 * object change that. Markers are attached before the label's first frame where they must take
 * part in its start; frames then pass before the results are read back. The outline is judged by
 * counting pixels of a captured screen. The last test needs no scene and compares the results of
 * HSVColorUtility with colours worked out by hand.
 */
#include "ui/text/ZQXText.h"

#include "core/Language.h"
#include "engine/render/Font.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/FieldReader.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "tests/support/Picture.h"
#include "tests/support/ScreenTest.h"
#include "ui/HSVColorUtility.h"
#include "ui/text/ZQXTextMaxWidthSize.h"
#include "ui/text/ZQXTextOutline.h"
#include "ui/text/ZQXTextOverrideTextColor.h"

struct ZQXTextTest : ScreenTest {
    // Not started yet: markers can be added.
    ZQXText& AddLabel(std::string_view text, Vector2 size, Text::HorizontalOverflow overflow, int fontSize = 41)
    {
        ZQXText& label = Add("label", {0, 0, size.x, size.y}).AddComponent<ZQXText>();
        label.SetFontSize(fontSize);
        label.SetHorizontalOverflow(overflow);
        label.SetText(text);
        return label;
    }
    // With kWrap the text breaks into lines and the height limits the size; with kOneLine the
    // width does.
    static constexpr auto kWrap = Text::HorizontalOverflow::Wrap, kOneLine = Text::HorizontalOverflow::Overflow;
};

TEST_F(ZQXTextTest, OneLineShrinksToTheWidth)
{
    ZQXText& label = AddLabel("Masked Challenger", {1000, 50}, kOneLine);
    Frames(1);
    EXPECT_EQ(label.GetFontSize(), 41);
    // Measured at the full size of 41, so half of it allows 41 / 2 = 20.5, cut to 20, and a tenth
    // would ask for about 4, where the minimum takes over.
    float width = label.GetPreferredWidth();
    label.GetRectTransform().SetWidth(width / 2);
    Frames(1);
    EXPECT_EQ(label.GetFontSize(), 20);
    label.GetRectTransform().SetWidth(width / 10);
    Frames(1);
    EXPECT_EQ(label.GetFontSize(), ZQXText::MIN_FONTSIZE);
    // An empty text has nothing to fit, so the size set at first comes back although the label is
    // still narrow.
    label.SetText("");
    Frames(1);
    EXPECT_EQ(label.GetFontSize(), 41);
}

TEST_F(ZQXTextTest, MarkersChangeTheFitting)
{
    const std::string text = "A disproportionately long word";
    // The function mark runs before the label's first frame, and what names the case when a check
    // fails.
    struct Case {
        const char* what;
        std::function<void(SceneObject&)> mark;
        std::function<bool(int)> expected;
    };
    // The box of 200 by 400 holds the text at 40 if the long word may be broken, so the first case
    // keeps its size and only the break check forces a smaller one.
    const Case cases[] = {
        {"the height fits already", [](SceneObject&) {}, [](int size) { return size == 40; }},
        {"no broken words", [](SceneObject& object) { object.AddComponent<ZQXTextBreakCheck>(); },
            [](int size) { return size < 40 && size >= 14; }},
        {"locked", [](SceneObject& object) { object.AddComponent<ZQXTextLockSize>(); }, [](int size) { return size == 40; }},
        {"locked, but no broken words",
            [](SceneObject& object) {
                object.AddComponent<ZQXTextLockSize>();
                object.AddComponent<ZQXTextBreakCheck>();
                // So narrow that the long word fits only below 14: both markers together go under
                // the bound that the break check alone keeps.
                object.GetRectTransform().SetWidth(30);
            },
            [](int size) { return size >= 1 && size < 14; }},
        {"a minimum of its own",
            [](SceneObject& object) {
                object.AddComponent<ZQXTextOverrideMinimumSize>();
                // Too small for the text at any usual size; the 8 is what the marker allows
                // without being configured.
                object.GetRectTransform().SetSize({40, 10});
            },
            [](int size) { return size == 8; }},
    };
    for (const Case& test : cases) {
        ZQXText& label = AddLabel(text, {200, 400}, kWrap, 40);
        test.mark(label.GetObject());
        Frames(2);
        EXPECT_TRUE(test.expected(label.GetFontSize())) << test.what << ": " << label.GetFontSize();
    }
}

TEST_F(ZQXTextTest, GrowsWithARowThatIsGivenItsHeightLater)
{
    // No height at all shrinks the text. Once the row has its height, the fitting must start again
    // from 40 and not from the shrunken size.
    ZQXText& label = AddLabel("Somebody needs help with a superstar", {200, 0}, kWrap, 40);
    Frames(2);
    EXPECT_LT(label.GetFontSize(), 40);
    label.GetRectTransform().SetSize({200, 400});
    Frames(1);
    EXPECT_EQ(label.GetFontSize(), 40);
}

TEST_F(ZQXTextTest, StartsTranslatedAndKeepsItsCapitals)
{
    Language::Restart();
    Language::CurrentLanguage(); // decides it
    // A text that begins with "!!" is a key: a known one is replaced at the start, an unknown one
    // stays as it is.
    ZQXText& translated = AddLabel("!!QUIT_GAME_TITLE", {500, 50}, kOneLine);
    ZQXText& plain = AddLabel("!!NO_SUCH_KEY", {500, 50}, kOneLine);
    // One letter can become two: ß turns into SS, so 16 letters give 17.
    ZQXText& capitals = AddLabel("Straßenkampf für", {500, 50}, kOneLine);
    capitals.GetObject().AddComponent<ZQXTextAllCaps>();
    Frames(1);
    EXPECT_FALSE(translated.GetText().starts_with("!!")) << translated.GetText();
    EXPECT_EQ(plain.GetText(), "!!NO_SUCH_KEY");
    EXPECT_EQ(capitals.GetText(), "STRASSENKAMPF FÜR");
    // Text that is set after the start must be capitalised as well.
    capitals.SetText("später");
    Frames(1);
    EXPECT_EQ(capitals.GetText(), "SPÄTER");
}

TEST_F(ZQXTextTest, ColorTagsGiveWayToOneColor)
{
    // Only complete colour tags are taken out. The bold tags, a colour tag without a value and a
    // lone "<" must survive.
    ZQXText& label = AddLabel("Win <color=#FF0000>three</color> fights <b>now</b> <color=> 1 < 2", {500, 50}, kOneLine);
    auto& paint = label.GetObject().AddComponent<ZQXTextOverrideTextColor>();
    paint.color = {0, 1, 0, 1};
    Frames(2);
    EXPECT_EQ(label.GetText(), "Win three fights <b>now</b> <color=> 1 < 2");
    EXPECT_EQ(label.GetColor(), paint.color);
}

TEST_F(ZQXTextTest, AWidthCapShrinksOnlyWhatIsTooLong)
{
    SceneObject& row = Add("row", {0, 0, 500, 50});
    row.AddComponent<HorizontalLayoutGroup>();
    SceneObject& object = Add("label", {0, 0, 10, 50}, &row);
    ZQXText& label = object.AddComponent<ZQXText>();
    label.SetFontSize(30);
    label.SetHorizontalOverflow(kOneLine);
    object.AddComponent<LayoutElement>();
    // Keeps the label's own fitting out of the way, so that a change of size can only come from
    // the cap.
    object.AddComponent<ZQXTextLockSize>();
    auto& cap = object.AddComponent<ZQXTextMaxWidthSize>();
    cap.mOriginFontSize = 30;
    label.SetText("Short");
    cap.OnTextChange(200);
    Frames(6);
    EXPECT_EQ(label.GetFontSize(), 30);
    label.SetText("A name that is by far too long for the row");
    // The 0 brings no new cap: the 200 from the call above still holds, as the width below shows.
    ZQXTextMaxWidthSize::OnTextChangeUtil(&label, 0);
    Frames(6);
    EXPECT_LT(label.GetFontSize(), 30);
    EXPECT_NEAR(PlaceOf(object).width, 200, 1);
    EXPECT_FALSE(cap.mUpdating);
}

TEST_F(ZQXTextTest, TheOutlineSurroundsTheLetters)
{
    ZQXText& label = AddLabel("OUTLINE", {540, 200}, kOneLine, 80);
    // The mask drops the top byte, and only full red counts; blended pixels at the edges of the
    // letters don't.
    auto countRed = [] {
        Ptr<Texture> picture = Screen::Capture();
        const std::vector<uint32_t>& pixels = picture->GetPixels();
        return std::count_if(pixels.begin(), pixels.end(), [](uint32_t pixel) { return (pixel & 0xffffff) == 0xff0000; });
    };
    Frames(2);
    // No red before the outline is there, so the red counted later comes from it.
    EXPECT_EQ(countRed(), 0);
    SceneObject& object = label.GetObject();
    // Switched off until the fields are read, so that the outline starts with its colour and size.
    object.SetActive(false);
    auto& outline = object.AddComponent<ZQXTextOutline>();
    FieldReader reader("", &object);
    reader.ReadFields(ClassOf<ZQXTextOutline>(), &outline, ValueMap{{"glowColor", "#FF0000"}, {"size", 4}});
    object.SetActive(true);
    Frames(2);
    EXPECT_GT(countRed(), 1000);
    KeepPicture("Outline");
}

TEST(HSVColorUtility, ChangesOneQualityAtATime)
{
    using HSV = HSVColorUtility;
    const Color red{1, 0, 0, 0.5f}, teal{0.2f, 0.6f, 0.5f, 0.8f};
    struct Case {
        const char* what;
        Color result, expected;
    };
    // Red has the value 1 already, so brightening by 0.5 takes saturation away instead and gives
    // {1, 0.5, 0.5}; the flag true also makes it opaque. The mixed colour keeps value 0.6 and
    // alpha 0.8 of teal. The tint is 0.4 / 0.5 = 0.8, which multiplied by the grey gives 0.4
    // again.
    const Case cases[] = {
        {"grey", HSV::HSVToRGB(0, 0, 0.5f), {0.5f, 0.5f, 0.5f, 1}},
        {"value as it is", HSV::adjustLumHSV(teal, 1), teal},
        {"darker by 0.5", HSV::ModulateLuminanceByPercent(red, -0.5f, false), {0.5f, 0, 0, 0.5f}},
        {"brighter, bleached and opaque", HSV::ModulateLuminanceByPercent(red, 0.5f, true), {1, 0.5f, 0.5f, 1}},
        {"half the value", HSV::ModulateLuminanceToValue(red, 0.5f), {0.5f, 0, 0, 0.5f}},
        {"no saturation", HSV::adjustSatHSV(red, 0), {1, 1, 1, 0.5f}},
        {"hue of red, value of teal", HSV::MixColorHueSat(teal, red), {0.6f, 0, 0, 0.8f}},
        {"value 0.3", HSV::adjustLumToGrayValue(red, 0.3f), {0.3f, 0, 0, 0.5f}},
        {"tint for grey 0.5", HSV::ModulateColorForGrayscale({0.4f, 0, 0, 1}, 0.5f), {0.8f, 0, 0, 1}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.what);
        EXPECT_NEAR(test.result.r, test.expected.r, 1e-5);
        EXPECT_NEAR(test.result.g, test.expected.g, 1e-5);
        EXPECT_NEAR(test.result.b, test.expected.b, 1e-5);
        EXPECT_NEAR(test.result.a, test.expected.a, 1e-5);
    }
    // The remainders of 7, 5 and 3 repeat together only after 105 steps, so the 100 colours all
    // differ. The first is black, which has no hue and must come back nevertheless.
    for (int i = 0; i < 100; ++i) {
        Color color{float(i % 7) / 7, float(i % 5) / 5, float(i % 3) / 3, 1};
        float H, S, V;
        HSV::RGBToHSV(color, H, S, V);
        Color back = HSV::HSVToRGB(H, S, V);
        // Different weights for the channels, so that two swapped ones don't cancel out in the
        // sum.
        EXPECT_NEAR(back.r + 2 * back.g + 4 * back.b, color.r + 2 * color.g + 4 * color.b, 1e-4);
    }
}
