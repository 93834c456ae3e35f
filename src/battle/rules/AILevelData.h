#pragma once
#include "data/DataManager.h"

// How well the computer plays. The battle server does the playing; the game only asks whether a level exists.
class AILevelData {
public:
    std::string ID;
    void Populate(const Record& record);
};
class AILevelDataManager : public DataManager<AILevelData> {
    TABLE_MANAGER(AILevelDataManager)
};
