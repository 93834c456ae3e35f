/*
 * Defines hub events as inline variables, so that all source files including them share the same
 * objects.
 */
#pragma once
#include "net/events/HubEvent.h"

namespace ICMultiplayerEvent {

inline HubEvent<> onParsePVEProgressDone, OnJoinChapterR46;
inline HubEvent<bool> OnUpdateNewPveProgress_R46;
inline HubEvent<> onGetLeaderboardR46Success, OnGetLeaderboardRank_R46, OnUpdateLeaderboardRank, OnClaimLeaderboardReward;

} // namespace ICMultiplayerEvent
