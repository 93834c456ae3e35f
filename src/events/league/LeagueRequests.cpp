#include "events/league/LeagueRequests.h"

#include "app/startup/SpindleStartUpScene.h"
#include "net/ICMPMessageType.h"
#include "net/ICMultiplayerEvent.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetPlayerLeague(int localLastUpdateTime, MessageCallback callback)
{
    return Post("lk_league/get_player_league_data/", {{"last_update_time", localLastUpdateTime}}, std::move(callback))->IfLost([](bool) {
        if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->ShouldWaitForLeagueData = false;
        ICMultiplayerEvent::onLeagueDataIsNotUpdated(); // whoever waits goes on with what the device has kept
    });
}

UnsentRequest ClaimDailyMissionR42(const std::string& missionId, MessageCallback callback)
{
    return Post("lk_league/claim_daily_missions_r42/", {{"daily_mission_id", missionId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_DAILY_MISSION})
        ->IfLost([](bool) { ICMultiplayerEvent::onDailyMissionClaimFailed(); });
}

UnsentRequest ClaimDailyMilestone(int milestoneIdx, MessageCallback callback)
{
    return Post("lk_league/claim_daily_milestones_rewards/", {{"ms_idx", milestoneIdx}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_DAILY_MILESTONE})
        ->IfLost([](bool) { ICMultiplayerEvent::onDailyMissionClaimFailed(); });
}

UnsentRequest ClaimObjectiveReward(const std::string& id, MessageCallback callback)
{
    return Post("lk_league/claim_objective_rewards/", {{"obj_id", id}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_OBJECTIVE_REWARD})
        ->IfLost([](bool) { ICMultiplayerEvent::onObjectiveClaimFailed(); });
}

UnsentRequest ClaimLaurelMileStoneReward(int milestone, MessageCallback callback, bool isPremium, bool isClaimAll)
{
    return Post("lk_league/claim_laurel_milestones_rewards/", {{"ms_idx", milestone}, {"is_premium", int(isPremium), !isClaimAll}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::CLAIM_LAUREL_REWARD});
}

UnsentRequest ClaimRetroactiveReward(MessageCallback callback)
{
    return Post("lk_league/claim_retroactive_rewards/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_RETROACTIVE_REWARD});
}

}
