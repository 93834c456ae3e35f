#include "events/missions/MissionRequests.h"

#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetMissions(bool forceRenew, MessageCallback callback)
{
    return Post(
        "daily_mission/get_daily_missions/", {{"force_renew", forceRenew}}, std::move(callback), {.answer = ICMPMessageType::GET_MISSIONS});
}

UnsentRequest ClaimMission(const std::string& missionId, MessageCallback callback)
{
    return Post("daily_mission/claim_daily_mission/", {{"daily_mission_id", missionId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_MISSION});
}

UnsentRequest ClaimMissionAll(const std::string& missionId, MessageCallback callback)
{
    return Post("daily_mission/claim_daily_mission_all/", {{"daily_mission_id", missionId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_MISSION});
}

UnsentRequest DumpMission(const std::string& missionId, MessageCallback callback)
{
    return Post("mission/dump_mission/", {{"mission_id", missionId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::DUMP_MISSION});
}

UnsentRequest RushMission(const std::string& missionId, MessageCallback callback)
{
    return Post("mission/rush_mission/", {{"mission_id", missionId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::RUSH_MISSION});
}

UnsentRequest ClaimMissionGrabBag(MessageCallback callback)
{
    return Post(
        "mission/claim_grab_bag/", {}, std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::CLAIM_MISSION_GRAB_BAG});
}

}
