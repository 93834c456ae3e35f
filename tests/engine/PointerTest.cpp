/*
 * Sends touches and mouse moves through Input and the event system and checks which objects hear
 * of them. The listeners add their object's name and the event to one shared string, so a
 * comparison covers the order between objects as well as the events themselves. Boxes added later
 * lie in front of their older siblings. The tests towards the end swap the input module and use
 * Press, which looks up its target by name and is stepped until it is done.
 */
#include "engine/core/Log.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/InputModule.h"
#include "engine/input/Press.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "tests/support/ScreenTest.h"

// Notes the events that reach it, in one line for all objects.
static std::string s_heard;

class ClickListener : public Component, public PointerClickHandler, public PointerDownHandler, public PointerUpHandler {
    COMPONENT(ClickListener, Component)
public:
    void OnPointerDown(PointerEvent&) override { Note("down"); }
    void OnPointerUp(PointerEvent&) override { Note("up"); }
    // The count goes into the note, so a double click reads "click1" and then "click2".
    void OnPointerClick(PointerEvent& event) override { Note("click" + std::to_string(event.clickCount)); }

protected:
    void Note(std::string_view event) { s_heard += GetObject().GetName() + "." + std::string(event) + " "; }
};
DESCRIBE(ClickListener) {}

// Keeps the notes for down, up and click, so a test can see that a real drag ends without a click.
class DragListener : public ClickListener, public BeginDragHandler, public DragHandler, public EndDragHandler, public DropHandler {
    COMPONENT(DragListener, ClickListener)
public:
    void OnBeginDrag(PointerEvent&) override { Note("begin"); }
    // Notes nothing, as the number of moves in a drag would otherwise become part of the expected
    // string.
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent&) override { Note("end"); }
    void OnDrop(PointerEvent&) override { Note("drop"); }
};
DESCRIBE(DragListener) {}

class HoverListener : public ClickListener, public PointerEnterHandler, public PointerExitHandler {
    COMPONENT(HoverListener, ClickListener)
public:
    void OnPointerEnter(PointerEvent&) override { Note("enter"); }
    void OnPointerExit(PointerEvent&) override { Note("exit"); }
};
DESCRIBE(HoverListener) {}

class Refusal : public Component, public HitFilter {
    COMPONENT(Refusal, Component)
public:
    // Refuses at every point, so touches pass on to whatever lies behind the object.
    bool IsHitValid(Vector2, const Camera*) override { return false; }
};
DESCRIBE(Refusal) {}

class LockedModule : public InputModule {
    COMPONENT(LockedModule, InputModule)
public:
    bool IsLocked() const override { return locked; }
    // Starts out locked; the test opens it by hand while a press is waiting.
    bool locked = true;
};
DESCRIBE(LockedModule) {}

struct PointerTest : ScreenTest {
    // The string is shared by all tests, so each starts with an empty one.
    PointerTest() { s_heard.clear(); }
    template <class Listener>
    SceneObject& AddListener(std::string_view name, Rect place, const Ref<SceneObject>& parent = nullptr)
    {
        SceneObject& object = AddBox(name, place, parent);
        object.AddComponent<Listener>();
        return object;
    }
};

TEST_F(PointerTest, TapsFasterThanFramesLeaveNoLongQueue)
{
    AddListener<ClickListener>("old", {0, 0, 100, 100});
    AddListener<ClickListener>("new", {200, 0, 100, 100});
    // No frame passes between these taps. A tap within one frame is shown over two, so fifty
    // played one by one would take about a hundred frames, far more than the test allows before it
    // expects the new tap.
    for (int tap = 0; tap < 50; tap++) {
        Input::TouchDown(0, {50, 50});
        Input::TouchUp(0, {50, 50});
    }
    Frames(2);
    Tap({250, 50});
    Frames(10);
    EXPECT_TRUE(s_heard.ends_with("new.down new.up new.click1 ")) << s_heard;
    // One tap writes 27 characters, such as "old.down old.up old.click1 ". Six old taps and the
    // new one make 189, so a seventh would fail here.
    EXPECT_LT(s_heard.size(), 200u);
}

TEST_F(PointerTest, APressReachesOnlyTheObjectInFront)
{
    SceneObject& back = AddListener<ClickListener>("back", {0, 0, 200, 200});
    SceneObject& front = AddListener<ClickListener>("front", {100, 100, 200, 200});
    AddBox("label", {0, 0, 200, 200}, &front); // its touches rise to the object that handles them
    CanvasGroup& group = front.AddComponent<CanvasGroup>();

    struct Case {
        const char* what;
        // The same objects serve all cases, so undo has to restore exactly what change did.
        std::function<void()> change, undo;
        std::string heard;
    };
    const std::string toFront = "front.down front.up front.click1 ", toBack = "back.down back.up back.click1 ";
    // The label covers the point too and passes its touches up to front. Whatever is done to front
    // must therefore hold for its child as well, or the tap would still arrive there by way of the
    // label.
    const Case cases[] = {
        {"as it is", [] {}, [] {}, toFront},
        {"front switched off", [&] { front.SetActive(false); }, [&] { front.SetActive(true); }, toBack},
        {"front catches no touches", [&] { group.SetCatchesTouches(false); }, [&] { group.SetCatchesTouches(true); }, toBack},
        {"front refuses hits", [&] { front.AddComponent<Refusal>(); }, [&] { DestroyNow(front.GetComponent<Refusal>()); }, toBack},
        {"back moved to the front", [&] { back.SetAsLastSibling(); }, [&] { back.SetAsFirstSibling(); }, toBack},
        {"a canvas of its own behind the others",
            [&] {
                front.AddComponent<Canvas>().SetSortsItself(true);
                front.GetComponent<Canvas>()->SetSortingOrder(-1);
            },
            [&] { DestroyNow(front.GetComponent<Canvas>()); }, toBack},
        {"the whole canvas switched off for touches", [&] { canvas->GetComponent<CanvasRayCaster>()->SetComponentEnabled(false); },
            [&] { canvas->GetComponent<CanvasRayCaster>()->SetComponentEnabled(true); }, ""},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.what);
        test.change();
        s_heard.clear();
        Tap({150, 150});
        EXPECT_EQ(s_heard, test.heard);
        test.undo();
        Seconds(0.5); // or the next tap counts as a second click
    }
    // With everything undone, back, front and label are all hit at this point.
    EXPECT_EQ(EventSystem::Current().RayCastAll({150, 150}).size(), 3u);
    EXPECT_TRUE(EventSystem::Current().IsOverUI({150, 150}));
    EXPECT_FALSE(EventSystem::Current().IsOverUI({500, 500}));
}

TEST_F(PointerTest, AMaskHidesFromTouchesWhatItHides)
{
    SceneObject& window = Add("window", {0, 0, 100, 100});
    window.AddComponent<Mask>();
    AddListener<ClickListener>("inside", {0, 0, 300, 300}, &window);
    // Inside the listener's own box, which is 300 wide, but outside the window of 100 that masks
    // it.
    Tap({150, 50});
    EXPECT_EQ(s_heard, "");
    Tap({50, 50});
    EXPECT_EQ(s_heard, "inside.down inside.up inside.click1 ");
}

TEST_F(PointerTest, DragsStayWithTheirObjectAndEndWithADrop)
{
    AddListener<DragListener>("target", {300, 0, 100, 100});
    AddListener<DragListener>("thing", {0, 0, 100, 100});
    Drag({50, 50}, {350, 50});
    // The release is told first, then the drop to the object under the pointer, and the end to the
    // dragged one last. There is no click, because the drag went past the threshold.
    EXPECT_EQ(s_heard, "thing.down thing.begin thing.up target.drop thing.end ");

    s_heard.clear();
    Seconds(0.5);
    Drag({50, 50}, {55, 50}); // less than the threshold
    EXPECT_EQ(s_heard, "thing.down thing.up thing.click1 ");
}

TEST_F(PointerTest, QuickTapsOnOneObjectAreCounted)
{
    AddListener<ClickListener>("a", {0, 0, 100, 100});
    Tap({50, 50});
    // 0.1 seconds later still counts as the same series, so this tap is click 2; after 0.5 seconds
    // the count starts again at 1.
    Seconds(0.1);
    Tap({50, 50});
    Seconds(0.5);
    Tap({50, 50});
    EXPECT_EQ(s_heard, "a.down a.up a.click1 a.down a.up a.click2 a.down a.up a.click1 ");
}

TEST_F(PointerTest, TheMouseHoversAndItsLeftButtonIsATouch)
{
    SceneObject& outer = AddListener<HoverListener>("outer", {0, 0, 200, 200});
    AddListener<HoverListener>("inner", {0, 0, 100, 100}, &outer);
    Input::MouseMove({50, 50});
    Frames(1);
    Input::MouseMove({150, 150});
    Frames(1);
    Input::MouseMove({400, 400});
    Frames(1);
    // Entering the inner box enters its parent too, the inner one first. Moving on to the free
    // part of the outer box leaves only the inner one, so there is no second "outer.enter".
    EXPECT_EQ(s_heard, "inner.enter outer.enter inner.exit outer.exit ");

    Input::MouseDown(0, {150, 150});
    Frames(1);
    // The next line reads the first touch, so an empty list has to stop the test here.
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].id, 0);
}

TEST_F(PointerTest, ATouchThatIsLostPressesNothing)
{
    AddListener<ClickListener>("box", {0, 0, 400, 400});
    Input::TouchDown(0, {50, 50});
    Frames(2);
    Input::TouchCancel(0); // the window has lost the focus, say
    Frames(2);
    // A cancelled touch still brings "up", so that nobody stays pressed, but no click.
    EXPECT_EQ(s_heard, "box.down box.up ");
    EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(PointerTest, ATouchWithinOneFrameIsSeenInTwo)
{
    // Both arrive before the frame, yet the game must be able to see the beginning: one frame
    // shows Began, the next Ended, and the third has no touch.
    Input::TouchDown(3, {1, 2});
    Input::TouchUp(3, {1, 2});
    Frames(1);
    ASSERT_TRUE(Input::FindTouch(3));
    EXPECT_EQ(Input::FindTouch(3)->phase, TouchPhase::Began);
    Frames(1);
    ASSERT_TRUE(Input::FindTouch(3));
    EXPECT_EQ(Input::FindTouch(3)->phase, TouchPhase::Ended);
    Frames(1);
    EXPECT_FALSE(Input::FindTouch(3));
}

TEST_F(PointerTest, TheGameMayReplaceTheInputModule)
{
    AddListener<ClickListener>("a", {0, 0, 100, 100});
    LockedModule& module = EventSystem::Current().UseModule<LockedModule>();
    // The locked module swallows this tap for good; it isn't made up for when the lock opens.
    Tap({50, 50});
    EXPECT_EQ(s_heard, "");

    ::Press press("a");
    EXPECT_FALSE(press.Step()) << "waits for the lock";
    Frames(10);
    module.locked = false;
    EXPECT_TRUE(Until([&] { return press.Step(); }));
    EXPECT_EQ(s_heard, "a.down a.up a.click1 ");

    ::Press missing("Shop/Buy");
    // A press whose target doesn't exist keeps trying for a while before it throws, so Until gets
    // a longer or shorter limit than its default: 11.
    EXPECT_THROW(Until([&] { return missing.Step(); }, 11), PressFailed);
    // Puts the usual module back in place of the locked one.
    EventSystem::Current().UseModule<InputModule>();
}

TEST_F(PointerTest, APressTellsWhatCoversItsTargetUnlessThatBelongsToTheSameControl)
{
    std::string warnings;
    // A lambda without captures can't reach the string, so its address travels along as user. The
    // string is declared first and so outlives the subscription.
    const LogSubscription subscription(
        [](const LogEntry& entry, void* user) {
            if (entry.severity == Severity::Warning) *static_cast<std::string*>(user) += entry.text;
        },
        &warnings);
    // Clears what was heard but not the warnings, which add up over the whole test.
    const auto press = [](std::string_view name) {
        s_heard.clear();
        ::Press press(name);
        EXPECT_TRUE(Until([&] { return press.Step(); }));
    };
    SceneObject& button = AddListener<ClickListener>("button", {0, 0, 100, 100});
    AddBox("picture", {0, 0, 100, 100}, &button);
    // Lies in front of the picture, but touches on either rise to the same button, so there is
    // nothing to warn of.
    AddBox("reach", {0, 0, 100, 100}, &button);
    press("picture");
    EXPECT_EQ(s_heard, "button.down button.up button.click1 ");

    SceneObject& group = AddBox("group", {200, 0, 100, 100});
    AddListener<ClickListener>("icon", {0, 0, 100, 100}, &group);
    AddBox("collider", {0, 0, 100, 100}, &group); // whoever asks for touches himself has such a thing
    press("icon");
    EXPECT_EQ(warnings, "");

    AddListener<ClickListener>("other", {0, 0, 100, 100});
    press("button");
    EXPECT_EQ(s_heard, "other.down other.up other.click1 ");
    // The string held nothing before, so this is the only warning of the three presses.
    EXPECT_EQ(warnings, "Canvas/other lies in front of button, and gets the press");
}

TEST_F(PointerTest, AHandlerMayDestroyWhatIsPressed)
{
    SceneObject& object = AddBox("a", {0, 0, 100, 100});
    Ref<SceneObject> kept = &object;
    int clicks = 0;
    // The object is destroyed from inside its own click. DestroySoon puts off the end, so the
    // listener added after the button still gets its turn.
    object.AddComponent<Button>().clicked += [&] {
        ++clicks;
        DestroySoon(kept);
    };
    object.AddComponent<ClickListener>(); // still hears of the click
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(s_heard, "a.down a.up a.click1 ");
    // By the time Tap returns, the object is gone.
    EXPECT_FALSE(kept);
}
