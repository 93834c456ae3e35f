#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Asks the server for what the player holds. The replies change the profile; meanwhile the player waits behind the ring, but for
// GetCurrency.
class CurrencyManager {
public:
    static void RefreshCurrency(MessageCallback callback = nullptr); // all of them
    static void GetCurrency(const std::string& id, MessageCallback callback = nullptr);
    static void GetCurrency(const List<std::string>& ids, MessageCallback callback = nullptr);
    static void ConvertCurrency(const std::string& packageId, MessageCallback callback = nullptr, int64_t overrideToAmount = 0);

    // When currencies that grow by themselves last did. All of them are asked for only when one may have grown.
    static void RefreshAllCurrencyRegenerationTimer(MessageCallback callback = nullptr, Callback<bool> lost = nullptr);
    static void RefreshCurrencyRegenerationTimer(const List<std::string>& ids, MessageCallback callback = nullptr);

    static void GetPlayerRankXP(MessageCallback callback = nullptr);
    static void GetAllPosters(MessageCallback callback = nullptr);
    static void GetAllColorTP(MessageCallback callback = nullptr);
    static void GetAllTokens(MessageCallback callback = nullptr);
    static UnsentRequest GetDailyRewards(MessageCallback callback = nullptr); // the caller sends it
};
