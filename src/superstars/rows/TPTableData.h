#pragma once
#include "data/DataManager.h"

// The training points that moves cost from level to level, for superstars of one rarity.
// Places count from 0: the first cost leads from level 1 to 2.
class TPTableData {
public:
    std::string ID; // the rarity
    List<int> costs;

    int GetLevelCount() const { return costs.Count(); }
    int GetCost(int place) const;                                                             // the last one from there on
    int GetSpentTP(int level) const;                                                          // to get there from level 1
    bool GetPreviewLevel(int place, int points, int& previewLevel, int& previewPoints) const; // whether that is the highest
    int GetXPToMaxLevel(int place, int points) const;
    void Populate(const Record& record);
};
class TPTableDataManager : public DataManager<TPTableData> {
    TABLE_MANAGER(TPTableDataManager)
public:
    int MAX_LEVEL = 0; // the most costs that a rarity has
protected:
    void Clear() override;
    void PostLoad() override;
};
