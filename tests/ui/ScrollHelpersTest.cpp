/*
 * Runs scrolling helpers, a popup's list window and the object pool on a simulated screen and
 * checks where things end up. A test builds its objects, hands the helpers their references, lets
 * frames or seconds pass and reads the places back. Places are measured from the lower left corner
 * with y growing upwards, while content hangs from the top of its view, so a view 400 high first
 * shows the upper 400 of its content. Where a helper works over several frames, the wait before
 * the check must stay.
 */
#include "core/Language.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "tests/support/ScreenTest.h"
#include "ui/lists/PoolManager.h"
#include "ui/lists/ScrollLoopController.h"
#include "ui/lists/ScrollRectBubbleUp.h"
#include "ui/lists/ScrollRectCenterSpacer.h"
#include "ui/lists/ScrollRectEnsureVisible.h"
#include "ui/lists/ScrollTextObject.h"
#include "ui/lists/TileDragHandler.h"
#include "ui/lists/TileDropTargetSlot.h"
#include "ui/text/ZQXText.h"

struct ScrollHelpersTest : ScreenTest {
    // Its content begins in the upper left corner.
    template <class View>
    View& AddView(std::string_view name, Rect place, Vector2 contentSize, const Ref<SceneObject>& parent = nullptr)
    {
        SceneObject& window = AddBox(name, place, parent);
        View& view = window.AddComponent<View>();
        SceneObject& content = Add("content", {0, 0, contentSize.x, contentSize.y}, &window);
        // With anchors and pivot in the upper left corner, content whose height changes later, as
        // under a size fitter, grows downwards and keeps its top in place.
        content.GetRectTransform().SetAnchors({0, 1}, {0, 1});
        content.GetRectTransform().SetPivot({0, 1});
        content.GetRectTransform().SetAnchoredPosition({});
        view.content = &content.GetRectTransform();
        // An axis scrolls only if the content is larger than the view there; 200 in 200 leaves it
        // off.
        view.horizontal = contentSize.x > place.width;
        view.vertical = contentSize.y > place.height;
        return view;
    }
};

TEST_F(ScrollHelpersTest, AnItemIsBroughtIntoSight)
{
    ScrollView& view = AddView<ScrollView>("view", {0, 0, 200, 400}, {200, 1000});
    SceneObject& item = Add("item", {0, 300, 200, 100}, &view.content->GetObject()); // its centre lies 650 below the top
    auto& helper = view.GetObject().AddComponent<ScrollRectEnsureVisible>();
    helper.MaskTransform = &view.GetObject().GetRectTransform();
    RectTransform& place = item.GetRectTransform();
    helper.CenterOnItem(&place);
    Seconds(0.3);
    EXPECT_NEAR(PlaceOf(item).Center().y, 200, 0.5);
    // With Snap two frames are enough, where the movement above was given 0.3 seconds.
    helper.Snap = true;
    // The item's top lies 600 below the content's top, which is just as far as 1000 can scroll in
    // a view of 400, so it can still reach the upper edge.
    helper.TopViewOnItem(&place);
    Frames(2);
    EXPECT_NEAR(PlaceOf(item).Top(), 400, 0.5);
    place.SetAnchoredPosition({0, 0}); // the last one never brings the end into the view
    helper.TopViewOnItem(&place);
    Frames(2);
    EXPECT_FLOAT_EQ(view.GetVerticalPosition(), 0);
}

TEST_F(ScrollHelpersTest, ALoopKeepsNeighboursBesideTheCellInView)
{
    ScrollView& view = AddView<ScrollView>("view", {0, 0, 300, 100}, {1600, 100});
    // Lets the content stay beyond its ends: the offset of -1700 below lies past its width of
    // 1600.
    view.movement = ScrollMovement::Unrestricted;
    auto& loop = view.GetObject().AddComponent<ScrollLoopController>();
    loop._mScrollRect = &view;
    loop._mContent = view.content;
    for (int i = 0; i < 5; ++i) {
        SceneObject& cell = Add("cell", {0, 0, 300, 100}, &view.content->GetObject());
        // One step is a cell of 300 and a gap of 20, so these places must agree with the CellSize
        // and Spacing set below.
        cell.GetTransform().SetLocalPosition({320.0f * float(i), 0});
        loop.Objs.Add(&cell);
    }
    loop.CellSize = {300, 100};
    loop.Spacing = {20, 0};
    loop.Init();
    auto moveTo = [&](float x) { view.content->SetLocalPosition({x, view.content->GetLocalPosition().y}); };
    // The expected indices match the offset divided by the step of 320 and rounded: 1000 gives
    // 3.125 and so 3, 1120 gives 3.5 and so 4, 150 gives 0.47 and so 0.
    for (auto [x, index] : {std::pair{-1000, 3}, {-1120, 4}, {-150, 0}}) {
        moveTo(float(x));
        EXPECT_EQ(loop.GetCurrentIndex(), index) << x;
    }
    moveTo(-1700);
    loop.OnFrame();
    EXPECT_FLOAT_EQ(loop.Objs[1]->GetTransform().GetLocalPosition().x, 320);
    // A full round is 5 cells of 320, or 1600. The reset takes one round off the offset: -1700 +
    // 1600 = -100.
    loop.ResetPosition();
    EXPECT_FLOAT_EQ(view.content->GetLocalPosition().x, -100);
}

TEST_F(ScrollHelpersTest, ANestedListHandsOnDragsAlongTheOtherAxis)
{
    ScrollView& outer = AddView<ScrollView>("outer", {0, 0, 400, 400}, {400, 1000});
    // The outer view shows the heights 600 to 1000 of its content, so this list, at 700 to 900,
    // appears at 100 to 300 on the screen. Both drags start inside it at 200.
    auto& inner = AddView<ScrollRectBubbleUp>("inner", {0, 700, 400, 200}, {1000, 200}, &outer.content->GetObject());
    inner.BubbleToScrollRect = &outer;
    Frames(1);
    // 200 across and 30 up: the inner list takes the drag and the outer one must not move at all.
    Drag({300, 200}, {100, 230}, 10, false);
    EXPECT_LT(inner.GetContentPosition().x, -100);
    EXPECT_FLOAT_EQ(outer.GetContentPosition().y, 0);
    Tap({500, 900});
    inner.SetHorizontalPosition(0);
    // 10 across and 150 up: the inner list has no vertical scrolling, so the drag goes to
    // BubbleToScrollRect.
    Drag({200, 200}, {210, 350}, 10, false);
    EXPECT_GT(outer.GetContentPosition().y, 100);
}

TEST_F(ScrollHelpersTest, ShortContentStandsInTheMiddle)
{
    ScrollView& view = AddView<ScrollView>("view", {0, 0, 200, 400}, {200, 1000});
    SceneObject& content = view.content->GetObject();
    content.AddComponent<VerticalLayoutGroup>();
    content.AddComponent<ContentSizeFitter>().SetVerticalFit(ContentSizeFitter::Fit::PreferredSize);
    // The spacer is added before the item, so the layout group puts its height above the item and
    // pushes that down.
    Add("spacer", {0, 0, 1, 1}, &content).AddComponent<ScrollRectCenterSpacer>().scrollRect = &view;
    SceneObject& item = Add("item", {0, 0, 1, 1}, &content);
    // An item of 100 leaves 300 free in 400, half of it above, so its top is at 250; with 300 it
    // is at 350. At 900 nothing is left to share and the item starts at the upper edge.
    for (auto [height, top] : {std::pair{100, 250}, {300, 350}, {900, 400}}) {
        item.GetOrAddComponent<LayoutElement>().SetPreferredHeight(float(height));
        Seconds(1);
        EXPECT_NEAR(PlaceOf(item).Top(), top, 0.5);
    }
}

TEST_F(ScrollHelpersTest, ALongTextRunsThroughItsBox)
{
    SceneObject& box = Add("box", {0, 0, 100, 30});
    SceneObject& label = Add("label", {0, 0, 100, 30}, &box);
    ZQXText& text = label.AddComponent<ZQXText>();
    text.SetHorizontalOverflow(Text::HorizontalOverflow::Overflow);
    text.GetObject().AddComponent<ZQXTextLockSize>();
    auto& marquee = box.AddComponent<ScrollTextObject>();
    marquee.objTarget = &label;
    marquee.objText = &text;
    // "Short" has 5 characters and stands still; the other text has 30, more than 20, and runs.
    marquee.maxCharacter = 20;
    Frames(1);
    marquee.ResetText("Short");
    Seconds(0.5);
    EXPECT_EQ(text.GetText(), "Short");
    EXPECT_FLOAT_EQ(PlaceOf(label).x, 0);
    marquee.ResetText("A text of many more characters");
    Seconds(1);
    // About 50 units to the left in one second, measured from x = 0 because the box stands there.
    EXPECT_NEAR(PlaceOf(label).x, -50, 5);
    EXPECT_TRUE(Until([&] { return PlaceOf(label).x > 100; }, 30)) << "comes in again from the right";
    marquee.StopScroll();
    EXPECT_EQ(text.GetText(), "A text of many more characters");
    Seconds(0.5);
    EXPECT_FLOAT_EQ(PlaceOf(label).x, 0) << "it stands where a short text would";
}

TEST_F(ScrollHelpersTest, ATileIsPulledOutOfItsStripOrScrollsIt)
{
    ScrollView& strip = AddView<ScrollView>("strip", {0, 0, 540, 100}, {2000, 100});
    SceneObject& tile = AddBox("tile", {200, 0, 100, 100}, &strip.content->GetObject());
    tile.AddComponent<CanvasGroup>();
    auto& drag = tile.AddComponent<TileDragHandler>();
    std::string heard;
    drag.OnBackToListCallback = [&](Ref<SceneObject>) { heard += "list "; };
    drag.OnBackToSlotCallback = [&](Ref<SceneObject>) { heard += "slot "; };
    auto& slot = AddBox("slot", {200, 500, 100, 100}).AddComponent<TileDropTargetSlot>();
    slot.OnDroppedToTargetCallback = [&](Ref<SceneObject>, Ref<SceneObject> dropped) {
        heard += "dropped ";
        // Dropping runs this before the drag ends, and the flag then makes the end report "slot"
        // and not "list".
        dropped->GetComponent<TileDragHandler>()->IsEquiped = true;
    };
    Frames(1);

    // A drag mostly along the strip scrolls it, and the tile tells neither callback.
    Drag({250, 50}, {150, 60}, 5);
    EXPECT_LT(strip.GetContentPosition().x, -50);
    EXPECT_EQ(heard, "");
    strip.StopMovement();
    // Brings the tile back to x = 200, under the start of the next drag.
    strip.SetHorizontalPosition(0);
    Drag({250, 50}, {255, 300});
    EXPECT_EQ(heard, "list ");
    tile.GetRectTransform().SetAnchoredPosition({200, 0});
    Drag({250, 50}, {255, 550});
    EXPECT_EQ(heard, "list dropped slot ");
    EXPECT_FLOAT_EQ(PlaceOf(tile).y, 0) << "its owner did not move it";
    EXPECT_FALSE(TileDragHandler::ItemBeingDragged);
}

TEST_F(ScrollHelpersTest, APopupIsAsHighAsItsListUpToALimit)
{
    using Fit = ContentSizeFitter::Fit;
    SceneObject& popup = Add("popup", {0, 0, 300, 10});
    popup.AddComponent<VerticalLayoutGroup>();
    popup.AddComponent<ContentSizeFitter>().SetVerticalFit(Fit::PreferredSize);
    SceneObject& window = Add("window", {0, 0, 300, 10}, &popup);
    window.AddComponent(*ClassInfo::Find("ListWindow"));
    SceneObject& list = Add("list", {0, 0, 300, 10}, &window);
    list.AddComponent<VerticalLayoutGroup>();
    list.AddComponent<ContentSizeFitter>().SetVerticalFit(Fit::PreferredSize);
    // Seven rows ask for 700 but the popup stops at 640, and an eighth changes nothing; the list
    // inside still grows to 8 * 100 = 800.
    for (const float height : {100, 200, 300, 400, 500, 600, 640, 640}) {
        Add("row", {0, 0, 300, 10}, &list).AddComponent<LayoutElement>().SetMinHeight(100);
        Frames(1);
        EXPECT_FLOAT_EQ(PlaceOf(popup).height, height);
    }
    EXPECT_FLOAT_EQ(PlaceOf(list).height, 800) << "it scrolls";
}

TEST_F(ScrollHelpersTest, PoolsHandOutWhatCameBack)
{
    auto& pools = Add("pools", {0, 0, 1, 1}).AddComponent<PoolManager>();
    SceneObject& source = Add("Spark (big)", {0, 0, 1, 1});
    Ref<SceneObject> first = PoolManager::Fetch(&source), second = PoolManager::FetchChild(canvas, &source);
    EXPECT_EQ(pools.objectMasterList.size(), 2u);
    EXPECT_TRUE(first->IsActive());
    // The name is cut at the bracket, and the space before it stays.
    EXPECT_EQ(PoolManager::ObjectBaseName(first), "Spark ");
    PoolManager::Release(first);
    // Releasing a copy twice must do no harm: the next fetch hands it out, and the one after that
    // finds none waiting and makes new ones.
    PoolManager::Release(first);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(PoolManager::Fetch(&source, {1, 2, 3}, {}), first);
    EXPECT_EQ(first->GetParent(), nullptr);
    // One copy is asked for but five are made, so the list grows from 2 to 7.
    PoolManager::Fetch(&source, {}, {}, 5);
    EXPECT_EQ(pools.objectMasterList.size(), 7u);
    // Under another name the copy does not go back to wait in a pool: it is destroyed once the
    // delay is over, which turns the reference false.
    second->SetName("Renamed");
    PoolManager::ReleaseLater(second, 0.5f);
    Seconds(0.4);
    EXPECT_TRUE(second);
    Seconds(0.2);
    EXPECT_FALSE(second);
    // A copy without a parent does not go away with one, so the test destroys them itself.
    for (const Ref<SceneObject>& copy : pools.objectMasterList) DestroyNow(copy);
}
