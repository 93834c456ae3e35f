#pragma once
#include "net/HubEvent.h"

class RCManager_R55;

// Leagues, missions, live events, and the quests of new and returning players.
namespace ICMultiplayerEvent {

// ---- The player's league
inline HubEvent<> onLeagueDataUpdated, onLeagueDataIsNotUpdated; // the league's answer, with and without a change
inline HubEvent<int> onLeagueUp;                                 // the new level
inline HubEvent<> onObjectiveClaimFailed, onDailyMissionClaimFailed;
inline HubEvent<bool> onDailyMissionBadgeChanged, onLeagueBadgeChanged, onManagerRewardBadgeChanged, onManagerRewardLootBadgeChanged;

// ---- Live events
inline HubEvent<> onRefreshRBEProgress, onForceRefreshRBEInfo;
inline void OnRefreshRBEProgressCallback() { onRefreshRBEProgress(); }
inline void OnForceRefreshRBEInfo() { onForceRefreshRBEInfo(); }

// ---- New and returning players
inline HubEvent<> onGetNewbieTorvoQuestHistorySuccess, onUpdateNewbieTorvoQuestHelp;
inline HubEvent<const std::string&> onUpdateDataNewbieTorvoQuest; // the quest
inline HubEvent<RCManager_R55*> onGetRcProgress;
inline void OnGetRcProgress(RCManager_R55* progress) { onGetRcProgress(progress); }

} // namespace ICMultiplayerEvent
