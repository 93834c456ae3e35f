#pragma once
#include "data/DataManager.h"

// What each player of a social box may claim when it reaches a level.
class SBGLevelUpBonusesData {
public:
    void Populate(const Record& record);

    std::string ID;
    List<std::string> LevelUpBonusItems; // "item:amount"
};

class SBGLevelUpBonusesDataManager : public DataManager<SBGLevelUpBonusesData> {
    TABLE_MANAGER(SBGLevelUpBonusesDataManager)
};
