#include "net/Multiplayer.h"

#include "app/profile/PlayerInfoScript.h"
#include "net/RequestBuilder.h"
#include "sdk/AnalyticsPackage.h"

Ptr<TFServerOp> Multiplayer::GetGrossRevenue(MessageCallback callback)
{
    return Post("ic_billing/get_gross_revenue/", {{"user_id", PlayerInfoScript::Player().ID}, {"device_id", AnalyticsPackage::GetDeviceToken()}},
                std::move(callback));
}
Ptr<TFServerOp> Multiplayer::GetPlayerProfile(MessageCallback callback) { return Post("ic_multiplayer/get_player_profile/", {}, std::move(callback)); }
Ptr<TFServerOp> Multiplayer::GetWrestlers(MessageCallback callback) { return Post("ic_multiplayer/superstars/get/", {}, std::move(callback)); }
Ptr<TFServerOp> Multiplayer::GetPVEProgress(MessageCallback callback) { return Post("pve/progress/", {}, std::move(callback)); }
Ptr<TFServerOp> Multiplayer::GetPerkR43(MessageCallback callback) { return Post("lk_userdata/get_player_state_r43", {}, std::move(callback)); }
