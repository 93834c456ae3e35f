/*
 * Turns one entry of the server's list into a MissionInfo by joining it with its table row, and
 * finds missions in a list by ID.
 */
#include "events/missions/MissionInfo.h"

#include "core/TFUtils.h"
#include "events/missions/MissionData.h"
#include "items/RewardEntry.h"

Ptr<MissionInfo> MissionInfo::GetMissionInfo(const std::string& id, const Value& entry)
{
    const Ptr<MissionData> row = MissionDataDataManager::Instance().GetData(id);
    const Value* progress = entry.IsMap() ? entry.Find("progress_data") : nullptr;
    // Whoever gets a mission from here can use Data unchecked, since an entry without a row never
    // becomes one.
    if (!row || !progress) return nullptr;
    auto mission = New<MissionInfo>();
    mission->ID = id;
    mission->Data = row;
    mission->Type = MissionType(TFUtils::LoadInt(entry, "type", int(MissionType::Victory)));
    mission->Progress = TFUtils::LoadInt(*progress, "progress", 0);
    mission->Target = TFUtils::LoadInt(*progress, "total", 0);
    // Reaching the target is enough: 3 of 3 gives true, 2 of 3 false. Claimed and Locked are kept
    // apart, and IsClaimable weighs all three.
    mission->CanClaim = mission->Progress >= mission->Target;
    mission->Claimed = TFUtils::LoadBool(entry, "claimed", false);
    mission->Locked = TFUtils::LoadBool(entry, "locked", false);
    mission->DumpTimer = uint32_t(TFUtils::LoadLong(entry, "dump_timer"));
    mission->TimeLimit = uint32_t(TFUtils::LoadLong(entry, "time_limit"));
    mission->SpeedupCost = TFUtils::LoadInt(entry, "speedup_cost", 0);
    mission->IsLimitedTime = mission->TimeLimit != 0;
    // Only the first reward of the row is taken; without one, rewardEntry stays null.
    if (!row->Reward.empty()) mission->rewardEntry = New<RewardEntry>(row->Reward[0]);
    return mission;
}

Ptr<MissionInfo> MissionRewardInfo::Find(std::string_view id) const
{
    return Missions.Find([id](const Ptr<MissionInfo>& mission) { return mission->ID == id; });
}
