#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Map.h"
#include "engine/ui/RecyclingList.h"

class Image;
class InventoryItem;
class SBGHomeData;
class SBGMainController;
class SBGTierData;
class Sprite;
class Texture;

// What is in the open social box, as a list: the top area, and for each tier a bar and rows of four prizes.
// All screens of the box get their pictures of prizes here.
class SBGHomeScrollerController : public Component, public RecyclingListSource {
    COMPONENT(SBGHomeScrollerController, Component)
public:
    void Clear();
    void AddTier(int tier, const List<int>& items);
    void AddData(const Ptr<SBGHomeData>& row, bool reload = false);
    void ReloadData();    // from the top
    void ReloadInPlace(); // with what has changed meanwhile
    bool IsBelowView(int item) const;
    int GetNumberOfCells(RecyclingList& list) override { return _data.Count(); }
    float GetCellViewSize(RecyclingList& list, int dataIndex) override;
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

    // Of the whole box, whatever tier is shown.
    int TotalRemainingRewardCount() const;
    int TotalOriginalRewardCount() const;
    int TotalRemainingUnlockedRewardCount() const; // that the player may win now
    int RemainingCountOnGrid(int tier) const;

    void OnSetFilterType(int filter); // 0: all tiers
    void SortTier(bool ascending);

    using Done = Callback<>;
    void LoadRewardSprite(const Ptr<InventoryItem>& item, const Ref<Image>& image, Done done, bool isHidden);
    void LoadRewardSprite(const std::string& texturePath, const Ref<Image>& image, Done done, bool isHidden);

    void OnCreated() override;
    void OnEnabled() override;

    Ref<SBGMainController> _sbgMain;
    Ref<RecyclingList> scroller;
    Ref<SceneObject> topAreaCellPrefab, tierBarCellPrefab, itemRowCellPrefab;
    Ptr<Sprite> sprHiddenIcon; // of a prize that nobody has drawn yet

private:
    using Rows = List<Ptr<SBGHomeData>>;
    const Rows& AllRows() const { return _cachedDataForFilter.empty() ? _data : _cachedDataForFilter; }
    int Sum(int (SBGTierData::*count)() const) const;
    static void NumberBars(const Rows& rows);
    void StopLoad(const Ref<Image>& image);

    Rows _data;                // that are shown
    Rows _cachedDataForFilter; // all of them, once a tier was chosen
    Map<std::string, Ptr<Texture>> cacheSpriteRewards;
    Map<const Image*, int> m_loads; // that are under way: a tile is used again before its picture has come
};
