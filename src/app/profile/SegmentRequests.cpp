#include "app/profile/SegmentRequests.h"

#include "net/RequestBuilder.h"
#include "sdk/AnalyticsPackage.h"

namespace Multiplayer {

UnsentRequest GetSCSData(MessageCallback callback, bool isRealTime)
{
    return Post("lk_scs/get_segment/", {{"is_realtime", "1", isRealTime}, {"device_token", AnalyticsPackage::GetDeviceToken()}},
        std::move(callback));
}

UnsentRequest SetSCSAttributes(const Value& paramDict, MessageCallback callback)
{
    return Post("lk_scs/set_scs_attributes/", {{"params", JsonText(paramDict)}}, std::move(callback));
}

UnsentRequest GetAdsLimitData(MessageCallback callback) { return Post("ads_norvnae/get_ads_limit_data/", {}, std::move(callback)); }

}
