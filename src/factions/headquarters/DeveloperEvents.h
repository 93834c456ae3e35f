#pragma once
#include "net/HubEvent.h"

// The server has done what a developer asked for: the requests in FactionHeadquartersRequests.h that cheat.
namespace ICMultiplayerEvent {

inline HubEvent<> onProcessCheatLevelAndExp, onProcessCheatJoinMission, onProcessCheatMissionRushToken, onProcessCheatFactionTierUpItems;

} // namespace ICMultiplayerEvent
