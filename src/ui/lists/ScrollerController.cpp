#include "ui/lists/ScrollerController.h"

#include "app/assets/ZQXTemplateManager.h"
#include "core/OptionalFields.h"
#include "engine/ui/RectTransform.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UITemplates.h"

DESCRIBE(ScrollerTileCellView) {}

DESCRIBE(ScrollerController)
{
    FIELDS(myScroller, keepPositionOnReset, TileSize)
    OPTIONAL_FIELDS(CellViewPrefabName, CellViewPrefab)
}

void ScrollerTileCellView::SetData(const Ptr<ScrollerDataBase>& row)
{
    data = row;
    if (data) data->DataPopulateCallback(this, data, &GetObject());
}

int ScrollerController::GetNumberOfCells(RecyclingList&) { return data.Count(); }

float ScrollerController::GetCellViewSize(RecyclingList& list, int) { return list.IsHorizontal() ? TileSize.x : TileSize.y; }
float ScrollerController::GetCellViewWidth(RecyclingList&, int) { return TileSize.x; }
float ScrollerController::GetCellViewHeight(RecyclingList&, int) { return TileSize.y; }

Ref<RecyclingCell> ScrollerController::GetCellView(RecyclingList& list, int dataIndex, int cellIndex)
{
    return FillCell(list, GetCellViewPrefab(), dataIndex, cellIndex);
}

Ref<RecyclingCell> ScrollerController::FillCell(
    RecyclingList& list, const Ref<ScrollerTileCellView>& cellTemplate, int dataIndex, int cellIndex)
{
    Ref<ScrollerTileCellView> cell = As<ScrollerTileCellView>(list.GetCell(cellTemplate));
    if (!cell) return nullptr;
    cell->cellIndex = cellIndex;
    cell->dataIndex = dataIndex;
    cell->SetData(data[size_t(dataIndex)]);
    return cell;
}

// Resolved once; a name that is set later changes nothing.
Ref<ScrollerTileCellView> ScrollerController::GetCellViewPrefab()
{
    if (std::exchange(mIsCellViewPrefabInit, true)) return CellViewPrefab;
    if (!CellViewPrefabName.empty()) CellViewPrefab = UITemplates::GetPrefabComponent<ScrollerTileCellView>(CellViewPrefabName);
    else if (CellViewPrefab) ZQXTemplateManager::FixPrefab(&CellViewPrefab->GetObject());
    return CellViewPrefab;
}

void ScrollerController::SetCellViewPrefab(const Ref<SceneObject>& cellTemplate)
{
    CellViewPrefab = cellTemplate ? cellTemplate->GetComponent<ScrollerTileCellView>() : nullptr;
    CellViewPrefabName.clear();
}

void ScrollerController::SetData(const List<Ptr<ScrollerDataBase>>& rows)
{
    data = rows;
    hasData = true;
}

void ScrollerController::Reset(bool keepPosition)
{
    if (!hasData || !myScroller) return;
    myScroller->Refresh();
    ReloadRows(keepPosition);
}

void ScrollerController::ReloadRows(bool keepPosition)
{
    myScroller->source = this;
    if (keepPosition) myScroller->ReloadInPlace();
    else myScroller->Reload();
    // During the first tutorials lists stay at their start, where the tutorial's hand points.
    if (TutorialController::Instance() && !TutorialController::IsFTUEComplete()) myScroller->SetScrollPosition(0);
}

void ScrollerController::Refresh()
{
    if (myScroller) myScroller->Refresh();
}

List<Ref<SceneObject>> ScrollerController::GetActiveCells() const
{
    List<Ref<SceneObject>> objects;
    if (!myScroller) return objects;
    for (const Ref<RecyclingCell>& cell : myScroller->GetActiveCells()) objects.Add(&cell->GetObject());
    return objects;
}

void ScrollerController::CenteringCell(const Ptr<ScrollerDataBase>& row)
{
    float index = float(data.IndexOf(row));
    if (myScroller->IsHorizontal()) {
        myScroller->SetScrollPosition(index * TileSize.x);
        return;
    }
    float last = myScroller->GetContainer()->GetSize().y - myScroller->GetObject().GetRectTransform().GetSize().y;
    myScroller->SetScrollPosition(std::min(index * TileSize.y, last));
}
