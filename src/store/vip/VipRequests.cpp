#include "store/vip/VipRequests.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "sdk/AnalyticsPackage.h"

namespace Multiplayer {

UnsentRequest GetVipRoomInfo(MessageCallback callback)
{
    return Post("lk_vip/get_vip_room_info/", {}, std::move(callback), {.answer = ICMPMessageType::GET_VIP_ROOM_INFO});
}

UnsentRequest ClaimAutoClearTicket(MessageCallback callback)
{
    return Post("lk_vip/claim_auto_clear_ticket/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_AUTO_CLEAR_TICKET});
}

UnsentRequest InitVipPoint(MessageCallback callback) { return Post("lk_vip/init_vip/", {}, std::move(callback)); }

UnsentRequest ClaimInitVipPoint(MessageCallback callback, bool retry)
{
    return Post("lk_vip/claim_vip_point/", {}, std::move(callback),
        {.isPurchase = true, .unsignedFields = {{"retry", "1", retry}}, .answer = ICMPMessageType::CLAIM_INIT_VIP_POINT});
}

UnsentRequest DeactiveJQVSFeatures(MessageCallback callback)
{
    return Post("lk_vip/deactive_jqvs_features", {}, std::move(callback), {.answer = ICMPMessageType::VALIDATE_JQVS});
}

UnsentRequest AddVIPPoint(int point, MessageCallback callback, int pure)
{
    return Post(
        "lk_vip/cheat_update_point/", {{"point", std::to_string(point)}, {"pure", std::to_string(pure), pure != 0}}, std::move(callback));
}

UnsentRequest ActivateVIP(int endTime, MessageCallback callback)
{
    return Post("lk_vip/cheat_activate_vip/", {{"end_time", std::to_string(endTime)}}, std::move(callback));
}

UnsentRequest DeactivateVIP(int endTime, MessageCallback callback)
{
    return Post("lk_vip/cheat_deactivate_vip/", {{"end_time", std::to_string(endTime)}}, std::move(callback));
}

UnsentRequest AddUptime(int uptime, MessageCallback callback)
{
    return Post("lk_vip/cheat_update_uptime/", {{"uptime", std::to_string(uptime)}}, std::move(callback));
}

UnsentRequest CheckSubsription(const List<std::string>& groupIds, MessageCallback callback)
{
    return Post("ic_billing/r32/check_subscription/", {{"group_ids", JsonText(groupIds)}}, std::move(callback),
        {.answer = ICMPMessageType::UPDATE_SUBSCRIPTION_DATA});
}

UnsentRequest GetPriceInUSDPackage(const std::string& packageId, MessageCallback callback)
{
    return Post("ic_billing/get_price_in_usd_package/", {{"package_id", packageId}}, std::move(callback));
}

UnsentRequest GetSubscriptionInfo(const std::string& groupId, MessageCallback callback)
{
    return Post("ic_billing/r32/get_subscription_info/", {{"group_id", groupId}}, std::move(callback));
}

UnsentRequest SubsClaimScheduleReward(const std::string& groupId, const std::string& scheduleId, bool claimAll, MessageCallback callback)
{
    return Post("ic_billing/r32/claim_scheduled_rewards/",
        {{"group_id", groupId}, {"schedule_id", scheduleId}, {"claim_mode", claimAll ? 2 : 1}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::GRABBAG_OPEN});
}

UnsentRequest GetGrossRevenue(MessageCallback callback)
{
    return Post("ic_billing/get_gross_revenue/",
        {{"user_id", PlayerInfoScript::Player().ID}, {"device_id", AnalyticsPackage::GetDeviceToken()}}, std::move(callback));
}

UnsentRequest CheatRemoveSubs(const List<std::string>& subsGroupIds, MessageCallback callback)
{
    return Post("ic_billing/r32/cheat_remove_subscriptions/", {{"group_ids", JsonText(subsGroupIds)}}, std::move(callback));
}

UnsentRequest CheatExpireSubs(const List<std::string>& subsGroupIds, MessageCallback callback)
{
    return Post("ic_billing/r32/cheat_expire_subscriptions/", {{"group_ids", JsonText(subsGroupIds)}}, std::move(callback));
}

}
