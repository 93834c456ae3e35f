/*
 * Declares the requests that read events, their progress and leaderboards, join events and claim
 * rewards. The event calls are mostly keyed by an event id, while the claims and debug calls of
 * the returning players' part take a challenge id. Callbacks may be left out, and the message
 * named beside a call tells which answer belongs to it. Two progress calls share one answer, so
 * its handler must cope with both.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Contests and challenges for players who return.
namespace Multiplayer {
UnsentRequest GetRulesBasedEvents(MessageCallback callback = nullptr);
// answered by GET_RULES_BASED_EVENTS_PROGRESS
UnsentRequest GetRulesBasedEventsProgress(MessageCallback callback = nullptr, bool getUpcoming = true);
// answered by GET_RULES_BASED_EVENTS_PROGRESS
UnsentRequest GetRulesBasedEventProgress(const std::string& eventId, MessageCallback callback = nullptr);
// answered by GET_RULES_BASED_EVENT_PM_PROGRESS
UnsentRequest GetRulesBasedEventPointMethodProgress(
    const std::string& eventId, const std::optional<List<std::string>>& pointMethodIds = {}, MessageCallback callback = nullptr);
// answered by GET_RULES_BASED_EVENT_LEADERBOARD
UnsentRequest GetRulesBasedEventLeaderboard(const std::string& eventId, MessageCallback callback = nullptr);
// answered by GET_RULES_BASED_EVENT_FACTION_LEADERBOARD
UnsentRequest GetRulesBasedEventLeaderboardFaction(const std::string& evId, MessageCallback callback = nullptr);
// Both lists have the same type, so swapping them compiles: the first holds the events to join,
// the second those whose progress is wanted.
UnsentRequest UpdateRulesBasedEvent(
    const List<std::string>& joinEventIds, const List<std::string>& getProgressEventIds, MessageCallback callback = nullptr);
// answered by CLAIM_RULES_BASED_EVENT_MILESTONE_REWARD
UnsentRequest ClaimRulesBasedEventMilestoneReward(
    const std::string& eventId, bool singleClaim, MessageCallback callback = nullptr, const std::string& milestoneId = {});
UnsentRequest ClaimAllReward(const std::string& eventId, MessageCallback callback = nullptr);
UnsentRequest ClaimFreeSS(const std::string& eventId, MessageCallback callback = nullptr); // answered by CLAIM_CSS
UnsentRequest GetRcProgress(MessageCallback callback = nullptr);
// Needs the id of the challenge, whereas GetRcProgress takes no id at all.
UnsentRequest ClaimRcReward(const std::string& challengeId, MessageCallback callback = nullptr); // answered by CLAIM_RC_REWARD

// For developers
UnsentRequest DebugUnlockNextRcTask(const std::string& challengeId, MessageCallback callback = nullptr);
UnsentRequest DebugCompleteRcTask(const std::string& challengeId, MessageCallback callback = nullptr);
}
