#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

#include <benchmark/benchmark.h>

class BenchRows : public Component, public RecyclingListSource {
    COMPONENT(BenchRows, Component)
public:
    int GetNumberOfCells(RecyclingList&) override { return rows; }
    float GetCellViewSize(RecyclingList&, int) override { return 100; }
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int row, int) override
    {
        Ref<RecyclingCell> cell = list.GetCell(cellTemplate);
        cell->GetComponentBelow<Text>()->SetText(std::to_string(row));
        return cell;
    }
    int rows = 0;
    Ref<RecyclingCell> cellTemplate;
};
DESCRIBE(BenchRows) {}

// A frame in which a list moves by half a row; the number of rows must not matter.
static void ScrollList(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    SceneObject& canvas = SceneObject::MakeUI("Canvas");
    canvas.AddComponent<Canvas>();
    SceneObject& window = SceneObject::MakeUI("Window", &canvas);
    window.GetRectTransform().Stretch();
    window.AddComponent<ScrollView>().horizontal = false;
    RecyclingList& list = window.AddComponent<RecyclingList>();
    SceneObject& cell = SceneObject::MakeUI("Row", &canvas);
    cell.AddComponent<HorizontalLayoutGroup>();
    for (int i = 0; i < 10; ++i) SceneObject::MakeUI("Part", &cell).AddComponent<Image>();
    SceneObject::MakeUI("Text", &cell).AddComponent<Text>();
    BenchRows& rows = canvas.AddComponent<BenchRows>();
    rows.cellTemplate = &cell.AddComponent<RecyclingCell>();
    rows.rows = int(state.range(0));
    list.source = &rows;
    list.Reload();
    float position = 0;
    for (auto _ : state) {
        position = position + 50 < list.GetScrollSize() ? position + 50 : 0;
        list.SetScrollPosition(position);
        RunFrame();
    }
    DestroyNow(&canvas);
}
BENCHMARK(ScrollList)->Arg(100)->Arg(10000)->Unit(benchmark::kMicrosecond);

// A screen with 1,500 pictures and 300 texts in layouts, on which nothing changes.
static void UnchangedLayouts(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    SceneObject& canvas = SceneObject::MakeUI("Canvas");
    canvas.AddComponent<Canvas>();
    canvas.AddComponent<VerticalLayoutGroup>();
    for (int row = 0; row < 300; ++row) {
        SceneObject& object = SceneObject::MakeUI("Row", &canvas);
        object.AddComponent<HorizontalLayoutGroup>();
        for (int i = 0; i < 5; ++i) SceneObject::MakeUI("Part", &object).AddComponent<Image>();
        SceneObject::MakeUI("Text", &object).AddComponent<Text>().SetText("Row " + std::to_string(row));
    }
    for (int i = 0; i < 3; ++i) RunFrame();
    for (auto _ : state) RunFrame();
    DestroyNow(&canvas);
}
BENCHMARK(UnchangedLayouts)->Unit(benchmark::kMicrosecond);
