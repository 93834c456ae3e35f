#pragma once
#include "engine/core/List.h"
#include "net/HubEvent.h"

#include <cstdint>
#include <string>

class Value;

// Somebody who has sent superstars on an outing.
struct GetFactionMissionJoinedMemberResponse {
    void LoadFromDict(const Value& record);

    std::string userID, userName, role;
    int level = 0, joinedSSCount = 0;
    int64_t lastOnline = 0; // Unix milliseconds; 0: now
};

// What an outing has brought.
struct FactionMissionRewardsData {
    void LoadFormDict(const Value& reply);

    int currencyAmount = 0;
    List<int> merchItems; // rows of the merchandise
};

namespace ICMultiplayerEvent {

inline HubEvent<const Value&> onProcessClaimFactionMissionReward; // the next mission there, together with "rewards"
inline HubEvent<const List<GetFactionMissionJoinedMemberResponse>&> onGetFactionMissionJoinedMembers;

} // namespace ICMultiplayerEvent
