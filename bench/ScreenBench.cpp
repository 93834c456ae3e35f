/*
 * Times the interface without drawing it: frames with running tweens, and a popup that is pushed
 * and popped again. Each benchmark builds the few objects it needs and destroys them at the end.
 * Both step the clock by a sixtieth of a second a frame, so animations do not depend on the speed
 * of the machine.
 */
#include "core/InputLock.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/tweens/TweenAlpha.h"
#include "ui/tweens/TweenPosition.h"
#include "ui/tweens/UITweenController.h"

#include <benchmark/benchmark.h>

// A frame with so many running tweens, without the drawing.
static void RunTweens(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    SceneObject& canvas = SceneObject::MakeUI("Canvas");
    canvas.AddComponent<Canvas>();
    for (int i = 0; i < state.range(0); ++i) {
        SceneObject& object = SceneObject::MakeUI("Box", &canvas);
        object.AddComponent<Image>();
        // Half of them move and half fade: 200 boxes give 100 of each.
        if (i % 2) object.AddComponent<TweenPosition>().to = {100, 100, 0};
        else object.AddComponent<TweenAlpha>().from = 0;
        // Found by the base class, whichever of the two was added.
        UITweener& tween = *object.GetComponent<UITweener>();
        // Goes back and forth without an end, so the tweens still run however long the timing
        // takes.
        tween.style = UITweener::Style::PingPong;
        tween.target = &object.GetRectTransform();
    }
    for (auto _ : state) RunFrame();
    DestroyNow(&canvas);
}
// The run with 0 shows what the frame costs without boxes.
BENCHMARK(RunTweens)->Arg(0)->Arg(200)->Unit(benchmark::kMicrosecond);

// All frames from the push of a known screen until it stands, and until it is gone.
static void OpenScreen(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    SceneObject& managers = SceneObject::Make("Managers");
    // Has to exist before the loop below asks for the instance.
    managers.AddComponent<UIManager>().Init(true);
    managers.AddComponent<BackButtonManager>();
    Ptr<WarningPopupConfig> config = New<WarningPopupConfig>();
    config->title = "Title";
    config->desc = "Some text that says what there is to be afraid of.";
    config->timeRemaining = 1000;
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = "OK"});
    // A push or pop is only queued, so a frame runs before the first question. The screen has
    // settled when the stack is idle and input is no longer locked.
    auto settle = [] {
        do RunFrame();
        while (!UIManager::Instance()->IsIdle() || InputLock::IsLocked());
    };
    for (auto _ : state) {
        UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
        settle();
        UIManager::Instance()->QueuePop();
        settle();
    }
    SceneManager::EndAll();
}
BENCHMARK(OpenScreen)->Unit(benchmark::kMicrosecond);
