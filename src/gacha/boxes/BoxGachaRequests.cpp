#include "gacha/boxes/BoxGachaRequests.h"

#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "sdk/AnalyticsPackage.h"

namespace Multiplayer {

UnsentRequest SBGGetActiveEvents(MessageCallback callback) { return Post("lk_sbg/get_active_events/", {}, std::move(callback)); }

UnsentRequest SBGGetBoxDetails(const std::string& eventId, MessageCallback callback, bool forBadgeOnly)
{
    return Post("lk_sbg/view_box_r38/",
        {{"event_id", eventId}, {"for_badge_only", forBadgeOnly}, {"device_token", AnalyticsPackage::GetDeviceToken()}},
        std::move(callback), {.answer = ICMPMessageType::SBG_GET_BOX_DETAILS});
}

UnsentRequest SBGGetBoxUpdate(const std::string& eventId, const std::string& lastUpdateTs, MessageCallback callback)
{
    return Post("lk_sbg/get_box_update/", {{"event_id", eventId}, {"last_get_ts", lastUpdateTs}}, std::move(callback));
}

UnsentRequest SBGPullBox(const std::string& eventId, int version, SBGCurrencyUsed currency, int pullCount, MessageCallback callback)
{
    return Post("lk_sbg/pull_box/", {{"event_id", eventId}, {"version", version}, {"is_hc_used", int(currency)}, {"pull_count", pullCount}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::SBG_PULL_BOX});
}

UnsentRequest SBGPullBoxFree(const std::string& eventId, int sbgVersion, MessageCallback callback)
{
    return Post("lk_sbg/pull_free/", {{"event_id", eventId}, {"version", sbgVersion}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::SBG_PULL_BOX_FREE});
}

UnsentRequest SBGClaimLevelUpBonuses(const std::string& eventId, int sbgVersion, MessageCallback callback)
{
    return Post("lk_sbg/claim_levelup_bonus/", {{"event_id", eventId}, {"version", sbgVersion}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::SBG_CLAIM_LEVELUP_BONUSES});
}

UnsentRequest SBGGetJoinBoxPubnub(MessageCallback callback)
{
    return Post("lk_sbg/get_joined_box_pubnub_channels/", {}, std::move(callback));
}

UnsentRequest SBGResetBox(const std::string& eventId, const std::string& isReset, MessageCallback callback)
{
    return Post("lk_sbg/reset_box/", {{"event_id", eventId}, {"is_reset_progress", isReset}}, std::move(callback));
}

UnsentRequest DebugSBGLevelUp(const std::string& eventId, int point, MessageCallback callback)
{
    return Post("lk_sbg/add_point/", {{"event_id", eventId}, {"added_point", point}}, std::move(callback));
}

}
