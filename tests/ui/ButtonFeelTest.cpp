/*
 * Touches a button with simulated fingers and checks how its helper components answer in scale,
 * sprite and colour, and how a gesture is told apart. The fixture provides one button; each test
 * adds the component it needs and then steps frames or seconds, since the effects are applied over
 * time. A finger put down stays down until TouchUp, so every press has to be ended before the next
 * begins.
 */
#include "engine/input/Input.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "tests/support/ScreenTest.h"
#include "ui/ButtonColorController.h"
#include "ui/SimpleGestureDetection.h"
#include "ui/UIButtonScale.h"
#include "ui/UIButtonSpriteSwap.h"

struct ButtonFeelTest : ScreenTest {
    float Scale() const { return button->GetTransform().GetLocalScale().x; }
    // The box runs from 100 to 200 both ways, so a touch at 150, 150 hits its middle. `control` is
    // built from `button` and must be declared after it.
    Ref<SceneObject> button = &AddBox("button", {100, 100, 100, 100});
    Ref<Button> control = &button->AddComponent<Button>();
};

TEST_F(ButtonFeelTest, AHeldButtonShrinks)
{
    auto& press = button->AddComponent<UIButtonScale>();
    SceneObject& icon = Add("icon", {0, 0, 10, 10});
    icon.GetTransform().SetLocalScale({2, 2, 2});
    // Further objects shrink in proportion to their own scale: the icon goes from 2 to 1.8, not to
    // 0.9. An empty entry in the list is passed over.
    press.SetAdditionalScaleObjects({&icon.GetTransform(), nullptr});
    Input::TouchDown(0, {150, 150});
    Frames(4);
    EXPECT_LT(Scale(), 1);
    EXPECT_GT(Scale(), 0.9f);
    Seconds(0.1);
    EXPECT_FLOAT_EQ(Scale(), 0.9f);
    EXPECT_FLOAT_EQ(icon.GetTransform().GetLocalScale().x, 1.8f);

    Input::TouchDown(1, {160, 160}); // a second finger changes nothing
    Frames(1);
    Input::TouchUp(1, {160, 160});
    Frames(3);
    EXPECT_FLOAT_EQ(Scale(), 0.9f);
    Input::TouchUp(0, {150, 150});
    Seconds(0.2);
    EXPECT_FLOAT_EQ(Scale(), 1);

    // Without a duration the full effect is there after one frame.
    press.duration = 0;
    press.onlyScaleAdditionalObjects = true;
    Input::TouchDown(0, {150, 150});
    Frames(1);
    EXPECT_FLOAT_EQ(Scale(), 1);
    EXPECT_FLOAT_EQ(icon.GetTransform().GetLocalScale().x, 1.8f);
    // Switching the object off during a press must restore the scale at once, as it gets no more
    // frames to do so.
    button->SetActive(false);
    EXPECT_FLOAT_EQ(icon.GetTransform().GetLocalScale().x, 2);
    button->SetActive(true);
    Input::TouchUp(0, {150, 150});
    Frames(3);

    control->SetInteractable(false);
    Input::TouchDown(0, {150, 150});
    Frames(3);
    EXPECT_FLOAT_EQ(icon.GetTransform().GetLocalScale().x, 2);
}

TEST_F(ButtonFeelTest, SpritesFollowTheState)
{
    auto& swap = button->AddComponent<UIButtonSpriteSwap>();
    Ref<Image> image = swap.targetGraphic = button->GetComponent<Image>();
    swap.pressedSprite = Sprite::FindShape("Star");
    swap.highlightedSprite = Sprite::FindShape("Heart");
    swap.disabledSprite = Sprite::FindShape("Lock");
    Frames(1);
    EXPECT_FALSE(image->GetOverrideSprite());
    Input::TouchDown(0, {150, 150});
    Frames(1);
    EXPECT_EQ(image->GetOverrideSprite(), swap.pressedSprite);
    Input::TouchUp(0, {150, 150});
    Frames(2);
    EXPECT_EQ(image->GetOverrideSprite(), swap.highlightedSprite) << "still selected";
    control->SetInteractable(false);
    Frames(1);
    EXPECT_EQ(image->GetOverrideSprite(), swap.disabledSprite);
    control->SetInteractable(true);
    Frames(1);
    // Disabling also ended the selection, so the image returns to its own sprite and not to the
    // highlighted one.
    EXPECT_FALSE(image->GetOverrideSprite());
}

TEST_F(ButtonFeelTest, ColorsFadeWithTheButton)
{
    auto& colors = Add("colors", {0, 0, 1, 1}).AddComponent<ButtonColorController>();
    colors.mButton = control;
    colors.mImages = {button->GetComponent<Image>(), nullptr};
    colors.DisabledColor = {0, 0, 0, 1};
    Frames(1);
    control->SetInteractable(false);
    Seconds(0.1);
    // After 0.1 s the fade is half done and follows a sine: 1 - sin(45°) is about 0.29. The
    // tolerance leaves room for the length of a frame.
    EXPECT_NEAR(colors.mImages[0]->GetColor().r, 1 - std::sin(kPi / 4), 0.15);
    Seconds(0.15);
    EXPECT_EQ(colors.mImages[0]->GetColor(), colors.DisabledColor);

    for (bool interactable : {true, false}) { // a change during a fade takes as long as any other
        control->SetInteractable(interactable);
        Frames(1);
    }
    Seconds(0.1);
    EXPECT_NEAR(colors.mImages[0]->GetColor().r, 1 - std::sin(kPi / 4), 0.15);
}

TEST_F(ButtonFeelTest, AGestureIsOneClickOrOneSwipe)
{
    auto& gesture = AddBox("strip", {0, 500, 540, 100}).AddComponent<SimpleGestureDetection>();
    std::string heard;
    gesture.OnClick = [&] { heard += "click "; };
    gesture.OnSwipe = [&](float way) { heard += way > 0 ? "right " : "left "; };
    Frames(1);
    const Vector2 start{200, 550};
    // Only the sideways way counts: 1.5 is still a click, -2 is a swipe to the left, 80 one to the
    // right, and 40 straight up is a click again.
    for (Vector2 way : {Vector2{1.5f, 0}, {-2, 0}, {80, 10}, {0, 40}}) Drag(start, start + way, 3);
    EXPECT_EQ(heard, "click left right click ");
}
