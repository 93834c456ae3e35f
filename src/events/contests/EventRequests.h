#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Contests and challenges for players who return.
namespace Multiplayer {
UnsentRequest GetRulesBasedEvents(MessageCallback callback = nullptr);
UnsentRequest GetRulesBasedEventsProgress(MessageCallback callback = nullptr, bool getUpcoming = true);
UnsentRequest GetRulesBasedEventProgress(const std::string& eventId, MessageCallback callback = nullptr);
UnsentRequest GetRulesBasedEventPointMethodProgress(
    const std::string& eventId, const std::optional<List<std::string>>& pointMethodIds = {}, MessageCallback callback = nullptr);
UnsentRequest GetRulesBasedEventLeaderboard(const std::string& eventId, MessageCallback callback = nullptr);
UnsentRequest GetRulesBasedEventLeaderboardFaction(const std::string& evId, MessageCallback callback = nullptr);
UnsentRequest UpdateRulesBasedEvent(
    const List<std::string>& joinEventIds, const List<std::string>& getProgressEventIds, MessageCallback callback = nullptr);
UnsentRequest ClaimRulesBasedEventMilestoneReward(
    const std::string& eventId, bool singleClaim, MessageCallback callback = nullptr, const std::string& milestoneId = {});
UnsentRequest ClaimAllReward(const std::string& eventId, MessageCallback callback = nullptr);
UnsentRequest ClaimFreeSS(const std::string& eventId, MessageCallback callback = nullptr);
UnsentRequest GetRcProgress(MessageCallback callback = nullptr);
UnsentRequest ClaimRcReward(const std::string& challengeId, MessageCallback callback = nullptr);

// For developers
UnsentRequest DebugUnlockNextRcTask(const std::string& challengeId, MessageCallback callback = nullptr);
UnsentRequest DebugCompleteRcTask(const std::string& challengeId, MessageCallback callback = nullptr);
}
