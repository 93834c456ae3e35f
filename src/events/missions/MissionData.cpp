#include "events/missions/MissionData.h"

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
