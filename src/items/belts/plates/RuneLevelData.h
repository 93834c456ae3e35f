#pragma once
#include "data/DataManager.h"

// The chance and the price of raising a buff rune to one level.
class RuneLevelData {
public:
    static constexpr int MAX_LEVEL = 15;

    std::string ID; // the level that it leads to
    float PctSuccess = 0, PctSuccessSubs = 0;
    void Populate(const Record& record);

    bool IsHasRequiredSubGroup() const; // the player has the subscription that improves the chance
    float PercentSuccess() const;       // for this player
    std::string Desc() const;           // that chance in words
    int GetCostUpgrade(int star) const; // 0 for stars that the row lacks

private:
    List<int> m_costs;
};

class RuneLevelDataManager_R39 : public DataManager<RuneLevelData> {
    TABLE_MANAGER(RuneLevelDataManager_R39)
};
