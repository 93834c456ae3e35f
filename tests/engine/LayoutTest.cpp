/*
 * Builds small trees of layout groups, lets a frame pass and compares where the children ended up.
 * AddChild gives a child its wishes through a LayoutElement, and Spans writes the outcome along
 * one axis as a string of "start+size" pairs. The first and the grid test go through tables of
 * settings; the others change something in a finished tree and check that the groups around it
 * follow. The last one asks for a layout while another is still being worked out.
 */
#include "engine/ui/LayoutGroup.h"

#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/ScreenTest.h"

struct LayoutTest : ScreenTest {
    // A child that wants this size; `flexible` is its share of what is left over.
    SceneObject& AddChild(SceneObject& parent, Vector2 preferred, float flexible = -1, Vector2 min = {-1, -1})
    {
        // The child starts as 10 by 10, and a group that doesn't control widths leaves it so:
        // "sizes as they are" expects "10+10 25+10 ".
        SceneObject& child = Add("child" + std::to_string(parent.ChildCount()), {0, 0, 10, 10}, &parent);
        LayoutElement& element = child.AddComponent<LayoutElement>();
        element.SetPreferredWidth(preferred.x);
        element.SetPreferredHeight(preferred.y);
        element.SetMinWidth(min.x);
        element.SetMinHeight(min.y);
        element.SetFlexibleWidth(flexible);
        return child;
    }
    // Left edges and widths, or distances from the top and heights.
    static std::string Spans(const SceneObject& parent, LayoutAxis axis)
    {
        std::string spans;
        Rect outer = PlaceOf(parent);
        for (SceneObject* child : parent.ChildrenInPlace()) {
            if (!child->IsActive()) continue;
            Rect place = PlaceOf(*child);
            // Rects count upwards, so the tops are subtracted from the parent's top to make
            // children further down get larger numbers.
            float start = axis == LayoutAxis::Horizontal ? place.x - outer.x : outer.Top() - place.Top();
            // Every pair ends with a space, the last one too, and so do the expected strings.
            // Halves round away from zero: 72.5 becomes 73.
            spans += std::to_string(int(std::round(start))) + "+" +
                     std::to_string(int(std::round(axis == LayoutAxis::Horizontal ? place.width : place.height))) + " ";
        }
        return spans;
    }
};

TEST_F(LayoutTest, ARowSharesItsWidth)
{
    struct Case {
        const char* what;
        float width;
        TextAnchor alignment;
        // With controls the group sets the widths and doesn't just place the children. With
        // expands each child gets a share of the leftover width, even one whose own flexible share
        // is -1.
        bool controls, expands;
        float flexible; // of the second child
        std::string spans;
    };
    // At width 300, padding and spacing leave 275; the children prefer 150, so 125 is left over.
    // One flexible child takes it all (100 + 125 = 225), two sharing get 62.5 each. At width 100
    // there is room for 75, which is a quarter of the way from the smallest widths (30 + 20) to
    // the preferred ones (50 + 100): 30 + 5 = 35 and 20 + 20 = 40. At width 20 the smallest widths
    // hold and the children stick out.
    const Case cases[] = {
        {"preferred sizes, left", 300, TextAnchor::UpperLeft, true, false, -1, "10+50 65+100 "},
        {"preferred sizes, in the middle", 300, TextAnchor::MiddleCenter, true, false, -1, "73+50 128+100 "},
        {"preferred sizes, right", 300, TextAnchor::LowerRight, true, false, -1, "135+50 190+100 "},
        {"one takes what is left", 300, TextAnchor::UpperLeft, true, false, 1, "10+50 65+225 "},
        {"all share what is left", 300, TextAnchor::UpperLeft, true, true, -1, "10+113 128+163 "},
        {"too narrow: both shrink alike", 100, TextAnchor::UpperLeft, true, false, -1, "10+35 50+40 "},
        {"too narrow for the smallest sizes", 20, TextAnchor::UpperLeft, true, false, -1, "10+30 45+20 "},
        {"sizes as they are", 300, TextAnchor::UpperLeft, false, false, -1, "10+10 25+10 "},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.what);
        SceneObject& row = Add("row", {50, 50, test.width, 40});
        auto& group = row.AddComponent<HorizontalLayoutGroup>();
        // Left and right come first. Together with the spacing of 5 this puts the second child 15
        // further right than the first one's width.
        group.SetPadding({10, 10, 0, 0});
        group.SetSpacing(5);
        group.SetAlignment(test.alignment);
        group.SetControlsWidth(test.controls);
        group.SetExpandsWidth(test.expands);
        AddChild(row, {50, 20}, -1, {30, -1});
        AddChild(row, {100, 20}, test.flexible, {20, -1});
        Frames(1);
        EXPECT_EQ(Spans(row, LayoutAxis::Horizontal), test.spans);
        row.SetActive(false);
    }
}

TEST_F(LayoutTest, AChangeBelowReachesTheLayoutsAbove)
{
    SceneObject& list = Add("list", {0, 0, 200, 10});
    auto& group = list.AddComponent<VerticalLayoutGroup>();
    group.SetSpacing(10);
    // The fitter gives the list the height its group asks for: 30 for the row, 10 between, 20 for
    // the last child, so 60.
    list.AddComponent<ContentSizeFitter>().SetVerticalFit(ContentSizeFitter::Fit::PreferredSize);
    SceneObject& row = Add("row", {0, 0, 10, 10}, &list);
    // The row has no wishes of its own; its height of 30 comes from its cell, two levels below the
    // list.
    row.AddComponent<HorizontalLayoutGroup>();
    SceneObject& cell = AddChild(row, {50, 30});
    SceneObject& last = AddChild(list, {50, 20});
    Frames(1);
    EXPECT_EQ(Spans(list, LayoutAxis::Vertical), "0+30 40+20 ");
    EXPECT_EQ(PlaceOf(list).height, 60);

    cell.GetComponent<LayoutElement>()->SetPreferredHeight(100);
    Layout::Rebuild(list); // readable at once
    EXPECT_EQ(Spans(list, LayoutAxis::Vertical), "0+100 110+20 ");

    // An inactive child takes its spacing along, so 100 remains and not 110.
    last.SetActive(false);
    Frames(1);
    EXPECT_EQ(PlaceOf(list).height, 100);

    last.SetActive(true);
    // Ignored but active, this child is left out of the sum: 100 + 10 + 7 = 117.
    last.GetComponent<LayoutElement>()->SetIgnored(true);
    AddChild(list, {50, 7});
    Frames(1);
    EXPECT_EQ(PlaceOf(list).height, 117);

    group.SetComponentEnabled(false);
    // The cell now asks for 1, but the list's group no longer runs and so doesn't shrink the row.
    cell.GetComponent<LayoutElement>()->SetPreferredHeight(1);
    Frames(1);
    EXPECT_EQ(PlaceOf(row).height, 100) << "a group that is switched off leaves its children in place";
}

TEST_F(LayoutTest, HeightsFollowFromWidths)
{
    SceneObject& column = Add("column", {0, 0, 400, 10});
    column.AddComponent<VerticalLayoutGroup>();
    column.AddComponent<ContentSizeFitter>().SetVerticalFit(ContentSizeFitter::Fit::PreferredSize);
    SceneObject& label = Add("label", {0, 0, 10, 10}, &column);
    Text& text = label.AddComponent<Text>();
    text.SetFontSize(20);
    text.SetText("Some words that need more than one line when there is not much room for them");
    Frames(1);
    float wide = PlaceOf(column).height;
    // The column started with a height of 10, so more than 15 shows that the label's height has
    // reached it.
    EXPECT_GT(wide, 15);
    // The label's height depends on how its words wrap, so the new width has to be settled before
    // the height is asked for, and both within one frame.
    column.GetRectTransform().SetWidth(150);
    Frames(1);
    EXPECT_GT(PlaceOf(column).height, wide * 1.9f);
    text.SetText("Few");
    Frames(1);
    EXPECT_LE(PlaceOf(column).height, wide);
}

TEST_F(LayoutTest, AGridFillsRowByRow)
{
    struct Case {
        GridLayoutGroup::Constraint constraint;
        int count;
        std::string across, down;
    };
    // Three cells and two gaps make 3 * 50 + 2 * 10 = 170, just the grid's width, so the flexible
    // grid has three columns. Two fixed columns need three rows, each 20 + 5 below the one before.
    // A single fixed row runs past the grid's edge, up to 240 + 50 = 290.
    const Case cases[] = {
        {GridLayoutGroup::Constraint::Flexible, 0, "0+50 60+50 120+50 0+50 60+50 ", "0+20 0+20 0+20 25+20 25+20 "},
        {GridLayoutGroup::Constraint::FixedColumns, 2, "0+50 60+50 0+50 60+50 0+50 ", "0+20 0+20 25+20 25+20 50+20 "},
        {GridLayoutGroup::Constraint::FixedRows, 1, "0+50 60+50 120+50 180+50 240+50 ", "0+20 0+20 0+20 0+20 0+20 "},
    };
    for (const Case& test : cases) {
        SceneObject& grid = Add("grid", {0, 0, 170, 200});
        auto& group = grid.AddComponent<GridLayoutGroup>();
        group.SetCellSize({50, 20});
        group.SetSpacing({10, 5});
        group.SetConstraint(test.constraint);
        group.SetConstraintCount(test.count);
        // The children ask for 1 by 1, which the grid overrides with its cell size.
        for (int i = 0; i < 5; ++i) AddChild(grid, {1, 1});
        Frames(1);
        EXPECT_EQ(Spans(grid, LayoutAxis::Horizontal), test.across);
        EXPECT_EQ(Spans(grid, LayoutAxis::Vertical), test.down);
    }
}

// Changes other layouts and reads one of them as soon as its own size changes, as the cells of a list do while they are filled.
class ImpatientCell : public Component {
    COMPONENT(ImpatientCell, Component)
public:
    void OnSizeChanged() override
    {
        for (const Ref<LayoutGroup>& other : others) other->SetPadding({5, 0, 0, 0});
        Layout::Settle(others.back()->GetObject());
    }
    // Needs at least one entry before the size changes, because the hook reads the last one.
    List<Ref<LayoutGroup>> others;
};
DESCRIBE(ImpatientCell) {}

TEST_F(LayoutTest, ALayoutMayBeAskedForInTheMiddleOfAnother)
{
    List<Ref<LayoutGroup>> rows;
    for (int i = 0; i < 5; ++i) {
        rows.Add(&Add("row", {0, 0, 300, 40}).AddComponent<HorizontalLayoutGroup>());
        AddChild(rows.back()->GetObject(), {50, 20});
    }
    // Settles all rows before the impatient cell exists, so its hook first runs for the change of
    // width below.
    Frames(1);
    rows[0]->GetObject().GetChild(0).AddComponent<ImpatientCell>().others = {rows[2], rows[3], rows[4]};

    // Rows 0 and 1 both wait for a layout. Resizing the cell in row 0 settles row 4 in the middle
    // of that, and row 1 must not be forgotten over it, nor the new padding of row 2.
    for (int i : {0, 1}) rows[i]->GetObject().GetChild(0).GetComponent<LayoutElement>()->SetPreferredWidth(70);
    Frames(1);
    EXPECT_EQ(Spans(rows[1]->GetObject(), LayoutAxis::Horizontal), "0+70 ");
    EXPECT_EQ(Spans(rows[2]->GetObject(), LayoutAxis::Horizontal), "5+50 ");
}
