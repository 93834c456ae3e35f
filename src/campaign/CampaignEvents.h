#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "net/HubEvent.h"

class RewardEntry;

namespace ICMultiplayerEvent {

inline HubEvent<> onParsePVEProgressDone, onProcessCheatUnlockPve, OnJoinChapterR46;
inline HubEvent<bool, const List<Ptr<RewardEntry>>&> onUseAmbush; // with the loot
inline HubEvent<bool> OnUpdateNewPveProgress_R46;
inline HubEvent<> onGetLeaderboardR46Success, OnGetLeaderboardRank_R46, OnUpdateLeaderboardRank, OnClaimLeaderboardReward;

} // namespace ICMultiplayerEvent
