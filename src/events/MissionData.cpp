#include "events/MissionData.h"

#include "engine/core/NotBuilt.h"

MissionDataDataManager& MissionDataDataManager::Instance()
{
    static MissionDataDataManager instance;
    return instance;
}
Ptr<MissionData> MissionDataDataManager::GetData(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}

DailyMissionDataManager& DailyMissionDataManager::Instance()
{
    static DailyMissionDataManager instance;
    return instance;
}
Ptr<DailyMissionData> DailyMissionDataManager::GetData(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}
