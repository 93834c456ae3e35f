#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CharacterFilter.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/support/ScreenTest.h"

struct ControlsTest : ScreenTest {
    InputField& AddField()
    {
        SceneObject& object = AddBox("field", {0, 0, 200, 40});
        InputField& field = object.AddComponent<InputField>();
        field.label = &Add("text", {0, 0, 200, 40}, &object).AddComponent<Text>();
        field.placeholder = &Add("placeholder", {0, 0, 200, 40}, &object).AddComponent<Text>();
        return field;
    }
    void Type(std::string_view text)
    {
        Input::Type(text);
        Frames(1);
    }
    void Stroke(Key key, Key with = Key::None)
    {
        Input::KeyDown(with);
        Input::KeyDown(key);
        Input::KeyUp(key);
        Input::KeyUp(with);
        Frames(1);
    }
};

class Shop : public Component {
    COMPONENT(Shop, Component)
public:
    void Buy(int amount) { bought += amount; }
    int bought = 0;
};
DESCRIBE(Shop) { OPERATIONS(Buy) }

TEST_F(ControlsTest, AButtonShowsItsStateAndCallsWhatIsBound)
{
    Button& button = AddBox("button", {0, 0, 100, 100}).AddComponent<Button>();
    Shop& shop = Add("shop", {0, 0, 1, 1}).AddComponent<Shop>();
    button.onClick.Add({&shop, "Buy", {3}, true});
    int clicks = 0;
    button.clicked += [&] { ++clicks; };

    Input::TouchDown(0, {50, 50});
    Seconds(0.2);
    EXPECT_EQ(button.GetState(), ControlState::Pressed);
    EXPECT_EQ(button.targetGraphic->GetTint(), button.colors.pressed);
    Input::TouchUp(0, {50, 50});
    Seconds(0.2);
    EXPECT_EQ(button.targetGraphic->GetTint(), button.colors.normal);
    EXPECT_EQ(shop.bought, 3);
    EXPECT_EQ(clicks, 1);

    button.SetInteractable(false);
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(button.GetState(), ControlState::Disabled);
    button.onClick[0].enabled = false;
    button.Click(); // code may
    EXPECT_EQ(shop.bought, 3);
    EXPECT_EQ(clicks, 2);

    button.SetInteractable(true);
    canvas->AddComponent<CanvasGroup>().SetInteractable(false);
    Tap({50, 50});
    EXPECT_EQ(clicks, 2);
}

TEST_F(ControlsTest, OfAGroupOneToggleIsOn)
{
    ToggleGroup& group = Add("group", {0, 0, 1, 1}).AddComponent<ToggleGroup>();
    std::vector<Toggle*> toggles;
    for (float x : {0.0f, 100.0f, 200.0f}) {
        toggles.push_back(&AddBox("toggle", {x, 0, 100, 100}).AddComponent<Toggle>());
        toggles.back()->SetGroup(&group);
    }
    auto chosen = [&] {
        return std::string{char('0' + toggles[0]->IsOn()), char('0' + toggles[1]->IsOn()), char('0' + toggles[2]->IsOn())};
    };
    toggles[0]->SetOn(true);
    EXPECT_EQ(chosen(), "100");
    Tap({250, 50});
    EXPECT_EQ(chosen(), "001");
    Tap({250, 50}); // one always stays on
    EXPECT_EQ(chosen(), "001");
    group.ChooseNone();
    EXPECT_EQ(chosen(), "000");
}

TEST_F(ControlsTest, ASliderFollowsFingerAndCode)
{
    SceneObject& object = AddBox("slider", {0, 0, 200, 20});
    Slider& slider = object.AddComponent<Slider>();
    slider.SetFill(&Add("fill", {0, 0, 0, 20}, &object).GetRectTransform());
    slider.SetLimits(0, 10);
    slider.SetWholeNumbers(true);
    std::string heard;
    slider.changed += [&](float value) { heard += std::to_string(int(value)) + " "; };
    slider.SetValue(99);
    slider.SetValue(10);
    Drag({100, 10}, {150, 10}, 1);
    EXPECT_EQ(heard, "10 5 8 ");
    EXPECT_FLOAT_EQ(PlaceOf(slider.GetFill()->GetObject()).width, 160);

    slider.SetValue(NAN); // a progress of 0 of 0
    EXPECT_EQ(slider.GetValue(), 0);
}

TEST_F(ControlsTest, ADropDownOpensInFrontAndClosesWithAChoice)
{
    SceneObject& object = AddBox("drop-down", {0, 0, 200, 40});
    SceneObject& list = AddBox("list", {0, 40, 200, 200}, &object);
    SceneObject& option = AddBox("option", {0, 0, 200, 40}, &list);
    option.AddComponent<Button>();
    Add("label", {0, 0, 200, 40}, &option).AddComponent<Text>();
    DropDown& dropDown = object.AddComponent<DropDown>();
    dropDown.list = &list;
    dropDown.option = &option;
    dropDown.SetOptions({"one", "two"});
    int clicksBehind = 0;
    AddBox("behind", {0, 40, 540, 900}).AddComponent<Button>().clicked += [&] { ++clicksBehind; };

    Tap({100, 20});
    ASSERT_TRUE(dropDown.IsOpen());
    Tap({100, 60}); // the last option stands over the others
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_EQ(dropDown.GetValue(), 1);
    Tap({100, 20});
    Tap({500, 800}); // beside the list
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_EQ(clicksBehind, 0);
}

class NoSurrogates : public Component, public CharacterFilter {
    COMPONENT(NoSurrogates, Component)
public:
    char16_t FilterCharacter(const std::string&, int, char16_t added) override { return added >= 0xD800 && added < 0xE000 ? 0 : added; }
};
DESCRIBE(NoSurrogates) {}

TEST_F(ControlsTest, AFieldIsEditedWithKeys)
{
    InputField& field = AddField();
    std::string ended;
    field.ended += [&](const std::string& text) { ended = text; };
    Type("x");
    EXPECT_EQ(field.GetText(), "") << "not focused";
    Tap({10, 10});
    ASSERT_TRUE(field.IsFocused());
    field.SetLimit(8);
    Type("Grüße 👋 you");
    EXPECT_EQ(field.GetText(), "Grüße 👋") << "the limit counts UTF-16 units";
    EXPECT_FALSE(field.placeholder->IsComponentEnabled());
    Stroke(Key::Backspace);
    EXPECT_EQ(field.GetText(), "Grüße ");
    field.AddFilter(&field.GetObject().AddComponent<NoSurrogates>());
    Type("👋é");
    EXPECT_EQ(field.GetText(), "Grüße é");
    Stroke(Key::Home);
    Stroke(Key::Right, Key::Shift);
    Type("g");
    EXPECT_EQ(field.GetText(), "grüße é");
    Stroke(Key::Return);
    EXPECT_FALSE(field.IsFocused());
    EXPECT_EQ(ended, "grüße é");

    field.Focus();
    Stroke(Key::A, Key::Control);
    Type("new");
    EXPECT_EQ(field.GetText(), "new");
    Stroke(Key::Escape);
    EXPECT_EQ(field.GetText(), "new") << "the back key of a phone only closes its keyboard";
    EXPECT_TRUE(field.WasCanceled());

    field.Focus();
    Tap({500, 500}); // a press elsewhere ends the editing
    EXPECT_FALSE(field.IsFocused());
}
