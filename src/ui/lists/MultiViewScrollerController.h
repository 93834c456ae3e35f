#pragma once
#include "ui/lists/ScrollerController.h"

#include <deque>
#include <unordered_map>

// A row that names the template of its cell.
class MultiViewScrollerData : public ScrollerDataBase {
public:
    virtual std::string GetPrefabName() const = 0; // as registered for screens
};

// A list whose rows look different. Each row is as large as its cell turns out to be. It is measured once, so a row whose
// contents change their size has to be replaced by a new one.
class MultiViewScrollerController : public ScrollerController {
    COMPONENT(MultiViewScrollerController, ScrollerController)
public:
    static constexpr size_t CACHE_SIZE = 1000;

    float GetCellViewSize(RecyclingList& list, int dataIndex) override;
    float GetCellViewWidth(RecyclingList& list, int dataIndex) override;
    float GetCellViewHeight(RecyclingList& list, int dataIndex) override;
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;
    void CenteringCell(const Ptr<ScrollerDataBase>& row) override;
    using ScrollerController::Reset;
    void Reset(bool keepPosition) override;

private:
    float GetCacheSize(const Ptr<ScrollerDataBase>& row);
    float Measure(const Ptr<MultiViewScrollerData>& row);
    Ref<ScrollerTileCellView> GetAutoLayoutCellView(const std::string& shortName);
    SceneObject& AutoLayoutRoot();

    Ref<SceneObject> autoLayoutRoot; // below it cells are laid out as in the list, out of sight
    std::unordered_map<Ptr<ScrollerDataBase>, float> autoLayoutSizeCache;
    std::deque<Ptr<ScrollerDataBase>> autoLayoutSizeCacheOrder;
    Map<std::string, Ref<ScrollerTileCellView>> autoLayoutCellViews;
    bool isInit = false;
};
