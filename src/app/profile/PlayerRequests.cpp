#include "app/profile/PlayerRequests.h"

#include "app/home/BadgingManager_R49.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "core/TFUtils.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "social/ChatEntryInfo.h"

namespace Multiplayer {

UnsentRequest GetAllUserData(MessageCallback callback)
{
    return Post("lk_userdata/get_user_data/", {}, std::move(callback), {.answer = ICMPMessageType::GET_USER_DATA});
}

UnsentRequest GetPlayerProfile(MessageCallback callback)
{
    return Post("ic_multiplayer/get_player_profile/", {}, std::move(callback), {.answer = ICMPMessageType::GET_PLAYER_PROFILE});
}

UnsentRequest GetPerkR43(MessageCallback callback) { return Post("lk_userdata/get_player_state_r43", {}, std::move(callback)); }

UnsentRequest SetClientData(const std::string& clientData, SuccessCallback callback)
{
    return Post("ic_multiplayer/set_client_data/", {{"client_data", clientData}},
        [callback](bool, const Value&) { callback(ResponseFlag::Success); }, {.answer = ICMPMessageType::SERVER_MESSAGE});
}

UnsentRequest CheckAndSetUniquePlayerName(const std::string& name, int, MessageCallback callback)
{
    return Post("ic_multiplayer/check_and_set_player_name/", {{"name", name}}, std::move(callback));
}

UnsentRequest ChangeMultiplayerName(const std::string& name, SuccessCallback callback)
{
    return PostTo("ic_multiplayer/change_player_name/", {{"name", name}}, [callback](const Value& reply, int status) {
        const bool isChanged = status == 200 && reply.IsMap() && TFUtils::LoadBool(reply, "success", false);
        callback(isChanged ? ResponseFlag::Success : ResponseFlag::Error);
    });
}

UnsentRequest GetClientSetting(MessageCallback callback) { return Post("/lk_userdata/get_client_setting/", {}, std::move(callback)); }

UnsentRequest SetClientSetting(const Value& data, MessageCallback callback)
{
    return Post("/lk_userdata/set_client_setting/", {{"data", JsonText(data)}}, std::move(callback));
}

UnsentRequest ClearClientSetting(MessageCallback callback) { return Post("/lk_userdata/clear_client_setting/", {}, std::move(callback)); }

UnsentRequest SetTutorialDone(const List<std::string>& tutorialIds, MessageCallback callback)
{
    return Post("lk_userdata/set_tutorial_done/", {{"tutorials_done", JsonText(tutorialIds)}}, std::move(callback));
}

UnsentRequest ResetUserFromTutorial(MessageCallback callback)
{
    return Post("lk_userdata/reset_user_from_tutorial/", {}, std::move(callback));
}

UnsentRequest SetNotificationConfig(const Value& configDictionary, bool isOptIn, MessageCallback callback)
{
    return Post(
        "lk_userdata/set_user_push_config/", {{"config", JsonText(configDictionary)}, {"is_optin", int(isOptIn)}}, std::move(callback));
}

UnsentRequest GetUserBadges(const List<std::string>& battleShopCurrencyIds, MessageCallback callback)
{
    BadgingManager_R49::Instance()->CalledGetBadgesAPI = true;
    return Post("lk_userdata/get_user_badges/", {{"battle_shop_currency_ids", JsonText(battleShopCurrencyIds)}}, std::move(callback));
}

UnsentRequest GetWrestlers(MessageCallback callback)
{
    return Post("ic_multiplayer/superstars/get/", {}, std::move(callback), {.answer = ICMPMessageType::GET_ALL_WRESTLERS});
}

UnsentRequest ReportChat(const std::string& chatRoom, const ChatEntryInfo& entry, MessageCallback callback)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    return Post("ic_multiplayer/report_chat/",
        {{"chatter_uuid", entry.UDID}, {"chatter_username", entry.UserName.empty() ? "Unnamed" : entry.UserName}, {"chatroom", chatRoom},
            {"timestamp", entry.TimestampSubmissionMS}, {"chat_content", entry.Message}, {"reporter_username", NameAmongOthers(player)}},
        std::move(callback));
}

UnsentRequest GetAllCurrency(MessageCallback callback)
{
    return Post("lk_userdata/get_all_user_currency/", {}, std::move(callback), {.answer = ICMPMessageType::GET_ALL_CURRENCY});
}

UnsentRequest GetCurrency(const List<std::string>& currencyNames, MessageCallback callback)
{
    return Post("lk_userdata/get_user_currency/", {{"currency_ids", JsonText(currencyNames)}}, std::move(callback));
}

UnsentRequest ConvertCurrency(const std::string& packageId, MessageCallback callback, int64_t overrideToAmount)
{
    return Post("lk_userdata/convert_user_currency/",
        {{"package_id", packageId}, {"override_to_amount", overrideToAmount, overrideToAmount > 0}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CONVERT_CURRENCY});
}

UnsentRequest GetXP(MessageCallback callback)
{
    return Post("lk_userdata/get_user_xp/", {}, std::move(callback), {.answer = ICMPMessageType::GET_XP});
}

UnsentRequest GetAllTokens(MessageCallback callback)
{
    return Post("lk_userdata/get_all_user_tokens/", {}, std::move(callback), {.answer = ICMPMessageType::GET_ALL_TOKENS});
}

UnsentRequest GetPosters(const List<std::string>& posterIds, MessageCallback callback)
{
    return Post("lk_userdata/get_user_posters/", {{"poster_ids", JsonText(posterIds)}}, std::move(callback));
}

UnsentRequest GetAllPosters(MessageCallback callback)
{
    return Post("lk_userdata/get_all_user_posters/", {}, std::move(callback), {.answer = ICMPMessageType::GET_ALL_POSTERS});
}

UnsentRequest GetAllColorTP(MessageCallback callback)
{
    return Post("lk_userdata/get_all_user_color_tp/", {}, std::move(callback), {.answer = ICMPMessageType::GET_ALL_COLOR_TP});
}

UnsentRequest RecycleInventory(const List<std::string>& recycleItemIDs, MessageCallback callback)
{
    return Post("lk_userdata/r21/currency/recycle/", {{"c_ids", JsonText(recycleItemIDs)}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::RECYCLE_INVENTORY});
}

UnsentRequest ConvertMomentTokenToCoin(const Value& tokenDict, MessageCallback callback)
{
    return Post("lk_userdata/convert_mp_token/", {{"data", JsonText(tokenDict)}}, std::move(callback), {.isPurchase = true});
}

UnsentRequest GetDailyGachaToken(MessageCallback callback)
{
    return Post("lk_userdata/get_daily_gacha_token/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::GET_DAILY_GACHA_TOKEN});
}

UnsentRequest GetDailyBagToken(MessageCallback callback)
{
    return Post("lk_userdata/r21/get_daily_bag_token/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::GET_DAILY_BAG_TOKEN});
}

UnsentRequest GetReactiationReward(MessageCallback callback)
{
    return Post("lk_userdata/get_reactivation_reward/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::OPEN_REACTIVATION});
}

UnsentRequest OpenFreeBag(MessageCallback callback)
{
    return Post("lk_userdata/open_free_bag/", {}, std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::OPEN_FREE_BAG});
}

UnsentRequest Cheat_ResetFreeBag(MessageCallback callback) { return Post("lk_userdata/debug_reset_free_bag/", {}, std::move(callback)); }

UnsentRequest Cheat_ResetFacebookFTR(MessageCallback callback)
{
    return Post("/lk_userdata/debug_reset_fbconnect_reward/", {}, std::move(callback));
}

}
