#include "engine/input/Input.h"
#include "engine/input/ScreenKeyboard.h"
#include "engine/render/Camera.h"
#include "engine/system/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/ScreenTest.h"
#include "ui/AndroidScreenHelper.h"
#include "ui/CamKeepAspecratio.h"
#include "ui/CanvasScalerFixed.h"
#include "ui/iPhoneXHelper.h"
#include "ui/IrregularScaleAnchorHelper.h"
#include "ui/SetCanvasBounds.h"
#include "ui/text/ContentSizeFitterMaxWidth.h"
#include "ui/text/InputFieldDisableEmoji_Android_R26.h"
#include "ui/text/InputFieldSlideScreen.h"
#include "ui/text/XmlBypass.h"

struct ScreenFittingTest : ScreenTest {
    ~ScreenFittingTest() override { SetScreen(540, 960); }
    static void SetScreen(int width, int height)
    {
        App::SetSize(width, height);
        SetCanvasBounds::IsIphoneX();
    }
};

TEST_F(ScreenFittingTest, TallScreensAreKnownByTheirProportions)
{
    SetScreen(1080, 1920);
    EXPECT_FALSE(SetCanvasBounds::isIPhoneX());
    SetScreen(1080, 2340);
    EXPECT_TRUE(SetCanvasBounds::isIPhoneX());
    EXPECT_NEAR(SetCanvasBounds::minWidth, 472.6, 0.1);
    EXPECT_NEAR(SetCanvasBounds::expectHeight, 1123.9, 0.1);
    EXPECT_NEAR(SetCanvasBounds::scaleCanvas, 0.61, 0.01);

    SceneObject& object = Add("other canvas", {0, 0, 1, 1});
    CanvasScaler& scaler = object.AddComponent<CanvasScaler>();
    object.AddComponent<SetCanvasBounds>();
    EXPECT_FLOAT_EQ(scaler.match, SetCanvasBounds::scaleCanvas);
    object.AddComponent<CanvasScalerFixed>();
    EXPECT_FLOAT_EQ(scaler.match, 0.6f);
}

TEST_F(ScreenFittingTest, HelpersChangeWhatTheyAreToldTo)
{
    SetScreen(1080, 2340);
    SceneObject& object = Add("thing", {10, 20, 100, 200});
    object.SetActive(false);
    auto& helper = object.AddComponent<AndroidScreenHelper>();
    helper.actionType = AndroidScreenHelper::ActionType::ChangeAnchoredPosition;
    helper.y = 40;
    object.SetActive(true);
    EXPECT_EQ(object.GetRectTransform().GetAnchoredPosition(), (Vector2{10, 40}));

    auto& tall = object.AddComponent<iPhoneXHelper>();
    tall.ChangeRectTransformSize();
    tall.ChangeRectTransformSize(); // counts from where it began
    EXPECT_NEAR(object.GetRectTransform().GetSize().y, 200 + (SetCanvasBounds::expectHeight - 1024) * 0.91, 0.01);
}

TEST_F(ScreenFittingTest, CamerasKeepTheirPicture)
{
    struct Case {
        int width, height;
        Rect viewport;
    };
    for (const Case& test : {Case{1000, 2000, {0, 0.0556f, 1, 0.8889f}}, {1080, 1920, {0, 0, 1, 1}}, {1125, 1000, {0.25f, 0, 0.5f, 1}}}) {
        SetScreen(test.width, test.height);
        SceneObject& object = Add("camera", {0, 0, 1, 1});
        Camera& camera = object.AddComponent<Camera>();
        object.AddComponent<CamKeepAspecratio>();
        Frames(1);
        EXPECT_NEAR(camera.GetViewport().x, test.viewport.x, 1e-3);
        EXPECT_NEAR(camera.GetViewport().y, test.viewport.y, 1e-3);
        EXPECT_NEAR(camera.GetViewport().width, test.viewport.width, 1e-3);
        EXPECT_NEAR(camera.GetViewport().height, test.viewport.height, 1e-3);
    }
}

TEST_F(ScreenFittingTest, ContentGrowsUpToAWidth)
{
    SceneObject& object = Add("bubble", {0, 0, 10, 10});
    LayoutElement& element = object.AddComponent<LayoutElement>();
    auto& fitter = object.AddComponent<ContentSizeFitterMaxWidth>();
    fitter.maxWidth = 300;
    for (auto [wanted, width] : {std::pair{450, 300}, {200, 200}}) {
        element.SetPreferredWidth(float(wanted));
        Frames(2);
        EXPECT_FLOAT_EQ(object.GetRectTransform().GetSize().x, float(width));
    }
}

TEST_F(ScreenFittingTest, MarginsKeepTheirProportions)
{
    SceneObject& parent = Add("parent", {0, 0, 200, 100});
    SceneObject& object = Add("child", {0, 0, 1, 1}, &parent);
    object.GetRectTransform().Stretch(20, 10, 40, 20);
    object.AddComponent<IrregularScaleAnchorHelper>();
    Frames(1);
    parent.GetRectTransform().SetSize({400, 50});
    Frames(1);
    EXPECT_EQ(PlaceOf(object), (Rect{40, 5, 280, 35}));
}

TEST_F(ScreenFittingTest, TheScreenSlidesAboveTheKeyboard)
{
    SceneObject& panel = Add("panel", {0, 0, 540, 960});
    auto addField = [&](float y) {
        SceneObject& object = AddBox("field", {0, y, 540, 50}, &panel);
        InputField& field = object.AddComponent<InputField>();
        field.label = &Add("text", {0, 0, 540, 50}, &object).AddComponent<Text>();
        return Ref<InputField>(&field);
    };
    Ref<InputField> low = addField(100), high = addField(800);
    auto& slide = panel.AddComponent<InputFieldSlideScreen>();
    slide.canvas = canvas->GetComponent<Canvas>();
    slide.inputFields = {low, high};
    ScreenKeyboard::SetSupported(true);
    ScreenKeyboard::SetHeight(400);
    low->Focus();
    Frames(2);
    EXPECT_TRUE(slide.isSliding());
    EXPECT_FLOAT_EQ(PlaceOf(low->GetObject()).y, 400);
    high->Focus();
    Frames(2);
    ScreenKeyboard::SetHeight(0);
    Frames(2);
    EXPECT_FALSE(slide.isSliding());
    EXPECT_FLOAT_EQ(PlaceOf(panel).y, 0);

    low->GetObject().AddComponent<InputFieldDisableEmoji_Android_R26>();
    Frames(1);
    low->Focus();
    Input::Type("é👋!");
    Frames(1);
    EXPECT_EQ(low->GetText(), "é!");
    ScreenKeyboard::SetSupported(false);
}

TEST(XmlBypass, ReadsTypedValues)
{
    struct Case {
        std::string text;
        bool boolean;
        int number;
    };
    for (const Case& test : {Case{"TRUE", true, 0}, {"2", true, 2}, {"0", false, 0}, {"no", false, 0}, {"perhaps", true, 0}}) {
        XmlElement node = XmlBypass::ParseString("<v>" + test.text + "</v>");
        EXPECT_EQ(XmlBypass::GetBoolean(&node, true), test.boolean) << test.text;
        EXPECT_EQ(XmlBypass::GetInt(&node, 7), test.number) << test.text;
    }
    EXPECT_EQ(XmlBypass::GetString(nullptr, "none"), "none");
}
