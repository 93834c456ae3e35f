#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// VIP and subscriptions.
namespace Multiplayer {
UnsentRequest GetVipRoomInfo(MessageCallback callback = nullptr);
UnsentRequest ClaimAutoClearTicket(MessageCallback callback = nullptr);
UnsentRequest InitVipPoint(MessageCallback callback = nullptr);
UnsentRequest ClaimInitVipPoint(MessageCallback callback = nullptr, bool retry = false);
UnsentRequest DeactiveJQVSFeatures(MessageCallback callback = nullptr);
UnsentRequest AddVIPPoint(int point, MessageCallback callback = nullptr, int pure = 0);
UnsentRequest ActivateVIP(int endTime, MessageCallback callback = nullptr);
UnsentRequest DeactivateVIP(int endTime, MessageCallback callback = nullptr);
UnsentRequest AddUptime(int uptime, MessageCallback callback = nullptr);
UnsentRequest CheckSubsription(const List<std::string>& groupIds, MessageCallback callback = nullptr);
UnsentRequest GetPriceInUSDPackage(const std::string& packageId, MessageCallback callback = nullptr);
UnsentRequest GetSubscriptionInfo(const std::string& groupId, MessageCallback callback = nullptr);
UnsentRequest SubsClaimScheduleReward(
    const std::string& groupId, const std::string& scheduleId, bool claimAll, MessageCallback callback = nullptr);
UnsentRequest GetGrossRevenue(MessageCallback callback = nullptr);

// For developers
UnsentRequest CheatRemoveSubs(const List<std::string>& subsGroupIds, MessageCallback callback = nullptr);
UnsentRequest CheatExpireSubs(const List<std::string>& subsGroupIds, MessageCallback callback = nullptr);
}
