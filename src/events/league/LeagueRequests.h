#pragma once
#include "net/TFServerOp.h"

// The league, its missions and its track.
namespace Multiplayer {
UnsentRequest GetPlayerLeague(int localLastUpdateTime, MessageCallback callback = nullptr);
UnsentRequest ClaimDailyMissionR42(const std::string& missionId, MessageCallback callback = nullptr);
UnsentRequest ClaimDailyMilestone(int milestoneIdx, MessageCallback callback = nullptr);
UnsentRequest ClaimObjectiveReward(const std::string& id, MessageCallback callback = nullptr);
UnsentRequest ClaimLaurelMileStoneReward(
    int milestone, MessageCallback callback = nullptr, bool isPremium = false, bool isClaimAll = false);
UnsentRequest ClaimRetroactiveReward(MessageCallback callback = nullptr);
}
