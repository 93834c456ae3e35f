#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

class ChatEntryInfo;

// The player's data, inventory and settings.
namespace Multiplayer {
enum class ResponseFlag { Success, None, Invalid, Retry, Error };
using SuccessCallback = Callback<ResponseFlag>;

UnsentRequest GetAllUserData(MessageCallback callback = nullptr);
UnsentRequest GetPlayerProfile(MessageCallback callback = nullptr);
UnsentRequest GetPerkR43(MessageCallback callback = nullptr);
UnsentRequest SetClientData(const std::string& clientData, SuccessCallback callback = nullptr); // the profile; any reply is a Success
UnsentRequest CheckAndSetUniquePlayerName(const std::string& name, int maxLength, MessageCallback callback = nullptr);
UnsentRequest ChangeMultiplayerName(const std::string& name, SuccessCallback callback = nullptr);
UnsentRequest GetClientSetting(MessageCallback callback = nullptr);
UnsentRequest SetClientSetting(const Value& data, MessageCallback callback = nullptr);
UnsentRequest ClearClientSetting(MessageCallback callback = nullptr);
UnsentRequest SetTutorialDone(const List<std::string>& tutorialIds, MessageCallback callback = nullptr);
UnsentRequest ResetUserFromTutorial(MessageCallback callback = nullptr);
UnsentRequest SetNotificationConfig(const Value& configDictionary, bool isOptIn, MessageCallback callback = nullptr);
UnsentRequest GetUserBadges(const List<std::string>& battleShopCurrencyIds, MessageCallback callback = nullptr);
UnsentRequest GetWrestlers(MessageCallback callback = nullptr);
UnsentRequest ReportChat(const std::string& chatRoom, const ChatEntryInfo& entry, MessageCallback callback = nullptr);
UnsentRequest GetAllCurrency(MessageCallback callback = nullptr);
UnsentRequest GetCurrency(const List<std::string>& currencyNames, MessageCallback callback = nullptr);
UnsentRequest ConvertCurrency(const std::string& packageId, MessageCallback callback = nullptr, int64_t overrideToAmount = 0);
UnsentRequest GetXP(MessageCallback callback = nullptr);
UnsentRequest GetAllTokens(MessageCallback callback = nullptr);
UnsentRequest GetPosters(const List<std::string>& posterIds, MessageCallback callback = nullptr);
UnsentRequest GetAllPosters(MessageCallback callback = nullptr);
UnsentRequest GetAllColorTP(MessageCallback callback = nullptr);
UnsentRequest RecycleInventory(const List<std::string>& recycleItemIDs, MessageCallback callback = nullptr);
UnsentRequest ConvertMomentTokenToCoin(const Value& tokenDict, MessageCallback callback = nullptr);
UnsentRequest GetDailyGachaToken(MessageCallback callback = nullptr);
UnsentRequest GetDailyBagToken(MessageCallback callback = nullptr);
UnsentRequest GetReactiationReward(MessageCallback callback = nullptr);
UnsentRequest OpenFreeBag(MessageCallback callback = nullptr);

// For developers
UnsentRequest Cheat_ResetFreeBag(MessageCallback callback = nullptr);
UnsentRequest Cheat_ResetFacebookFTR(MessageCallback callback = nullptr);
}
