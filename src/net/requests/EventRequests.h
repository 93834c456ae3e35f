#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Contests and challenges for players who return.
namespace Multiplayer {
Ptr<TFServerOp> GetRulesBasedEvents(MessageCallback callback = nullptr);
// answered by GET_RULES_BASED_EVENTS_PROGRESS
Ptr<TFServerOp> GetRulesBasedEventsProgress(MessageCallback callback = nullptr, bool getUpcoming = true);
// answered by GET_RULES_BASED_EVENTS_PROGRESS
Ptr<TFServerOp> GetRulesBasedEventProgress(const std::string& eventId, MessageCallback callback = nullptr);
// answered by GET_RULES_BASED_EVENT_PM_PROGRESS
Ptr<TFServerOp> GetRulesBasedEventPointMethodProgress(
    const std::string& eventId, const std::optional<List<std::string>>& pointMethodIds = {}, MessageCallback callback = nullptr);
// answered by GET_RULES_BASED_EVENT_LEADERBOARD
Ptr<TFServerOp> GetRulesBasedEventLeaderboard(const std::string& eventId, MessageCallback callback = nullptr);
// answered by GET_RULES_BASED_EVENT_FACTION_LEADERBOARD
Ptr<TFServerOp> GetRulesBasedEventLeaderboardFaction(const std::string& evId, MessageCallback callback = nullptr);
Ptr<TFServerOp> UpdateRulesBasedEvent(
    const List<std::string>& joinEventIds, const List<std::string>& getProgressEventIds, MessageCallback callback = nullptr);
// answered by CLAIM_RULES_BASED_EVENT_MILESTONE_REWARD
Ptr<TFServerOp> ClaimRulesBasedEventMilestoneReward(
    const std::string& eventId, bool singleClaim, MessageCallback callback = nullptr, const std::string& milestoneId = {});
Ptr<TFServerOp> ClaimAllReward(const std::string& eventId, MessageCallback callback = nullptr);
Ptr<TFServerOp> ClaimFreeSS(const std::string& eventId, MessageCallback callback = nullptr); // answered by CLAIM_CSS
Ptr<TFServerOp> GetRcProgress(MessageCallback callback = nullptr);
Ptr<TFServerOp> ClaimRcReward(const std::string& challengeId, MessageCallback callback = nullptr); // answered by CLAIM_RC_REWARD

// For developers
Ptr<TFServerOp> DebugUnlockNextRcTask(const std::string& challengeId, MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugCompleteRcTask(const std::string& challengeId, MessageCallback callback = nullptr);
}
