#include "engine/ui/ScrollView.h"

#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "tests/support/ScreenTest.h"

struct ScrollTest : ScreenTest {
    ScrollTest()
    {
        SceneObject& window = AddBox("window", {0, 0, 200, 400});
        window.AddComponent<Mask>();
        SceneObject& content = Add("content", {0, 0, 200, 1000}, &window);
        content.GetRectTransform().SetAnchors({0, 1}, {0, 1});
        content.GetRectTransform().SetPivot({0, 1});
        content.GetRectTransform().SetAnchoredPosition({0, 0});
        view = &window.AddComponent<ScrollView>();
        view->horizontal = false;
        view->content = &content.GetRectTransform();
        Frames(2);
    }
    Ref<ScrollView> view;
};

TEST_F(ScrollTest, AListFollowsTheFingerAndComesToRestInside)
{
    EXPECT_FLOAT_EQ(view->GetVerticalPosition(), 1);
    Drag({100, 100}, {130, 250}, 10, false);
    EXPECT_FLOAT_EQ(view->GetContentPosition().x, 0);
    EXPECT_NEAR(view->GetContentPosition().y, 150, 16) << "the way behind the threshold";
    EXPECT_TRUE(view->IsDragged());

    Drag({100, 100}, {100, 250}, 5); // a quick throw rolls on
    float atRelease = view->GetContentPosition().y;
    Frames(5);
    EXPECT_GT(view->GetContentPosition().y, atRelease + 20);

    view->SetVerticalPosition(1);
    Drag({100, 300}, {100, 100}, 10, false); // beyond the start
    EXPECT_LT(view->GetContentPosition().y, -20);
    EXPECT_GT(view->GetContentPosition().y, -150) << "it resists";
    Tap({500, 500});
    Seconds(1);
    EXPECT_NEAR(view->GetContentPosition().y, 0, 0.01);
    EXPECT_EQ(view->GetVelocity(), Vector2());
}

TEST_F(ScrollTest, AStripInAListLeavesItWhatGoesTheOtherWay)
{
    SceneObject& window = AddBox("strip", {0, 900, 200, 100}, &view->content->GetObject());
    window.AddComponent<Mask>();
    SceneObject& content = Add("tiles", {0, 0, 600, 100}, &window);
    ScrollView& strip = window.AddComponent<ScrollView>();
    strip.vertical = false;
    strip.content = &content.GetRectTransform();
    Frames(2);
    const Vector2 inStrip{100, 340};
    const float list = view->GetContentPosition().y, tiles = strip.GetContentPosition().x;
    Drag(inStrip, inStrip + Vector2{-80, 5}, 10, false);
    EXPECT_LT(strip.GetContentPosition().x, tiles - 40);
    EXPECT_FLOAT_EQ(view->GetContentPosition().y, list);
    Tap({500, 500});
    Seconds(1);
    Drag(inStrip, inStrip + Vector2{5, 100}, 10, false);
    EXPECT_GT(view->GetContentPosition().y, list + 60);
    EXPECT_FALSE(strip.IsDragged());
    Seconds(2);
    PointerEvent turned;
    turned.scroll = {0, 1}; // an ordinary wheel
    const Vector2 before = strip.GetContentPosition();
    const float page = view->GetContentPosition().y;
    strip.OnScroll(turned);
    EXPECT_EQ(strip.GetContentPosition(), before);
    EXPECT_LT(view->GetContentPosition().y, page);
}

TEST_F(ScrollTest, PositionsCountFromTheBottom)
{
    view->SetVerticalPosition(0);
    EXPECT_FLOAT_EQ(view->GetContentPosition().y, 600);
    view->SetVerticalPosition(0.25f);
    EXPECT_FLOAT_EQ(view->GetContentPosition().y, 450);
    view->movement = ScrollMovement::Clamped;
    view->SetVelocity({0, 100000});
    Frames(2);
    EXPECT_FLOAT_EQ(view->GetVerticalPosition(), 0);
    view->content->SetHeight(100); // shorter than the view
    Seconds(1);
    EXPECT_FLOAT_EQ(view->GetContentPosition().y, 0);
    EXPECT_FLOAT_EQ(view->GetVerticalPosition(), 1);
}

TEST_F(ScrollTest, AButtonInAListIsPressedOrDraggedAway)
{
    int clicks = 0;
    AddBox("button", {0, 900, 200, 100}, &view->content->GetObject()).AddComponent<Button>().clicked += [&] { ++clicks; };
    Tap({100, 350});
    EXPECT_EQ(clicks, 1);
    Drag({100, 320}, {100, 380});
    EXPECT_EQ(clicks, 1);
}

// Rows of the numbers from 0 on, each 50 high, every tenth 100.
class NumberRows : public Component, public RecyclingListSource {
    COMPONENT(NumberRows, Component)
public:
    int GetNumberOfCells(RecyclingList&) override { return rows; }
    float GetCellViewSize(RecyclingList&, int row) override { return row % 10 ? 50 : 100; }
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int row, int) override
    {
        ++filled;
        Ref<RecyclingCell> cell = list.GetCell(cellTemplate);
        cell->GetObject().SetTag(std::to_string(row));
        return cell;
    }
    int rows = 10000, filled = 0;
    Ref<RecyclingCell> cellTemplate;
};
DESCRIBE(NumberRows) {}

struct RecyclingListTest : ScreenTest {
    RecyclingListTest()
    {
        SceneObject& window = AddBox("window", {0, 0, 200, 400});
        window.AddComponent<ScrollView>().horizontal = false;
        list = &window.AddComponent<RecyclingList>();
        source = &Add("source", {0, 0, 1, 1}).AddComponent<NumberRows>();
        source->cellTemplate = &AddBox("row", {600, 0, 100, 50}).AddComponent<RecyclingCell>();
        list->source = source;
        list->Reload();
        Frames(1);
    }
    // The rows that are shown, with the distance of the first one from the top of the view.
    std::string Shown() const
    {
        List<Ref<RecyclingCell>> cells = list->GetActiveCells();
        if (cells.empty()) return "none";
        float top = 400 - PlaceOf(cells.front()->GetObject()).Top();
        return cells.front()->GetObject().GetTag() + "-" + cells.back()->GetObject().GetTag() + " at " +
               std::to_string(int(std::round(top)));
    }
    Ref<RecyclingList> list;
    Ref<NumberRows> source;
};

TEST_F(RecyclingListTest, OnlyVisibleRowsHaveCells)
{
    EXPECT_EQ(Shown(), "0-6 at 0");
    EXPECT_EQ(list->GetScrollSize(), 10000 * 50 + 1000 * 50 - 400);
    for (int i = 0; i < 100; ++i) {
        list->SetScrollPosition(float(i) * 37);
        Frames(1);
        ASSERT_LE(list->GetActiveCells().size(), 9u);
    }
    EXPECT_LE(list->GetContainer()->GetObject().ChildCount(), 10);
    EXPECT_LE(source->filled, 100);

    int filled = source->filled;
    list->JumpTo(5000);
    ASSERT_TRUE(list->GetCellOf(5000)) << "at once";
    EXPECT_LE(source->filled - filled, 9);
    Frames(1);
    EXPECT_EQ(Shown(), "5000-5006 at 0");
    EXPECT_EQ(list->GetCellOf(5003)->GetObject().GetName(), "row");
    EXPECT_EQ(PlaceOf(list->GetCellOf(5003)->GetObject()), (Rect{0, 150, 200, 50}));

    list->CenterOn(0);
    Frames(1);
    EXPECT_EQ(Shown(), "0-6 at 0");
    list->JumpToEnd();
    Frames(1);
    EXPECT_EQ(list->GetActiveCells().back()->dataIndex, 9999);
    EXPECT_FLOAT_EQ(PlaceOf(list->GetActiveCells().back()->GetObject()).y, 0);
}

TEST_F(RecyclingListTest, ADraggedPointerScrolls)
{
    int shown = 0, hidden = 0;
    list->cellViewVisibilityChanged += [&](const Ref<RecyclingCell>& cell) { ++(cell->active ? shown : hidden); };
    Drag({100, 50}, {100, 390}, 20, false);
    Frames(1);
    EXPECT_NEAR(list->GetScrollPosition(), 340, 20);
    EXPECT_GT(shown, 4);
    EXPECT_GT(hidden, 4);
}

TEST_F(RecyclingListTest, ReloadsKeepTheirPlace)
{
    list->SetScrollPosition(1075);
    list->ReloadInPlace();
    Frames(1);
    EXPECT_EQ(Shown(), "19-26 at -25");
    source->rows = 10;
    list->ReloadInPlace(); // shorter now
    Frames(1);
    EXPECT_EQ(Shown(), "2-9 at 0");
    source->rows = 3;
    list->Reload();
    Frames(1);
    EXPECT_EQ(Shown(), "0-2 at 0");
    EXPECT_EQ(list->GetScrollSize(), -200);
    list->SetPadding({0, 0, 200, 0}); // short chats stand at the bottom
    Frames(1);
    EXPECT_EQ(Shown(), "0-2 at 200");
    source->rows = 0;
    list->Reload();
    Frames(1);
    EXPECT_EQ(Shown(), "none");
}

TEST_F(RecyclingListTest, AListenerMayReloadWhileCellsComeAndGo)
{
    for (bool whenShown : {true, false}) {
        SCOPED_TRACE(whenShown ? "when a cell is shown" : "when a cell is hidden");
        list->cellViewVisibilityChanged.Clear();
        source->rows = 10000;
        list->Reload();
        list->cellViewVisibilityChanged += [&](const Ref<RecyclingCell>& cell) {
            if (cell->active == whenShown && std::exchange(source->rows, 3) != 3) list->Reload();
        };
        list->JumpTo(5000);
        Frames(2);
        EXPECT_EQ(Shown(), "0-2 at 0");
    }
    list->cellViewVisibilityChanged.Clear();
}
