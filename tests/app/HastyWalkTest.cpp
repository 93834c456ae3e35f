#include "engine/core/Random.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "tests/app/HomeFixture.h"

// A player who never waits: presses, goes back and goes home before the last change has ended. The same seed plays the same way.
struct Haste {
    int seed;
    int framesAtOnce; // of 1/60 s, that a slow machine leaves out
};
class HastyWalk : public HomeFixture, public testing::WithParamInterface<Haste> {
public:
    HastyWalk()
    {
        WaitForLeague();
        Random::Seed(uint64_t(GetParam().seed));
        Clock::StepBy(GetParam().framesAtOnce / 60.0);
    }

    void Pass(int frames) { Frames((frames + GetParam().framesAtOnce - 1) / GetParam().framesAtOnce); }
    void PressBack()
    {
        Input::KeyDown(Key::Escape);
        Pass(1);
        Input::KeyUp(Key::Escape);
    }
    // Whatever lies there gets the finger, as on a screen.
    void PressAnyButton()
    {
        List<Ref<Button>> buttons = FindEvery<Button>();
        // These leave the front end or the player's account.
        buttons.RemoveIf([](const Ref<Button>& button) {
            for (Ref<SceneObject> object = &button->GetObject(); object; object = object->GetParent())
                for (const char* word : {"Start", "Delete", "Yes", "Ok", "Accounts"})
                    if (object->GetName().find(word) != std::string::npos) return true;
            return false;
        });
        if (buttons.empty()) return;
        const Ref<Button> button = buttons[size_t(Random::Below(buttons.Count()))];
        const Vector2 point = ToScreenPoint(button->GetObject(), Vector3(button->GetObject().GetRectTransform().GetRect().Center()));
        Input::TouchDown(0, point);
        Pass(1);
        Input::TouchUp(0, point);
    }
    void ReturnHome()
    {
        Settle();
        const auto isCovered = [this] {
            return TopScreen() != "frontEnd_main_menu_root" || IsShown("Buttons/Ok") || IsShown("Buttons/No");
        };
        for (int i = 0; i < 20 && isCovered(); i++) {
            PressBack();
            Settle();
        }
    }
};

TEST_P(HastyWalk, AlwaysFindsAWayOn)
{
    for (int round = 0; round < 4; round++) {
        for (int i = 0; i < 25; i++) {
            if (Random::Below(3) == 0) PressBack();
            else PressAnyButton();
            Pass(1 + Random::Below(20));
        }
        ReturnHome();
        ASSERT_EQ(TopScreen(), "frontEnd_main_menu_root") << "after round " << round;
        for (int press = 0; press < 2 && TopScreen() != "frontEnd_player_profile_r34"; press++) { // the first may close a tip
            Press("Panel/Player");
            Settle();
        }
        ASSERT_EQ(TopScreen(), "frontEnd_player_profile_r34") << "the home no longer answers, after round " << round;
        ReturnHome();
    }
}

INSTANTIATE_TEST_SUITE_P(Players, HastyWalk, testing::Values(Haste{1, 1}, Haste{2, 1}, Haste{3, 5}, Haste{4, 5}));
