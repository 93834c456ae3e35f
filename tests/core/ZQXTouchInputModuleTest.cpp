/*
 * Sends simulated touches through the touch input module and counts button clicks while an
 * InputLock::Hold is alive, with its bypass flag set, and on an object tagged NeverLocked. The
 * fixture makes the module current for each test and puts InputModule back in its destructor.
 */
#include "core/ZQXTouchInputModule.h"

#include "core/InputLock.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "tests/support/ScreenTest.h"

struct ZQXTouchInputModuleTest : ScreenTest {
    ZQXTouchInputModuleTest() { EventSystem::Current().UseModule<ZQXTouchInputModule>(); }
    ~ZQXTouchInputModuleTest() override { EventSystem::Current().UseModule<InputModule>(); }
};

TEST_F(ZQXTouchInputModuleTest, LockedInputReachesNobody)
{
    int clicks = 0;
    AddBox("button", {0, 0, 100, 100}).AddComponent<Button>().clicked += [&] { ++clicks; };
    {
        InputLock::Hold lock;
        Tap({50, 50});
        EXPECT_EQ(clicks, 0);
        InputLock::mLockInputBypass = true; // a popup has the input for itself
        Tap({50, 50});
        InputLock::mLockInputBypass = false;
        EXPECT_EQ(clicks, 1);
    }
    // The press is heard, but the release falls inside the lock. It must not be delivered late, so
    // the count stays at 1 after the lock is gone.
    Input::TouchDown(0, {50, 50});
    Frames(2);
    {
        InputLock::Hold lock;
        Input::TouchUp(0, {50, 50});
        Frames(2);
    }
    Frames(2);
    EXPECT_EQ(clicks, 1) << "it ended unheard";

    // While finger 0 rests on empty space, a tap by finger 1 does not click. Once finger 0 has
    // lifted, a tap counts again.
    Input::TouchDown(0, {500, 500});
    Frames(1);
    Input::TouchDown(1, {50, 50}); // a second finger
    Frames(1);
    Input::TouchUp(1, {50, 50});
    Frames(2);
    EXPECT_EQ(clicks, 1);
    Input::TouchUp(0, {500, 500});
    Frames(2);
    Tap({50, 50});
    EXPECT_EQ(clicks, 2);
}

TEST_F(ZQXTouchInputModuleTest, WhatStopsABattleAnswersWhileItPlays)
{
    int clicks = 0;
    Button& other = AddBox("other", {200, 0, 100, 100}).AddComponent<Button>();
    // A stray click here adds 100, so the sum also tells which button was hit.
    other.clicked += [&] { clicks += 100; };
    SceneObject& pause = AddBox("pause", {0, 0, 100, 100});
    pause.SetTag("NeverLocked");
    pause.AddComponent<Button>().clicked += [&] { ++clicks; };
    Input::TouchDown(0, {250, 50});
    Frames(2);
    EXPECT_EQ(other.GetState(), ControlState::Pressed);
    InputLock::Hold lock;
    Input::TouchUp(0, {250, 50});
    Frames(2);
    EXPECT_EQ(other.GetState(), ControlState::Normal); // let go, but not clicked
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
}
