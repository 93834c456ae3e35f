/*
 * Declares the requests for the boss event, its scout missions and its leaderboard, each returning
 * one operation and taking an optional callback.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// The boss that a faction fights together.
namespace Multiplayer {
Ptr<TFServerOp> GetActiveFactionBossEvent(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFactionBossData(MessageCallback callback = nullptr);
// Needs the event's id as well as the wrestlers, so the caller must know the event before setting
// a lineup.
Ptr<TFServerOp> SetFactionBossLineup(const List<std::string>& wrestlerIDs, const std::string& eventId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetScoutMissionData(MessageCallback callback = nullptr);
Ptr<TFServerOp> SetScoutMissionSS(const std::string& ssId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetScoutMissionParticipant(int msIdx, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFactionBossLeaderboard(const std::string& bossEventId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFactionBossBoostReward(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetFactionBossQoL(const std::string& eventId, MessageCallback callback = nullptr); // answered by GET_FACTION_QOL
}
