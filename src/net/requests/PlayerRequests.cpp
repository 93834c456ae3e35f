/*
 * Builds the server requests for a player's own data: profile, settings, currencies, daily rewards
 * and chat reports. Each function passes a path and named fields to Post or PostTo and returns the
 * resulting operation, with lists and Value objects turned into a single field by JsonText. Most
 * callers' callbacks are moved straight through and see the reply themselves; SetClientData and
 * ChangeMultiplayerName wrap theirs and reduce the reply to a ResponseFlag. GetUserBadges also
 * sets a flag on BadgingManager_R49, and ReportChat reads the current player from
 * PlayerInfoScript.
 */
#include "net/requests/PlayerRequests.h"

#include "app/home/BadgingManager_R49.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "net/RequestBuilder.h"
#include "social/ChatEntryInfo.h"

namespace Multiplayer {

Ptr<TFServerOp> GetAllUserData(MessageCallback callback) { return Post("lk_userdata/get_user_data/", {}, std::move(callback)); }

Ptr<TFServerOp> GetPlayerProfile(MessageCallback callback) { return Post("ic_multiplayer/get_player_profile/", {}, std::move(callback)); }

Ptr<TFServerOp> GetPerkR43(MessageCallback callback) { return Post("lk_userdata/get_player_state_r43", {}, std::move(callback)); }

Ptr<TFServerOp> SetClientData(const std::string& clientData, SuccessCallback callback)
{
    // The wrapper ignores both values it is given and passes on ResponseFlag::Success whenever it
    // runs, so the callback learns nothing about the content of the reply. The callback is copied
    // into the lambda because it must outlive this function.
    return Post("ic_multiplayer/set_client_data/", {{"client_data", clientData}},
        [callback](bool, const Value&) { callback(ResponseFlag::Success); });
}

// The integer argument isn't sent; the name is the only field in the request.
Ptr<TFServerOp> CheckAndSetUniquePlayerName(const std::string& name, int, MessageCallback callback)
{
    return Post("ic_multiplayer/check_and_set_player_name/", {{"name", name}}, std::move(callback));
}

// Goes through PostTo, whose handler receives the reply and the numeric status, since the result
// depends on both.
Ptr<TFServerOp> ChangeMultiplayerName(const std::string& name, SuccessCallback callback)
{
    return PostTo("ic_multiplayer/change_player_name/", {{"name", name}}, [callback](const Value& reply, int status) {
        // The tests run left to right, so the success field is read only from a map that came with
        // status 200. A 200 reply with success true gives Success; a 200 reply without that field
        // falls back to false and gives Error, as does a status of 500.
        const bool isChanged = status == 200 && reply.IsMap() && TFUtils::LoadBool(reply, "success", false);
        callback(isChanged ? ResponseFlag::Success : ResponseFlag::Error);
    });
}

Ptr<TFServerOp> GetClientSetting(MessageCallback callback) { return Post("/lk_userdata/get_client_setting/", {}, std::move(callback)); }

// The whole object travels as text in the one field data, so this call has no way to name a single
// setting.
Ptr<TFServerOp> SetClientSetting(const Value& data, MessageCallback callback)
{
    return Post("/lk_userdata/set_client_setting/", {{"data", JsonText(data)}}, std::move(callback));
}

Ptr<TFServerOp> ClearClientSetting(MessageCallback callback) { return Post("/lk_userdata/clear_client_setting/", {}, std::move(callback)); }

Ptr<TFServerOp> SetTutorialDone(const List<std::string>& tutorialIds, MessageCallback callback)
{
    return Post("lk_userdata/set_tutorial_done/", {{"tutorials_done", JsonText(tutorialIds)}}, std::move(callback));
}

Ptr<TFServerOp> ResetUserFromTutorial(MessageCallback callback)
{
    return Post("lk_userdata/reset_user_from_tutorial/", {}, std::move(callback));
}

// The opt-in choice is sent as a number: true becomes 1 and false becomes 0.
Ptr<TFServerOp> SetNotificationConfig(const Value& configDictionary, bool isOptIn, MessageCallback callback)
{
    return Post(
        "lk_userdata/set_user_push_config/", {{"config", JsonText(configDictionary)}, {"is_optin", int(isOptIn)}}, std::move(callback));
}

Ptr<TFServerOp> GetUserBadges(const List<std::string>& battleShopCurrencyIds, MessageCallback callback)
{
    // Set before posting, so it tells that badges were requested, not that they have arrived.
    // BadgingManager_R49 must exist at this point.
    BadgingManager_R49::Instance()->CalledGetBadgesAPI = true;
    return Post("lk_userdata/get_user_badges/", {{"battle_shop_currency_ids", JsonText(battleShopCurrencyIds)}}, std::move(callback));
}

Ptr<TFServerOp> GetWrestlers(MessageCallback callback) { return Post("ic_multiplayer/superstars/get/", {}, std::move(callback)); }

Ptr<TFServerOp> ReportChat(const std::string& chatRoom, const ChatEntryInfo& entry, MessageCallback callback)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    // Empty names are replaced before sending. A chatter without a user name is reported as
    // "Unnamed"; a reporter whose MultiplayerPlayerName is empty appears under Name instead, so ""
    // and "Nova" send "Nova". The reporter has no further fallback: if both are empty, the field
    // is empty too.
    return Post("ic_multiplayer/report_chat/",
        {{"chatter_uuid", entry.UDID}, {"chatter_username", entry.UserName.empty() ? "Unnamed" : entry.UserName}, {"chatroom", chatRoom},
            {"timestamp", entry.TimestampSubmissionMS}, {"chat_content", entry.Message},
            {"reporter_username", player.MultiplayerPlayerName.empty() ? player.Name : player.MultiplayerPlayerName}},
        std::move(callback));
}

Ptr<TFServerOp> GetAllCurrency(MessageCallback callback) { return Post("lk_userdata/get_all_user_currency/", {}, std::move(callback)); }

Ptr<TFServerOp> GetCurrency(const List<std::string>& currencyNames, MessageCallback callback)
{
    return Post("lk_userdata/get_user_currency/", {{"currency_ids", JsonText(currencyNames)}}, std::move(callback));
}

Ptr<TFServerOp> ConvertCurrency(const std::string& packageId, MessageCallback callback, int64_t overrideToAmount)
{
    // The third value ties override_to_amount to a positive amount: 500 makes it true, while 0 or
    // a negative number makes it false.
    return Post("lk_userdata/convert_user_currency/",
        {{"package_id", packageId}, {"override_to_amount", overrideToAmount, overrideToAmount > 0}}, std::move(callback));
}

Ptr<TFServerOp> GetXP(MessageCallback callback) { return Post("lk_userdata/get_user_xp/", {}, std::move(callback)); }

Ptr<TFServerOp> GetAllTokens(MessageCallback callback) { return Post("lk_userdata/get_all_user_tokens/", {}, std::move(callback)); }

// Asks for the listed posters only; GetAllPosters needs no ids.
Ptr<TFServerOp> GetPosters(const List<std::string>& posterIds, MessageCallback callback)
{
    return Post("lk_userdata/get_user_posters/", {{"poster_ids", JsonText(posterIds)}}, std::move(callback));
}

Ptr<TFServerOp> GetAllPosters(MessageCallback callback) { return Post("lk_userdata/get_all_user_posters/", {}, std::move(callback)); }

Ptr<TFServerOp> GetAllColorTP(MessageCallback callback) { return Post("lk_userdata/get_all_user_color_tp/", {}, std::move(callback)); }

Ptr<TFServerOp> RecycleInventory(const List<std::string>& recycleItemIDs, MessageCallback callback)
{
    return Post("lk_userdata/r21/currency/recycle/", {{"c_ids", JsonText(recycleItemIDs)}}, std::move(callback));
}

// Shares the field name data with SetClientSetting, but here it holds the tokens to convert.
Ptr<TFServerOp> ConvertMomentTokenToCoin(const Value& tokenDict, MessageCallback callback)
{
    return Post("lk_userdata/convert_mp_token/", {{"data", JsonText(tokenDict)}}, std::move(callback));
}

Ptr<TFServerOp> GetDailyRewards(MessageCallback callback) { return Post("lk_userdata/get_daily_rewards/", {}, std::move(callback)); }

Ptr<TFServerOp> GetDailyGachaToken(MessageCallback callback) { return Post("lk_userdata/get_daily_gacha_token/", {}, std::move(callback)); }

Ptr<TFServerOp> GetDailyBagToken(MessageCallback callback) { return Post("lk_userdata/r21/get_daily_bag_token/", {}, std::move(callback)); }

// Uses the r52 variant of the daily rewards path, so it reaches a different endpoint from
// GetDailyRewards despite the similar ending.
Ptr<TFServerOp> GetAutoClaimReward(MessageCallback callback) { return Post("lk_userdata/r52/get_daily_rewards/", {}, std::move(callback)); }

// Sends is_premium as 1 or 0. The claim path carries no r52 part, unlike the path used by
// GetAutoClaimReward.
Ptr<TFServerOp> ClaimAutoClaimReward(bool isPremium, MessageCallback callback)
{
    return Post("lk_userdata/claim_daily_rewards/", {{"is_premium", int(isPremium)}}, std::move(callback));
}

Ptr<TFServerOp> GetCachedDailyRewards(MessageCallback callback)
{
    return Post("lk_userdata/get_cached_daily_rewards/", {}, std::move(callback));
}

Ptr<TFServerOp> GetMonthlyCalendar(MessageCallback callback) { return Post("lk_userdata/get_monthly_calendar/", {}, std::move(callback)); }

Ptr<TFServerOp> ClaimMonthlyCalendarReward(MessageCallback callback)
{
    return Post("lk_userdata/claim_monthly_calendar_reward/", {}, std::move(callback));
}

// The bonus has its own endpoint, so claiming the calendar reward and claiming the bonus are two
// separate requests.
Ptr<TFServerOp> ClaimMonthlyCalendarBonus(MessageCallback callback)
{
    return Post("lk_userdata/claim_monthly_calendar_bonus/", {}, std::move(callback));
}

Ptr<TFServerOp> GetReactiationReward(MessageCallback callback)
{
    return Post("lk_userdata/get_reactivation_reward/", {}, std::move(callback));
}

Ptr<TFServerOp> OpenFreeBag(MessageCallback callback) { return Post("lk_userdata/open_free_bag/", {}, std::move(callback)); }

// Posts to a debug_ path to reset what OpenFreeBag uses, so it is meant for testing and not for
// normal play.
Ptr<TFServerOp> Cheat_ResetFreeBag(MessageCallback callback) { return Post("lk_userdata/debug_reset_free_bag/", {}, std::move(callback)); }

Ptr<TFServerOp> Cheat_ResetFacebookFTR(MessageCallback callback)
{
    return Post("/lk_userdata/debug_reset_fbconnect_reward/", {}, std::move(callback));
}

}
