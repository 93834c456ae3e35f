
/*
 * Plays tweens of one box through their controller and checks the values shown, the callbacks and
 * the input lock. The constructor makes a switched-off box with an alpha tween; a test may add
 * more, then calls Gather to add the controller and switch the box on. Playing locks the input and
 * calls back at the end, and the lock has to go whichever way the play finishes. Time moves by
 * frames of a sixtieth of a second, so the 0.5 second tween takes 30 of them.
 */
#include "core/InputLock.h"
#include "engine/core/Completion.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tests/support/ScreenTest.h"
#include "ui/tweens/TweenAlpha.h"
#include "ui/tweens/TweenPosition.h"
#include "ui/tweens/TweenRotation.h"
#include "ui/tweens/TweenScale.h"
#include "ui/tweens/UITweenController.h"

class TweensTest : public ScreenTest {
public:
    // A box with a controller and a tween of its alpha from 0 to 1.
    TweensTest() : box(&AddBox("Box", {0, 0, 100, 100}))
    {
        box->SetActive(false); // its hooks run when the tweens are there
        tween = &Add<TweenAlpha>(0.5f);
        tween->from = 0;
    }
    // The lock is static, so one left by a failed test would otherwise carry over to the next.
    ~TweensTest() override { InputLock::ForceUnlock(); }

    // Leaves from, to, delay and style at their defaults for the test to change. Call it before
    // Gather, so that the tween is there when the controller starts.
    template <class T>
    T& Add(float duration)
    {
        T& added = box->AddComponent<T>();
        added.target = &box->GetRectTransform();
        added.duration = duration;
        added.animationCurve = Curve();
        return added;
    }
    // The order matters: the controller is added after the tweens, and only then does the box go
    // on, so that the hooks of both meet a complete box.
    UITweenController& Gather()
    {
        UITweenController& made = box->AddComponent<UITweenController>();
        box->SetActive(true);
        return made;
    }
    float Alpha() const { return box->GetComponent<Image>()->GetColor().a; }

    Ref<SceneObject> box;
    Ref<TweenAlpha> tween;
    int finished = 0;
    Callback<> done = [this] { ++finished; };
};

TEST_F(TweensTest, APlayShowsItsTweensAndCallsBackOnce)
{
    UITweenController& controller = Gather();
    // 0.25 seconds are 15 frames. After 14 the tween hasn't touched the picture, after 30 it is
    // halfway at 0.5, and after 48 it is past its end at frame 45. The tolerance of 0.04 is a
    // little more than one frame's step of 1/30.
    tween->delay = 0.25f;
    controller.PlayWithCallback(done);
    EXPECT_TRUE(InputLock::IsLocked());
    Frames(14);
    EXPECT_EQ(Alpha(), 1); // still waits
    Frames(16);
    EXPECT_NEAR(Alpha(), 0.5f, 0.04f);
    Frames(18);
    EXPECT_EQ(Alpha(), 1);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(InputLock::IsLocked() || controller.AnyTweenPlaying());

    // What stands at its end stays there and is over after the delay, unless it is meant to repeat.
    controller.PlayWithCallback(done);
    // 18 frames cover the delay of 15 but not another 30 for the tween, so the callback can only
    // come this early if nothing is played again.
    for (int i = 0; i < 18; ++i) {
        Frames(1);
        EXPECT_EQ(Alpha(), 1);
    }
    EXPECT_EQ(finished, 2);
    controller.ResetOnPlay = true;
    controller.PlayWithCallback(done);
    Frames(30);
    EXPECT_NEAR(Alpha(), 0.5f, 0.04f);
    Frames(18);
    EXPECT_EQ(finished, 3);
    // The new start after 0.1 seconds, or 6 frames, replaces the delay of 0.25. After 9 frames the
    // tween has run for 3 of its 30, about 0.1.
    controller.PlayWithNewStartTime(0.1f);
    Frames(9);
    EXPECT_GT(Alpha(), 0);
    EXPECT_LT(Alpha(), 0.2f);
    controller.ForceEnd();
    EXPECT_EQ(Alpha(), 1);
    // This play was started without a callback, so ending it must not call the one left from the
    // play before.
    EXPECT_EQ(finished, 3);
    EXPECT_FALSE(InputLock::IsLocked());
}

// A popup whose movement switches it on would otherwise never be seen.
TEST_F(TweensTest, APlayShowsWhatHasNeverBeenOn)
{
    // Gather isn't used here because it would switch the box on; that is left to the play itself.
    UITweenController& controller = box->AddComponent<UITweenController>();
    controller.PlayWithCallback(done);
    EXPECT_TRUE(box->IsActive());
    Frames(15);
    EXPECT_NEAR(Alpha(), 0.5f, 0.06f);
    Frames(20);
    EXPECT_EQ(Alpha(), 1);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(TweensTest, ASlowFrameIsNoJump)
{
    Gather().Play();
    Frames(1);
    // One step as long as the whole tween. Counted in full it would put alpha at 1, so the value
    // below 0.2 shows that a long frame counts only in part.
    Clock::StepBy(0.5);
    Frames(1);
    EXPECT_LT(Alpha(), 0.2f);
    Clock::StepBy(1.0 / 60);
}

// Each would otherwise leave the player before a screen that hears nothing.
TEST_F(TweensTest, NoLockOutlivesItsTween)
{
    UITweenController& controller = Gather();
    controller.Play();
    // Switching the object off stops the tween before its end, so the lock has to be released on
    // the way out.
    box->SetActive(false);
    EXPECT_FALSE(InputLock::IsLocked());

    // A tween of no length that ends within the callbacks of another one calls nobody, but lets go.
    box->SetActive(true);
    SceneObject& other = AddBox("Other", {0, 0, 10, 10});
    other.SetActive(false);
    TweenScale& instant = other.AddComponent<TweenScale>();
    instant.target = &other.GetRectTransform();
    instant.duration = 0;
    UITweenController& inner = other.AddComponent<UITweenController>();
    other.SetActive(true);
    // Without this, the plays below would find the tween at its end and not run it again.
    controller.ResetOnPlay = true;
    // The inner play starts while the outer one is calling back, and its tween has a length of 0,
    // so it ends within that same callback.
    controller.PlayWithCallback([&] { inner.PlayWithCallback(done); });
    Seconds(1);
    EXPECT_EQ(finished, 0);
    EXPECT_FALSE(InputLock::IsLocked());

    // After a callback that fails, tweens still call back.
    controller.PlayWithCallback([] { throw std::runtime_error("callback fails"); });
    Seconds(1);
    // Accounts for the expected error. The count is still 0 at this point, so the 1 below comes
    // from the next play alone.
    ExpectError("callback fails");
    controller.PlayWithCallback(done);
    Seconds(1);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(InputLock::IsLocked());

    controller.Play();
    // The controller goes with its box, so nothing may use either of them after the next frame.
    DestroySoon(box);
    Frames(1);
    EXPECT_FALSE(InputLock::IsLocked());
}

// However a play ends or fails to, whoever passed a Completion hears of it once.
TEST_F(TweensTest, ACompletionIsAlwaysAnswered)
{
    UITweenController& controller = Gather();
    controller.ResetOnPlay = true;
    SceneObject& bare = AddBox("Bare", {0, 0, 10, 10});
    UITweenController& nothingToPlay = bare.AddComponent<UITweenController>();
    // The delay and the tween together take 0.6 seconds, which fits in the one second that each
    // case is given. It also means that a forced end comes while the tween still waits.
    tween->delay = 0.1f;
    // The cases share one controller and run in this order. The last one switches the box off and
    // forbids the controller to switch it on, so a case that needs a running tween must go before
    // it.
    const struct {
        const char* name;
        Callback<> play;
    } cases[] = {
        {"to its end", [&] { controller.PlayWithCallback(Completion<>(done)); }},
        {"without a tween", [&] { nothingToPlay.PlayWithCallback(Completion<>(done)); }},
        {"forced to its end",
            [&] {
                controller.PlayWithCallback(Completion<>(done));
                controller.ForceEnd();
            }},
        {"played again by another",
            [&] {
                controller.PlayWithCallback(Completion<>(done));
                // The new play takes over from the one that holds the Completion. It must be
                // answered then, and not a second time when the new play ends.
                controller.Play();
            }},
        {"cut short in a slow frame",
            [&] {
                controller.PlayWithCallback(Completion<>(done));
                Frames(1);
                Clock::StepBy(0.5);
                controller.End();
            }},
        {"on an object that is off",
            [&] {
                box->SetActive(false);
                controller.EnableOnPlayIfDisabled = false;
                controller.PlayWithCallback(Completion<>(done));
            }},
    };
    for (const auto& c : cases) {
        finished = 0;
        c.play();
        Seconds(1);
        // Exactly one: 0 would mean that the caller waits forever, 2 that it is told twice.
        EXPECT_EQ(finished, 1) << c.name;
        EXPECT_FALSE(InputLock::IsLocked()) << c.name;
    }
}

TEST_F(TweensTest, TheLongestTweenDecides)
{
    // Two tweens last 0.5 seconds and set the end of the play. The endless one is longer with 2
    // seconds but has no end, so it must not hold up the callbacks.
    TweenScale& later = Add<TweenScale>(0.5f); // as long as the other, and behind it
    TweenRotation& endless = Add<TweenRotation>(2);
    endless.style = UITweener::Style::Loop;
    TweenPosition& pingPong = Add<TweenPosition>(0.1f);
    pingPong.style = UITweener::Style::PingPong;
    pingPong.to = {60, 0, 0};
    later.disableWhenFinished = true;
    UITweenController& controller = Gather();
    controller.OnFinished.Add(done);
    controller.OnFinished.Add(done); // twice is twice
    controller.Play();
    // 9 frames are one and a half runs of the 0.1 second tween, so it is on its way back near 30
    // of 60. Without the ping-pong it would rest at 60.
    Frames(9);
    EXPECT_GT(box->GetRectTransform().GetAnchoredPosition().x, 5);
    EXPECT_LT(box->GetRectTransform().GetAnchoredPosition().x, 55);
    Seconds(0.5);
    EXPECT_FALSE(box->IsActiveItself());
    EXPECT_EQ(finished, 2);
}

TEST_F(TweensTest, StopAndResetBringsBackTheOldValues)
{
    box->GetComponent<Image>()->SetAlpha(0.7f);
    UITweenController& controller = Gather();
    controller.Play();
    Frames(5);
    EXPECT_LT(Alpha(), 0.3f);
    controller.StopAndReset();
    // The alpha from before the play returns, neither the tween's 0 nor its 1.
    EXPECT_EQ(Alpha(), 0.7f);
}

TEST_F(TweensTest, ListsOfCallbacksMayChangeWhileTheyRun)
{
    std::string order;
    List<EventDelegate> list;
    Callback<> removesItself;
    // Removes itself from the list during the run. If that shifted the entries under the loop, "b"
    // would be passed over.
    removesItself = [&] {
        order += "a";
        EventDelegate::Remove(list, removesItself);
    };
    list.Add(removesItself);
    // The true makes this one a single-use entry. The first run gives "abc" and the second only
    // "c", as both a and b are gone by then.
    list.Add(EventDelegate([&] { order += "b"; }, true));
    list.Add(EventDelegate([&] { order += "c"; }));
    EventDelegate::Execute(list);
    EventDelegate::Execute(list);
    EXPECT_EQ(order, "abcc");
}

TEST_F(TweensTest, EasingBeginsAndEndsWhereItShould)
{
    Gather();
    // Samples the two ends directly, without playing, for each easing with and without steeper
    // curves. Curves may overshoot in between, but they must not miss the start or the end.
    for (UITweener::Method method : All<UITweener::Method>())
        for (bool steeper : {false, true}) {
            tween->method = method;
            tween->steeperCurves = steeper;
            tween->Sample(0, false);
            EXPECT_NEAR(Alpha(), 0, 0.001f) << NameOf(method);
            tween->Sample(1, false);
            EXPECT_NEAR(Alpha(), 1, 0.002f) << NameOf(method);
        }
}
