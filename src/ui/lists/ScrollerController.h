#pragma once
#include "engine/ui/RecyclingList.h"

class ScrollerTileCellView;

// One row of a scroll list. Features derive their own, with what their cells show.
class ScrollerDataBase : public Shared {
public:
    // Fills a cell for this row, each time the cell gets it: it must overwrite all that the row before left there.
    Callback<Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase>, Ref<SceneObject>> DataPopulateCallback;
};

// The base of every cell.
class ScrollerTileCellView : public RecyclingCell {
    COMPONENT(ScrollerTileCellView, RecyclingCell)
public:
    Ptr<ScrollerDataBase> data;

    virtual void SetData(const Ptr<ScrollerDataBase>& row);
    void RefreshCellView() override { SetData(data); }
};

// The list of a screen: it owns the rows and answers what the scroll list asks.
// Call SetData, then Reset; after changes of the rows themselves, Refresh.
class ScrollerController : public Component, public RecyclingListSource {
    COMPONENT(ScrollerController, Component)
public:
    Ref<RecyclingList> myScroller;
    bool keepPositionOnReset = false;
    std::string CellViewPrefabName; // of a registered template; goes before CellViewPrefab
    Vector2 TileSize{100, 100};

    int GetNumberOfCells(RecyclingList& list) override;
    float GetCellViewSize(RecyclingList& list, int dataIndex) override;
    virtual float GetCellViewWidth(RecyclingList& list, int dataIndex);
    virtual float GetCellViewHeight(RecyclingList& list, int dataIndex);
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;
    virtual void CenteringCell(const Ptr<ScrollerDataBase>& row); // brings it to the start of the view

    virtual void SetData(const List<Ptr<ScrollerDataBase>>& rows);
    template <class Row>
    void SetData(const List<Ptr<Row>>& rows)
    {
        SetData(List<Ptr<ScrollerDataBase>>(rows.begin(), rows.end()));
    }
    const List<Ptr<ScrollerDataBase>>& GetData() const { return data; }
    void Reset() { Reset(keepPositionOnReset); }
    virtual void Reset(bool keepPosition);
    void Refresh();

    virtual void SetTileSize(Vector2 newSize) { TileSize = newSize; }
    virtual void SetTileSize(float newX, float newY) { TileSize = {newX, newY}; }
    Vector2 GetTileSize() const { return TileSize; }
    void SetCellViewPrefab(const Ref<SceneObject>& cellTemplate);
    void SetCellViewPrefab(std::string_view shortName) { CellViewPrefabName = shortName; }
    Ref<ScrollerTileCellView> GetCellViewPrefab();

    float GetScrollerPos() const { return myScroller->GetScrollPosition(); }
    void SetScrollerPos(float position) { myScroller->SetScrollPosition(position); }
    Ref<RectTransform> GetContainerRoot() const { return myScroller->GetContainer(); }
    List<Ref<SceneObject>> GetActiveCells() const;

protected:
    Ref<RecyclingCell> FillCell(RecyclingList& list, const Ref<ScrollerTileCellView>& cellTemplate, int dataIndex, int cellIndex);
    void ReloadRows(bool keepPosition);

    Ref<ScrollerTileCellView> CellViewPrefab;
    List<Ptr<ScrollerDataBase>> data;
    bool hasData = false; // SetData was called
    bool mIsCellViewPrefabInit = false;
};
