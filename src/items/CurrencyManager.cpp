#include "items/CurrencyManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "net/requests/PlayerRequests.h"
#include "net/requests/StoreRequests.h"

using Multiplayer::ExecuteWithBlocking;

void CurrencyManager::RefreshCurrency(MessageCallback callback)
{
    ExecuteWithBlocking(ICMPMessageType::GET_ALL_CURRENCY, Multiplayer::GetAllCurrency(std::move(callback)));
}
void CurrencyManager::GetCurrency(const std::string& id, MessageCallback callback)
{
    GetCurrency(List<std::string>{id}, std::move(callback));
}
void CurrencyManager::GetCurrency(const List<std::string>& ids, MessageCallback callback)
{
    Multiplayer::GetCurrency(ids, std::move(callback))->Execute();
}
void CurrencyManager::ConvertCurrency(const std::string& packageId, MessageCallback callback, int64_t overrideToAmount)
{
    ExecuteWithBlocking(ICMPMessageType::CONVERT_CURRENCY, Multiplayer::ConvertCurrency(packageId, std::move(callback), overrideToAmount));
}
void CurrencyManager::RefreshAllCurrencyRegenerationTimer(MessageCallback callback)
{
    if (PlayerInfoScript::Instance()->ShouldCallRegenCurrency())
        ExecuteWithBlocking(
            ICMPMessageType::GET_ALL_CURRENCY_REGEN_TIMERS, Multiplayer::GetAllCurrencyRegenerationTimers(std::move(callback)));
    else if (callback) callback(true, Value());
}
void CurrencyManager::RefreshCurrencyRegenerationTimer(const List<std::string>& ids, MessageCallback callback)
{
    ExecuteWithBlocking(ICMPMessageType::GET_CURRENCY_REGEN_TIMERS, Multiplayer::GetCurrencyRegenerationTimers(ids, std::move(callback)));
}
void CurrencyManager::GetPlayerRankXP(MessageCallback callback)
{
    ExecuteWithBlocking(ICMPMessageType::GET_XP, Multiplayer::GetXP(std::move(callback)));
}
void CurrencyManager::GetAllPosters(MessageCallback callback)
{
    ExecuteWithBlocking(ICMPMessageType::GET_ALL_POSTERS, Multiplayer::GetAllPosters(std::move(callback)));
}
void CurrencyManager::GetAllColorTP(MessageCallback callback)
{
    ExecuteWithBlocking(ICMPMessageType::GET_ALL_COLOR_TP, Multiplayer::GetAllColorTP(std::move(callback)));
}
void CurrencyManager::GetAllTokens(MessageCallback callback)
{
    ExecuteWithBlocking(ICMPMessageType::GET_ALL_TOKENS, Multiplayer::GetAllTokens(std::move(callback)));
}
UnsentRequest CurrencyManager::GetDailyRewards(MessageCallback callback) { return Multiplayer::GetDailyRewards(std::move(callback)); }
