/*
 * Declares the calls that read or change the player's own data: names, settings, currencies,
 * tokens, posters and rewards. Each call takes its arguments and hands back a TFServerOp, with the
 * reply going to a callback that may be left out. SetClientData and ChangeMultiplayerName report a
 * bare ResponseFlag instead of a message. Where a note names an answer such as GET_XP, that is the
 * message a handler has to look for. ConvertCurrency keeps its optional amount behind the
 * callback, so a caller who sets it must write the callback too, if only as nullptr.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Only a reference to it is used here, so the forward declaration is enough. A file that builds or
// reads an entry needs the full type.
struct ChatEntryInfo;

// The player's data, inventory and settings.
namespace Multiplayer {
// Success is 0 as the first value, and a scoped enum does not turn into bool, so callers must
// compare with ResponseFlag::Success.
enum class ResponseFlag { Success, None, Invalid, Retry, Error };
using SuccessCallback = Callback<ResponseFlag>;

Ptr<TFServerOp> GetAllUserData(MessageCallback callback = nullptr); // answered by GET_USER_DATA
Ptr<TFServerOp> GetPlayerProfile(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPerkR43(MessageCallback callback = nullptr);
Ptr<TFServerOp> SetClientData(const std::string& clientData, SuccessCallback callback = nullptr); // the profile; any reply is a Success
// The length limit comes from the caller and is not fixed here; ChangeMultiplayerName takes the
// name alone.
Ptr<TFServerOp> CheckAndSetUniquePlayerName(const std::string& name, int maxLength, MessageCallback callback = nullptr);
Ptr<TFServerOp> ChangeMultiplayerName(const std::string& name, SuccessCallback callback = nullptr);
Ptr<TFServerOp> GetClientSetting(MessageCallback callback = nullptr);
Ptr<TFServerOp> SetClientSetting(const Value& data, MessageCallback callback = nullptr);
Ptr<TFServerOp> ClearClientSetting(MessageCallback callback = nullptr);
Ptr<TFServerOp> SetTutorialDone(const List<std::string>& tutorialIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> ResetUserFromTutorial(MessageCallback callback = nullptr);
// isOptIn has no default, so each caller must state it along with the configuration.
Ptr<TFServerOp> SetNotificationConfig(const Value& configDictionary, bool isOptIn, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetUserBadges(const List<std::string>& battleShopCurrencyIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetWrestlers(MessageCallback callback = nullptr); // answered by GET_ALL_WRESTLERS
Ptr<TFServerOp> ReportChat(const std::string& chatRoom, const ChatEntryInfo& entry, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetAllCurrency(MessageCallback callback = nullptr); // answered by GET_ALL_CURRENCY
// Takes the names of the currencies wanted, where GetAllCurrency needs none.
Ptr<TFServerOp> GetCurrency(const List<std::string>& currencyNames, MessageCallback callback = nullptr);
// answered by CONVERT_CURRENCY
Ptr<TFServerOp> ConvertCurrency(const std::string& packageId, MessageCallback callback = nullptr, int64_t overrideToAmount = 0);
Ptr<TFServerOp> GetXP(MessageCallback callback = nullptr);        // answered by GET_XP
Ptr<TFServerOp> GetAllTokens(MessageCallback callback = nullptr); // answered by GET_ALL_TOKENS
Ptr<TFServerOp> GetPosters(const List<std::string>& posterIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetAllPosters(MessageCallback callback = nullptr); // answered by GET_ALL_POSTERS
Ptr<TFServerOp> GetAllColorTP(MessageCallback callback = nullptr); // answered by GET_ALL_COLOR_TP
// answered by RECYCLE_INVENTORY
Ptr<TFServerOp> RecycleInventory(const List<std::string>& recycleItemIDs, MessageCallback callback = nullptr);
Ptr<TFServerOp> ConvertMomentTokenToCoin(const Value& tokenDict, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetDailyRewards(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetDailyGachaToken(MessageCallback callback = nullptr); // answered by GET_DAILY_GACHA_TOKEN
Ptr<TFServerOp> GetDailyBagToken(MessageCallback callback = nullptr);   // answered by GET_DAILY_BAG_TOKEN
Ptr<TFServerOp> GetAutoClaimReward(MessageCallback callback = nullptr);
Ptr<TFServerOp> ClaimAutoClaimReward(bool isPremium, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetCachedDailyRewards(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetMonthlyCalendar(MessageCallback callback = nullptr); // answered by GET_MONTHLY_CALENDAR
Ptr<TFServerOp> ClaimMonthlyCalendarReward(MessageCallback callback = nullptr);
Ptr<TFServerOp> ClaimMonthlyCalendarBonus(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetReactiationReward(MessageCallback callback = nullptr);
Ptr<TFServerOp> OpenFreeBag(MessageCallback callback = nullptr); // answered by OPEN_FREE_BAG

// For developers
Ptr<TFServerOp> Cheat_ResetFreeBag(MessageCallback callback = nullptr);
Ptr<TFServerOp> Cheat_ResetFacebookFTR(MessageCallback callback = nullptr);
}
