#include "ui/lists/MultiViewScrollerController.h"

#include "engine/scene/Instantiate.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "superstars/roster/RosterInventoryController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"

DESCRIBE(MultiViewScrollerController) {}

// ---- Sizes

// Below the tiles of the roster's rows there may stand more.
static float AdjustForRoster(float size)
{
    constexpr float kSmallest = 100, kWithShards = 180, kWithBoost = 160;
    Ref<RosterInventoryController> roster =
        UIManager::Instance() ? As<RosterInventoryController>(UIManager::Instance()->TopScreen()) : nullptr;
    if (!roster || size <= kSmallest) return size;
    if (RosterInventoryController::mSortType == RosterInventoryController::SortType::Shard) return std::max(size, kWithShards);
    bool boosted = roster->GetTabMode() == RosterInventoryController::TabMode::LT_Boost || roster->isInFactionBossLineUpSetUp;
    return boosted ? std::max(size, kWithBoost) : size;
}

float MultiViewScrollerController::GetCellViewSize(RecyclingList& list, int dataIndex)
{
    return AdjustForRoster(list.IsHorizontal() ? GetCellViewWidth(list, dataIndex) : GetCellViewHeight(list, dataIndex));
}

float MultiViewScrollerController::GetCellViewWidth(RecyclingList&, int dataIndex)
{
    float size = dataIndex < data.Count() ? GetCacheSize(data[size_t(dataIndex)]) : 0;
    return size != 0 ? size : TileSize.x;
}

float MultiViewScrollerController::GetCellViewHeight(RecyclingList&, int dataIndex)
{
    float size = dataIndex < data.Count() ? GetCacheSize(data[size_t(dataIndex)]) : 0;
    return size != 0 ? size : TileSize.y;
}

float MultiViewScrollerController::GetCacheSize(const Ptr<ScrollerDataBase>& row)
{
    auto known = autoLayoutSizeCache.find(row);
    if (known != autoLayoutSizeCache.end()) return known->second;
    Ptr<MultiViewScrollerData> measured = As<MultiViewScrollerData>(row);
    if (!measured) return 0;
    float size = Measure(measured);
    autoLayoutSizeCache[row] = size;
    // Rows that are shown stay known, however many they are: each reload asks for all of them.
    if (autoLayoutSizeCache.size() >= std::max(size_t(CACHE_SIZE), 2 * size_t(data.Count()))) {
        autoLayoutSizeCache.erase(autoLayoutSizeCacheOrder.front());
        autoLayoutSizeCacheOrder.pop_front();
    }
    autoLayoutSizeCacheOrder.push_back(row);
    return size;
}

float MultiViewScrollerController::Measure(const Ptr<MultiViewScrollerData>& row)
{
    const Ref<ScrollerTileCellView> source = UITemplates::GetPrefabComponent<ScrollerTileCellView>(row->GetPrefabName());
    if (!source) return 0;
    bool horizontal = myScroller->IsHorizontal();
    if (Ref<LayoutElement> element = source->GetComponent<LayoutElement>()) {
        float least = horizontal ? element->GetMinWidth() : element->GetMinHeight();
        if (least > 0) return least;
    }
    Ref<ScrollerTileCellView> cell = GetAutoLayoutCellView(row->GetPrefabName());
    cell->SetData(row);
    Layout::Rebuild(AutoLayoutRoot());
    Vector2 size = cell->GetObject().GetRectTransform().GetSize();
    return horizontal ? size.x : size.y;
}

Ref<ScrollerTileCellView> MultiViewScrollerController::GetAutoLayoutCellView(const std::string& shortName)
{
    Ref<ScrollerTileCellView>& cell = autoLayoutCellViews.Make(shortName);
    if (!cell) {
        if (Ref<ScrollerTileCellView> source = UITemplates::GetPrefabComponent<ScrollerTileCellView>(shortName))
            cell = Instantiate(source, &AutoLayoutRoot());
    }
    return cell;
}

SceneObject& MultiViewScrollerController::AutoLayoutRoot()
{
    if (autoLayoutRoot) return *autoLayoutRoot;
    SceneObject& root = SceneObject::MakeUI("Auto Layout Root", &GetObject());
    autoLayoutRoot = &root;
    constexpr float kOutOfSight = 2000;
    root.GetRectTransform().SetLocalPosition({0, kOutOfSight});
    Ref<LayoutGroup> group = myScroller->GetComponentBelow<VerticalLayoutGroup>(Inactive::Include);
    if (!group) group = myScroller->GetComponentBelow<HorizontalLayoutGroup>(Inactive::Include);
    if (group) CopyFields(*group, root.AddComponent(group->GetClass()));
    return root;
}

// ---- Cells

Ref<RecyclingCell> MultiViewScrollerController::GetCellView(RecyclingList& list, int dataIndex, int cellIndex)
{
    Ptr<MultiViewScrollerData> row = As<MultiViewScrollerData>(data[size_t(dataIndex)]);
    if (!row) return nullptr;
    return FillCell(list, UITemplates::GetPrefabComponent<ScrollerTileCellView>(row->GetPrefabName()), dataIndex, cellIndex);
}

void MultiViewScrollerController::CenteringCell(const Ptr<ScrollerDataBase>& row)
{
    float position = 0;
    for (int i = 0, end = data.IndexOf(row); i < end; ++i) position += GetCacheSize(data[size_t(i)]);
    myScroller->SetScrollPosition(position);
}

void MultiViewScrollerController::Reset(bool keepPosition)
{
    if (!hasData || !myScroller) return;
    if (!std::exchange(isInit, true)) myScroller->Refresh();
    constexpr float kPlenty = 10'000; // a row may be longer than the view, which perhaps has no size yet
    Vector2 room = myScroller->GetObject().GetRectTransform().GetSize();
    (myScroller->IsHorizontal() ? room.x : room.y) = kPlenty;
    AutoLayoutRoot().GetRectTransform().SetSize(room);
    AutoLayoutRoot().SetActive(true); // cells can be measured only while it is
    ReloadRows(keepPosition);
    AutoLayoutRoot().SetActive(false);
}
