#include "items/CurrencyManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "events/calendar/CalendarRequests.h"
#include "net/RequestBuilder.h"
#include "store/StoreRequests.h"

using Multiplayer::ExecuteWithBlocking;

void CurrencyManager::RefreshCurrency(MessageCallback callback) { ExecuteWithBlocking(Multiplayer::GetAllCurrency(std::move(callback))); }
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
    ExecuteWithBlocking(Multiplayer::ConvertCurrency(packageId, std::move(callback), overrideToAmount));
}
void CurrencyManager::RefreshAllCurrencyRegenerationTimer(MessageCallback callback, Callback<bool> lost)
{
    if (PlayerInfoScript::Instance()->ShouldCallRegenCurrency())
        ExecuteWithBlocking(Multiplayer::GetAllCurrencyRegenerationTimers(std::move(callback))->IfLost(std::move(lost)));
    else if (callback) callback(true, Value());
}
void CurrencyManager::RefreshCurrencyRegenerationTimer(const List<std::string>& ids, MessageCallback callback)
{
    ExecuteWithBlocking(Multiplayer::GetCurrencyRegenerationTimers(ids, std::move(callback)));
}
void CurrencyManager::GetPlayerRankXP(MessageCallback callback) { ExecuteWithBlocking(Multiplayer::GetXP(std::move(callback))); }
void CurrencyManager::GetAllPosters(MessageCallback callback) { ExecuteWithBlocking(Multiplayer::GetAllPosters(std::move(callback))); }
void CurrencyManager::GetAllColorTP(MessageCallback callback) { ExecuteWithBlocking(Multiplayer::GetAllColorTP(std::move(callback))); }
void CurrencyManager::GetAllTokens(MessageCallback callback) { ExecuteWithBlocking(Multiplayer::GetAllTokens(std::move(callback))); }
UnsentRequest CurrencyManager::GetDailyRewards(MessageCallback callback) { return Multiplayer::GetDailyRewards(std::move(callback)); }
