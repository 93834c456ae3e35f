/*
 * Checks the two controllers that feed rows of data to a recycling list. The fixture builds one
 * list 400 high, and AddController connects a controller to it. Data goes in through SetData, but
 * the list takes it up at Reset, which makes cells for the rows in sight and has each row's
 * callback fill its cell. Scroll positions count downwards from the top of the first row.
 */
#include "ui/lists/MultiViewScrollerController.h"

#include "engine/assets/Content.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/ScreenTest.h"
#include "ui/stack/UITemplates.h"

struct NamedRow : ScrollerDataBase {
    explicit NamedRow(std::string name) : name(std::move(name)) {}
    std::string name;
};

// Carries the height that its callback gives to the cell, and the name under which its cell's
// template is registered.
struct SizedRow : MultiViewScrollerData {
    explicit SizedRow(float height, std::string prefab = "test_row") : height(height), prefab(std::move(prefab)) {}
    std::string GetPrefabName() const override { return prefab; }
    float height;
    std::string prefab;
};

// Templates that only this test knows.
static bool ReadTestFile(std::string_view path, std::string_view, std::string* bytes)
{
    static const std::pair<std::string_view, std::string_view> files[] = {
        {"Test/Row", R"({"name": "Row", "rect": {"size": [100, 10]}, "components": [{"class": "ScrollerTileCellView"}],
            "children": [{"name": "Inner"}]})"},
        {"Test/Fixed", R"({"name": "Fixed", "rect": {"size": [100, 10]},
            "components": [{"class": "ScrollerTileCellView"}, {"class": "LayoutElement", "minHeight": 56}]})"}};
    for (auto [name, text] : files) {
        if (path != name) continue;
        // Without a place for the bytes the call only tells whether the path is known.
        if (bytes) *bytes = text;
        return true;
    }
    return false;
}
// Runs while the program's static objects are set up, so the templates can be found before the
// first test begins.
static const bool s_known = Content::AddSource(ReadTestFile);

struct ScrollerControllerTest : ScreenTest {
    ScrollerControllerTest()
    {
        SceneObject& window = Add("window", {0, 0, 200, 400});
        window.AddComponent<ScrollView>().horizontal = false;
        list = &window.AddComponent<RecyclingList>();
    }
    template <class Controller>
    Controller& AddController()
    {
        Controller& controller = Add("controller", {0, 0, 200, 400}).AddComponent<Controller>();
        controller.myScroller = list;
        return controller;
    }
    List<Ptr<NamedRow>> MakeRows(int count)
    {
        List<Ptr<NamedRow>> rows;
        for (int i = 0; i < count; ++i) {
            rows.Add(New<NamedRow>("row" + std::to_string(i)));
            rows.back()->DataPopulateCallback = [this](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> cell) {
                // Reads the name at the time of the call, so a changed row shows its new name as
                // soon as its cell is filled again.
                cell->SetTag(As<NamedRow>(data)->name);
                ++filled;
            };
        }
        return rows;
    }
    Ref<RecyclingList> list;
    int filled = 0;
};

TEST_F(ScrollerControllerTest, RowsFillTheirCells)
{
    auto& controller = AddController<ScrollerController>();
    // The prefab stands at x = 600, beside the list, which ends at 200. Its height of 100 lets 4
    // cells fill the 400 of the window.
    controller.SetCellViewPrefab(&AddBox("cell", {600, 0, 100, 100}).AddComponent<ScrollerTileCellView>().GetObject());
    controller.Reset(); // nothing yet
    EXPECT_EQ(controller.GetNumberOfCells(*list), 0);
    List<Ptr<NamedRow>> rows = MakeRows(20);
    controller.SetData(rows);
    controller.Reset();
    Frames(1);
    ASSERT_EQ(controller.GetActiveCells().size(), 4u);
    EXPECT_EQ(controller.GetActiveCells()[3]->GetTag(), "row3");

    rows[1]->name = "changed";
    // Fills the cells again without a Reset, so the row's new name appears.
    controller.Refresh();
    EXPECT_EQ(controller.GetActiveCells()[1]->GetTag(), "changed");

    // The row comes to the top of the window and not to its middle: 7 * 100 = 700.
    controller.CenteringCell(rows[7]);
    EXPECT_FLOAT_EQ(controller.GetScrollerPos(), 700);
    // Row 19 begins at 1900, but 20 rows of 100 in a window of 400 scroll no further than 1600.
    controller.CenteringCell(rows[19]);
    EXPECT_FLOAT_EQ(controller.GetScrollerPos(), 1600) << "the last rows stop at the end";
    // With true the list keeps its scroll position through the reset.
    controller.Reset(true);
    EXPECT_FLOAT_EQ(controller.GetScrollerPos(), 1600);
    controller.SetData(List<Ptr<ScrollerDataBase>>());
    controller.Reset();
    EXPECT_TRUE(controller.GetActiveCells().empty());
}

TEST_F(ScrollerControllerTest, MixedRowsAreMeasuredOnce)
{
    // The registered templates are shared by the whole program, so the test clears them before and
    // after its own.
    UITemplates::Reset();
    UITemplates::Register("test_row", "Test/Row");
    UITemplates::Register("test_fixed", "Test/Fixed");
    auto& controller = AddController<MultiViewScrollerController>();
    int measured = 0;
    // The second row asks for a height of 0, and the least height of 56 in its template decides.
    List<Ptr<SizedRow>> rows = {New<SizedRow>(70), New<SizedRow>(0, "test_fixed"), New<SizedRow>(120), New<SizedRow>(30)};
    for (const Ptr<SizedRow>& row : rows) {
        row->DataPopulateCallback = [&](Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> data, Ref<SceneObject>) {
            // The fixed template already has a LayoutElement, which must be reused to keep its
            // least height; the plain one gets a new one.
            cell->GetObject().GetOrAddComponent<LayoutElement>().SetPreferredHeight(As<SizedRow>(data)->height);
            ++measured;
        };
    }
    controller.SetData(rows);
    controller.Reset();
    Frames(1);
    std::string tops;
    // Turns heights above the floor into distances below the window's top: 0, then 70, 70 + 56 =
    // 126 and 126 + 120 = 246.
    for (const Ref<SceneObject>& cell : controller.GetActiveCells()) tops += std::to_string(int(400 - PlaceOf(*cell).Top())) + " ";
    EXPECT_EQ(tops, "0 70 126 246 ");
    int before = measured;
    // The heights are known from the first reset, so this one calls back once for each of the 4
    // cells.
    controller.Reset();
    EXPECT_EQ(measured - before, 4) << "only the cells that are shown";
    controller.CenteringCell(rows[2]);
    EXPECT_FLOAT_EQ(controller.GetScrollerPos(), 126);
    UITemplates::Reset();
}
