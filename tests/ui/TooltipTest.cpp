/*
 * Opens tooltips at chosen places and checks where the bubble lands, what closes it and what it
 * lies above. The controller and its bubble are shared by the calls within a test, so a later Show
 * replaces the state of an earlier one. After each Show the tests let frames pass before they
 * measure or press, because placing and tweening take time.
 */
#include "engine/render/Screen.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/ScreenTest.h"
#include "tests/ui/StackTest.h"
#include "ui/popups/TooltipLoader.h"
#include "ui/popups/UIToolTipController.h"

class TooltipTest : public StackTest {
public:
    using Tail = UIToolTipController::TailDirection;
    TooltipTest() { SceneObject::Make("Tooltips").AddComponent<TooltipLoader>(); }
    UIToolTipController& Tooltip() { return *UIToolTipController::Instance(); }
    // Finds the bubble by name on each call, so the result is its present place and must be read
    // after the layout has run.
    Rect Bubble() { return ::PlaceOf(*FindObject("Bubble")); }
};

TEST_F(TooltipTest, PointsFromTheSideWithRoom)
{
    // The tail sits on the side of the bubble that faces the place. At x = 30 there is no room to
    // the left, so the bubble goes right and its tail is Left, even when Right was asked for. In
    // the middle a plain Up is kept, while the three automatic choices each have their own
    // preference: Right, Down and Left.
    const struct {
        Vector2 place;
        Tail asked, used;
    } cases[] = {{{30, 480}, Tail::Auto, Tail::Left}, {{510, 480}, Tail::Auto, Tail::Right}, {{270, 930}, Tail::Auto, Tail::Up},
        {{270, 30}, Tail::Auto, Tail::Down}, {{270, 480}, Tail::Auto, Tail::Right}, {{270, 480}, Tail::AutoUpDown, Tail::Down},
        {{270, 480}, Tail::AutoLeftRight, Tail::Left}, {{270, 480}, Tail::Up, Tail::Up}, {{60, 10}, Tail::Up, Tail::Down},
        {{510, 480}, Tail::Left, Tail::Right}, {{30, 480}, Tail::Right, Tail::Left}, {{270, 950}, Tail::Down, Tail::Up}};
    for (auto& [place, asked, used] : cases) {
        Tooltip().Show(Vector3(place), {.tailDirection = asked}, "A few words that explain what is there, and some more of them");
        Frames(4);
        EXPECT_EQ(Tooltip().tailDirection(), used) << NameOf(used);
        const Rect bubble = Bubble();
        EXPECT_GT(bubble.width, 100);
        EXPECT_LT(bubble.width, 300); // wrapped
        // The screen is 540 by 960; one unit is allowed on each side for rounding.
        EXPECT_TRUE(bubble.x > -1 && bubble.Right() < 541 && bubble.y > -1 && bubble.Top() < 961)
            << NameOf(used) << " " << bubble.x << " " << bubble.y;
        // The bubble must not cover the very thing that it explains.
        EXPECT_FALSE(bubble.Contains(place));
    }
}

TEST_F(TooltipTest, ClosesByTimeBackKeyOrATapBesideIt)
{
    Tooltip().Show(Vector3(270, 300), {.timeout = 1}, "soon gone");
    Seconds(0.5);
    EXPECT_TRUE(Tooltip().IsActive());
    // That makes 1.3 seconds in all, past the timeout of 1.
    Seconds(0.8);
    EXPECT_FALSE(Tooltip().IsActive());

    Push("BaseUIScreen");
    Tooltip().Show(Vector3(270, 300), {}, "until the key");
    Settle();
    PressBack();
    Seconds(0.3);
    EXPECT_FALSE(Tooltip().IsActive());
    // The tooltip uses up the back key, so the screen beneath it stays on the stack.
    EXPECT_EQ(Stack().ScreenCount(), 1);
    Tooltip().Show(Vector3(270, 300), {}, "until a tap beside it");
    Settle();
    // Far from both the place at (270, 300) and the bubble that hangs on it.
    Input::TouchDown(0, {20, 900});
    Frames(2);
    Input::TouchUp(0, {20, 900});
    Seconds(0.3);
    EXPECT_FALSE(Tooltip().IsActive());
}

TEST_F(TooltipTest, LiesAboveAScreenThatWasShownOnTop)
{
    Push("BaseUIScreen");
    // Higher than the 202 passed to Show below. The tooltip can't rely on that number alone and
    // has to go above the order of the top screen.
    Stack().TopScreen()->GetComponent<Canvas>()->SetSortingOrder(251);
    Tooltip().Show(Vector3(270, 300), {}, "about a superstar", 202);
    EXPECT_GT(FindObject("Bubble")->GetComponentAbove<Canvas>()->GetSortingOrder(), 251);
}

TEST_F(TooltipTest, OneThatComesWhileAnotherClosesKeepsItsContent)
{
    const Ref<SceneObject> card = &SceneObject::Make("Card");
    Tooltip().Show(Vector3(270, 300), {}, "on its way out");
    Settle();
    // Closing takes some frames. The second Show falls in between, so the end of the first closing
    // must neither shut the tooltip nor remove the new content.
    Tooltip().OnClickClose();
    Frames(2);
    Clock::BeginFrame(); // a tap comes before the tweens of its frame
    Tooltip().Show(Vector3(270, 300), {}, card, nullptr);
    Seconds(0.5);
    EXPECT_TRUE(Tooltip().IsActive());
    // The tooltip shows a clone of the card and not the card itself, hence the name.
    EXPECT_TRUE(FindObject("Card(Clone)"));
}
