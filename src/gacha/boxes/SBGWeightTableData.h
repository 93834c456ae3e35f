#pragma once
#include "data/DataManager.h"
#include "engine/core/Map.h"

// What is in a social box. The columns are parallel lists; a place in them is the "item index" by which servers, channels and
// boosts name an item.
class SBGWeightTableData {
public:
    void Populate(const Record& record);

    int Count() const { return ItemsID.Count(); }
    bool Has(int itemIndex) const { return itemIndex >= 0 && itemIndex < Count(); }
    // Turned over until somebody has drawn one. `pulled`: the items of which that is true.
    bool isItemHidden(int itemIndex, const List<int>& pulled) const;
    // By tier, for how many percent of the pulls it is good at this level. -1: the box must rise first.
    Map<int, float> GetTierRateByLevel(
        int currentLevel, const Map<int, List<int>>& itemsByTier, const List<int>& unlockedByBoosts, const Map<int, int>& remaining) const;
    void SortByValue(List<int>& itemIndexes) const; // the dearest first

    std::string ID;
    List<std::string> ItemsID, ItemsType;
    List<int> Amount;      // in a full box
    List<int> Tier;        // 1 is the best
    List<int> LevelUnlock; // of the box, from which on it can be drawn
    List<int> HCValue, Weight;
    List<int> QuantityPerAmount;                                           // what one pull of it gives
    List<int> ShowInActivityTracker, ShowInLogAndToast, HiddenUntilPulled; // 0 or 1
    int Version = -1;                                                      // which the server compares with its own
};

class SBGWeightTableDataManager : public DataManager<SBGWeightTableData> {
    TABLE_MANAGER(SBGWeightTableDataManager)
};
