#include "engine/animation/Tween.h"

#include "engine/core/Random.h"
#include "engine/core/Task.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "tests/support/TestRun.h"

struct TweenTest : EngineTest {
    SceneObject& object = SceneObject::Make("Card");
    std::string log;
    Callback<> Note(const char* text)
    {
        return [this, text] { log += text; };
    }
    std::string TakeLog() { return std::exchange(log, ""); }
    Vector3 Place() { return object.GetTransform().GetLocalPosition(); }
    ~TweenTest() override { DestroyNow(&object); }
};

TEST_F(TweenTest, RunsFromWhereItBeginsAndTells)
{
    Tween tween = Tween::LocalPosition(&object, {10, 0, 0}, 0.1f)
                      .With(Ease::Linear)
                      .After(0.1f)
                      .OnStart(Note("start "))
                      .OnEnd(Note("end "))
                      .OnOver(Note("over "));
    object.GetTransform().SetLocalPosition({4, 1, 0});
    Frames(5);
    EXPECT_EQ(TakeLog(), "");
    Frames(4);
    EXPECT_NEAR(Place().x, 7, 0.01f);
    EXPECT_NEAR(Place().y, 0.5f, 0.01f);
    Frames(3);
    EXPECT_EQ(TakeLog(), "start end over ");
    EXPECT_EQ(Place(), Vector3(10, 0, 0));
    EXPECT_FALSE(tween);
}

TEST_F(TweenTest, StopsAndFinishes)
{
    Tween::Rotation(&object, {0, 0, 90}, 1).OnEnd(Note("end ")).OnOver(Note("over "));
    Tween::Stop(&object);
    EXPECT_EQ(TakeLog(), "over ");
    Tween::Scale(&object, {2, 2, 2}, 1).Named("grow").OnEnd(Note("end "));
    Tween::Finish("grow");
    EXPECT_EQ(TakeLog(), "end ");
    EXPECT_EQ(object.GetTransform().GetLocalScale(), Vector3(2, 2, 2));

    Tween::LocalPosition(&object, {1, 1, 1}, 0).Only(Axis::Y).OnEnd(Note("end "));
    EXPECT_EQ(TakeLog(), "");
    Frames(1);
    EXPECT_EQ(TakeLog(), "end ");
    EXPECT_EQ(Place(), Vector3(0, 1, 0));

    SceneObject& other = SceneObject::Make("Other");
    Tween::LocalPosition(&other, {1, 1, 1}, 0.1f).OnEnd(Note("end "));
    const Tween finished = Tween::Scale(&other, {2, 2, 2}, 0.1f).OnEnd(Note("end "));
    DestroyNow(&other);
    finished.Finish();
    Frames(10);
    EXPECT_EQ(TakeLog(), "");
    EXPECT_THROW(Tween::Fill(&object, 1, 1), std::invalid_argument);
}

TEST_F(TweenTest, ShapesEndWhereTheyShould)
{
    Random::Seed(1);
    float highest = 0;
    Tween::Jump(&object, {6, 0, 0}, 3, 2, 0.2f).With(Ease::Linear).OnStep([&] { highest = std::max(highest, Place().y); });
    Frames(12);
    EXPECT_NEAR(highest, 3, 0.1f);
    EXPECT_NEAR(Place().x, 6, 1e-4f);
    EXPECT_NEAR(Place().y, 0, 1e-4f);

    Tween::Path(&object, {{6, 6, 0}, {0, 6, 0}}, 0.2f).With(Ease::Linear);
    Frames(6);
    EXPECT_NEAR(Place().x, 6, 0.01f);
    EXPECT_NEAR(Place().y, 6, 0.01f);
    Frames(6);
    EXPECT_NEAR(Place().x, 0, 1e-4f);

    Vector3 before = Place();
    Tween::Path(&object, {}, 0.1f).OnEnd(Note("end"));
    Frames(6);
    EXPECT_EQ(TakeLog(), "end") << "a path without points stays where it is";
    EXPECT_NEAR(Distance(Place(), before), 0, 1e-4f);

    before = Place();
    Tween::Shake(&object, {1, 0, 0}, 0.2f);
    Frames(3);
    EXPECT_NE(Place().x, before.x);
    Frames(10);
    EXPECT_EQ(Place(), before);
}

TEST_F(TweenTest, ChangesWhateverAnObjectShows)
{
    SceneObject& shown = SceneObject::MakeUI("Shown", &object);
    auto& image = shown.AddComponent<Image>();
    auto& slider = SceneObject::MakeUI("Slider", &object).AddComponent<Slider>();
    Tween::Fill(&image, 0.25f, 0.1f);
    Tween::Alpha(&image, 0.5f, 0.1f);
    Tween::AnchoredPosition(&shown, {3, 4}, 0.1f);
    Tween::Size(&shown, {30, 40}, 0.1f);
    Tween::Slide(&slider, 0.75f, 0.1f);
    Frames(6);
    EXPECT_EQ(image.GetFillAmount(), 0.25f);
    EXPECT_EQ(image.GetColor(), Color(1, 1, 1, 0.5f));
    EXPECT_EQ(image.GetRectTransform().GetAnchoredPosition(), Vector2(3, 4));
    EXPECT_EQ(image.GetRectTransform().GetSize(), Vector2(30, 40));
    EXPECT_EQ(slider.GetValue(), 0.75f);

    shown.AddComponent<CanvasGroup>();
    Tween::Alpha(&shown, 0, 0.1f); // now the group's
    Frames(6);
    EXPECT_EQ(image.GetColor().a, 0.5f);
    EXPECT_EQ(shown.GetComponent<CanvasGroup>()->GetAlpha(), 0);
}

TEST_F(TweenTest, RoutinesAwaitThemAlsoInAPause)
{
    Clock::SetScale(0);
    float value = 0;
    auto wait = [&]() -> Task<> {
        co_await Tween::Number(0, 5, 0.5f, [&](float v) { value = v; }).InRealTime();
        log += "done ";
    };
    wait();
    Tween::Number(0, 1, 0.1f, [&](float v) { log += v > 0 ? "never " : ""; });
    Frames(29);
    EXPECT_EQ(TakeLog(), "");
    Frames(1);
    EXPECT_EQ(TakeLog(), "done ");
    EXPECT_EQ(value, 5);
}

TEST_F(TweenTest, CurvesAndEasings)
{
    for (Ease ease : All<Ease>()) {
        EXPECT_NEAR(At(ease, 0), 0, 1e-5f) << NameOf(ease);
        EXPECT_NEAR(At(ease, 1), 1, 1e-5f) << NameOf(ease);
    }
    EXPECT_FLOAT_EQ(At(Ease::CubicOut, 0.5f), 0.875f);
    EXPECT_NEAR(At(Ease::BounceOut, 0.5f), 0.765625f, 1e-5f);

    struct Case {
        Curve curve;
        float time, value;
    } cases[] = {
        {Curve::Lines({{0, 0}, {1, 10}, {3, 0}}), 0.5f, 5},
        {Curve::Lines({{0, 0}, {1, 10}, {3, 0}}), 2, 5},
        {Curve::Lines({{0, 2}, {1, 10}}), -1, 2},
        {Curve::Lines({{0, 2}, {1, 10}}), 9, 10},
        {Curve::Smooth(0, 0, 1, 1), 0.25f, 0.15625f},
        {Curve({{0, 0, 0, 1}, {1, 1, 1, 0}}), 0.3f, 0.3f},
        {Curve({{0, 4, 0, INFINITY}, {1, 8}}), 0.99f, 4},
        {Curve(), 1, 0},
    };
    for (const Case& c : cases) EXPECT_NEAR(c.curve.At(c.time), c.value, 1e-5f) << &c - cases;
}
