#pragma once
#include "net/TFServerOp.h"

// Missions, leagues and daily claims.
namespace Multiplayer {
UnsentRequest GetMissions(bool forceRenew, MessageCallback callback = nullptr);
UnsentRequest ClaimMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimMissionAll(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest DumpMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest RushMission(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimMissionGrabBag(MessageCallback callback = nullptr);
UnsentRequest GetPlayerLeague(int localLastUpdateTime, MessageCallback callback = nullptr);
UnsentRequest ClaimDailyMissionR42(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimDailyMilestone(int milestoneIdx, MessageCallback callback = nullptr);
UnsentRequest ClaimObjectiveReward(const std::string& id, MessageCallback callback = nullptr);
UnsentRequest ClaimLaurelMileStoneReward(
    int milestone, MessageCallback callback = nullptr, bool isPremium = false, bool isClaimAll = false);
UnsentRequest ClaimRetroactiveReward(MessageCallback callback = nullptr);
}
