#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Contests.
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
}
