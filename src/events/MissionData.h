#pragma once
#include "engine/core/Ptr.h"

#include <string>
#include <string_view>

class MissionData {
public:
    std::string Title, Description;
};

class MissionDataDataManager {
public:
    static MissionDataDataManager& Instance();
    Ptr<MissionData> GetData(std::string_view id);
};

class DailyMissionData {
public:
    std::string Title; // a key
    int ConditionB = 0;
};

class DailyMissionDataManager {
public:
    static DailyMissionDataManager& Instance();
    Ptr<DailyMissionData> GetData(std::string_view id);
};
