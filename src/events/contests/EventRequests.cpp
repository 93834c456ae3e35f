#include "events/contests/EventRequests.h"

#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetRulesBasedEvents(MessageCallback callback) { return Post("lk_rules_events/get_active_events/", {}, std::move(callback)); }

UnsentRequest GetRulesBasedEventsProgress(MessageCallback callback, bool getUpcoming)
{
    return Post("lk_rules_events/get_progress/", {{"include_coming", int(getUpcoming)}}, std::move(callback),
        {.answer = ICMPMessageType::GET_RULES_BASED_EVENTS_PROGRESS});
}

UnsentRequest GetRulesBasedEventProgress(const std::string& eventId, MessageCallback callback)
{
    return Post("lk_rules_events/get_event_progress/", {{"event_id", eventId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_RULES_BASED_EVENT_PROGRESS});
}

UnsentRequest GetRulesBasedEventPointMethodProgress(
    const std::string& eventId, const std::optional<List<std::string>>& pointMethodIds, MessageCallback callback)
{
    return Post("lk_rules_events/get_point_method_progress/",
        {{"pm_ids", JsonText(pointMethodIds.value_or(List<std::string>())), pointMethodIds.has_value()}, {"event_id", eventId}},
        std::move(callback), {.answer = ICMPMessageType::GET_RULES_BASED_EVENT_PM_PROGRESS});
}

UnsentRequest GetRulesBasedEventLeaderboard(const std::string& eventId, MessageCallback callback)
{
    return Post("lk_rules_events/get_leaderboard/", {{"event_id", eventId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_RULES_BASED_EVENT_LEADERBOARD});
}

UnsentRequest GetRulesBasedEventLeaderboardFaction(const std::string& evId, MessageCallback callback)
{
    return Post("lk_rules_events/get_faction_leaderboard/", {{"event_id", evId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_RULES_BASED_EVENT_FACTION_LEADERBOARD});
}

UnsentRequest UpdateRulesBasedEvent(
    const List<std::string>& joinEventIds, const List<std::string>& getProgressEventIds, MessageCallback callback)
{
    return Post("lk_rules_events/update_events/",
        {{"join_event_ids", JsonText(joinEventIds)}, {"get_progress_event_ids", JsonText(getProgressEventIds)}}, std::move(callback));
}

UnsentRequest ClaimRulesBasedEventMilestoneReward(
    const std::string& eventId, bool singleClaim, MessageCallback callback, const std::string& milestoneId)
{
    return Post("lk_rules_events/claim_milestone_reward/",
        {{"event_id", eventId}, {"single_claim", singleClaim}, {"milestone_id", milestoneId, !milestoneId.empty()}, {"allow_open_bag", 1}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::CLAIM_RULES_BASED_EVENT_MILESTONE_REWARD});
}

UnsentRequest ClaimAllReward(const std::string& eventId, MessageCallback callback)
{
    return Post("lk_rules_events/claim_all_rewards/", {{"event_id", eventId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_ALL_REWARD});
}

UnsentRequest ClaimFreeSS(const std::string& eventId, MessageCallback callback)
{
    return Post("lk_rules_events/claim_css/", {{"event_id", eventId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_CSS});
}

}
