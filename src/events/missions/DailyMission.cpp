#include "events/missions/DailyMission.h"

#include "core/TFUtils.h"
#include "events/missions/DailyMissionData.h"

DailyMission::DailyMission(std::string_view id, int points, int progress, MissionState state, int claimedBy)
    : Form(DailyMissionDataManager::Instance().GetData(id)), state(state), progress(progress), missionPoint(points), claimedBy(claimedBy)
{
}

void DailyMission::UpdateData(int newProgress, MissionState newState, int newClaimedBy)
{
    progress = newProgress;
    state = newState;
    claimedBy = newClaimedBy;
}

Value DailyMission::SerializeDataToDict() const
{
    return ValueMap{{ID_KEY, Form ? Form->ID : ""}, {PROGRESS_KEY, progress}, {STATE_KEY, int(state)}, {MISSION_POINT_KEY, missionPoint},
        {MISSION_CLAIMED_BY, claimedBy}};
}

void DailyMission::UpdateDataFromLocal(const Value& saved)
{
    Form = DailyMissionDataManager::Instance().GetData(TFUtils::LoadString(saved, ID_KEY, ""));
    progress = TFUtils::LoadInt(saved, PROGRESS_KEY, 0);
    state = MissionState(TFUtils::LoadInt(saved, STATE_KEY, 0));
    missionPoint = TFUtils::LoadInt(saved, MISSION_POINT_KEY, 0);
    claimedBy = TFUtils::LoadInt(saved, MISSION_CLAIMED_BY, 0);
}
