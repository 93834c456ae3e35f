/*
 * Runs small UI pieces in a test scene: countdown labels, a loading text, a fader, image particles
 * and a spring. Make builds a widget from the template that bears its class's name, and Frames,
 * Seconds and Until let the scene run between the checks. The counter calls is raised by the
 * shared callback, so the number expected grows from widget to widget within a test.
 */
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/ScreenTest.h"
#include "ui/effects/FauxParticleSystem.h"
#include "ui/text/CountdownController_R44.h"
#include "ui/text/CountDownTimerWithAction.h"
#include "ui/text/LoadingTextController_R33.h"
#include "ui/text/TimerScript_R53.h"
#include "ui/tweens/CanvasFader.h"
#include "ui/tweens/ZQXSpring.h"

class WidgetsTest : public ScreenTest {
public:
    // From the default template, so that all parts are there.
    template <class T>
    T& Make()
    {
        // The found component is dereferenced at once, so T needs a template of its own name that
        // contains a T.
        return *Instantiate(Template::Load(ClassOf<T>().Name()), canvas)->template GetComponentBelow<T>();
    }
    // Inactive labels count too, so the text can be read while a widget hides it; there must be at
    // least one Text.
    std::string TextIn(Component& widget) { return widget.GetComponentsBelow<Text>(Inactive::Include).back()->GetText(); }
    int calls = 0;
    Callback<> call = [this] { ++calls; };
};

TEST_F(WidgetsTest, DurationsAreShort)
{
    // Units that are zero drop out, except that 0 itself gives "00s": 90000 is 86400 + 3600, hence
    // "01d 01h".
    const std::pair<int64_t, const char*> cases[] = {
        {0, "00s"}, {59, "59s"}, {60, "01m"}, {61, "01m 01s"}, {3600, "01h"}, {3660, "01h 01m"}, {90000, "01d 01h"}, {864000, "10d"}};
    for (auto& [seconds, text] : cases) EXPECT_EQ(PlayerInfoScript::BuildSeasonDaysString(seconds), text);
}

TEST_F(WidgetsTest, CountdownsCallBackOnce)
{
    CountdownController_R44& countdown = Make<CountdownController_R44>();
    countdown.timed += call;
    // The 2 counts from now, although the method speaks of an end time.
    countdown.SetEndTime(2);
    Frames(2);
    EXPECT_EQ(countdown.label->GetText(), "02s");
    Seconds(5);
    EXPECT_EQ(countdown.label->GetText(), "00s");
    EXPECT_EQ(calls, 1);

    TimerScript_R53& timer = Make<TimerScript_R53>();
    timer.SetPrefixFormat("Ends in {0}").SetCapTimeStr(true).Show(2.5f, call);
    EXPECT_EQ(TextIn(timer), "Ends in 02S");
    Seconds(3);
    EXPECT_EQ(calls, 2);
    timer.Show(TFUtils::EpochTime() - 1, call); // over: hidden, and nobody is called
    Seconds(1);
    EXPECT_EQ(calls, 2);

    CountDownTimerWithAction& action = Make<CountDownTimerWithAction>();
    // An end that is reached already still calls back here, unlike in the timer above, so 2
    // becomes 3.
    action.SetTime(TFUtils::EpochTime(), call);
    Frames(3);
    EXPECT_EQ(calls, 3);
}

TEST_F(WidgetsTest, DotsMoveWhileTheGameStands)
{
    Clock::SetScale(0);
    LoadingTextController_R33& loading = Make<LoadingTextController_R33>();
    std::string seen;
    // The text is read before each wait: none, one, two, three dots, then none again.
    for (int i = 0; i < 5; ++i, Seconds(1)) seen += std::to_string(TextIn(loading).size());
    EXPECT_EQ(seen, "01230");
    Clock::SetScale(1);
}

TEST_F(WidgetsTest, AFaderLeavesNothingBehind)
{
    SceneObject& box = AddBox("Box", {0, 0, 10, 10});
    CanvasFader& fader = box.AddComponent<CanvasFader>();
    fader.FadeStart(0.5f);
    Seconds(0.6);
    EXPECT_EQ(box.GetComponent<CanvasGroup>()->GetAlpha(), 0);
    // When the fade is over, fader refers to a removed component; ask box instead.
    fader.FadeBackIn(0.5f);
    Seconds(0.6);
    EXPECT_FALSE(box.GetComponent<CanvasGroup>() || box.GetComponent<CanvasFader>());
}

TEST_F(WidgetsTest, ParticlesFlyAndEnd)
{
    Random::Seed(1);
    SceneObject& emitter = Add("Emitter", {100, 100, 10, 10});
    // Inactive while the fields are filled, so that the system starts with them.
    emitter.SetActive(false);
    FauxParticleSystem& system = emitter.AddComponent<FauxParticleSystem>();
    system.sourceParticles = {AddBox("Source", {0, 0, 8, 8}, &emitter).GetComponent<Image>()};
    system.delayRange = {0.2f, 0.5f};
    system.lifetimeRange = {1, 2};
    system.isTweenPos = system.isTweenAlpha = system.WarmUp = true;
    system.posYAmp = {0, 100};
    system.alphaAmp = {1, 0};
    emitter.SetActive(true);
    Frames(1);
    ASSERT_EQ(system.Particles().Count(), 10);
    auto flying = [&] {
        int count = 0;
        for (const Ref<Image>& particle : system.Particles()) count += particle->GetObject().IsActive();
        return count;
    };
    EXPECT_GE(flying(), 8); // as if it had run before
    Seconds(3);
    EXPECT_GE(flying(), 2);
    EXPECT_LE(flying(), 10);

    system.DieOutCount = 3;
    EXPECT_TRUE(Until([&] { return !emitter.IsActiveItself(); }, 10));
    // Only the source image is left; the next activation fills the pool again.
    EXPECT_EQ(emitter.ChildCount(), 1);
    emitter.SetActive(true);
    EXPECT_EQ(system.Particles().Count(), 10);
}

TEST_F(WidgetsTest, ASpringSwingsAndComesToRest)
{
    ZQXSpring& spring = SceneObject::Make("Spring").AddComponent<ZQXSpring>();
    spring.AddForce(10);
    EXPECT_TRUE(Until([&] { return spring.GetPosition() > 0; }, 1));
    EXPECT_TRUE(Until([&] { return spring.GetPosition() < 0; }, 2));
    Seconds(20);
    // An exact zero: the spring has to settle, not merely come close.
    EXPECT_EQ(spring.GetPosition(), 0);
}
