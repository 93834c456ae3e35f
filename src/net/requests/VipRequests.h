/*
 * Declares the requests for VIP points, the VIP room and subscriptions. The callback is optional
 * throughout, but in ClaimInitVipPoint and AddVIPPoint another optional argument follows it.
 * Subscriptions are picked by group id, either one or a list of them.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// VIP and subscriptions.
namespace Multiplayer {
Ptr<TFServerOp> GetVipRoomInfo(MessageCallback callback = nullptr);       // answered by GET_VIP_ROOM_INFO
// The answer has the same name as that of GetVipRoomInfo, so one handler serves both the question
// and the claim.
Ptr<TFServerOp> ClaimAutoClearTicket(MessageCallback callback = nullptr); // answered by GET_VIP_ROOM_INFO
Ptr<TFServerOp> InitVipPoint(MessageCallback callback = nullptr);
Ptr<TFServerOp> ClaimInitVipPoint(MessageCallback callback = nullptr, bool retry = false); // answered by CLAIM_INIT_VIP_POINT
Ptr<TFServerOp> DeactiveJQVSFeatures(MessageCallback callback = nullptr);                  // answered by VALIDATE_JQVS
// pure is an int, not a bool, and comes after the callback: AddVIPPoint(10, nullptr, 1) sets it
// with no callback.
Ptr<TFServerOp> AddVIPPoint(int point, MessageCallback callback = nullptr, int pure = 0);
Ptr<TFServerOp> ActivateVIP(int endTime, MessageCallback callback = nullptr);
// Needs an endTime just as ActivateVIP does.
Ptr<TFServerOp> DeactivateVIP(int endTime, MessageCallback callback = nullptr);
Ptr<TFServerOp> AddUptime(int uptime, MessageCallback callback = nullptr);
// answered by UPDATE_SUBSCRIPTION_DATA
Ptr<TFServerOp> CheckSubsription(const List<std::string>& groupIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPriceInUSDPackage(const std::string& packageId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetSubscriptionInfo(const std::string& groupId, MessageCallback callback = nullptr);
// answered by GRABBAG_OPEN
Ptr<TFServerOp> SubsClaimScheduleReward(
    const std::string& groupId, const std::string& scheduleId, bool claimAll, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetGrossRevenue(MessageCallback callback = nullptr);

// For developers
Ptr<TFServerOp> CheatRemoveSubs(const List<std::string>& subsGroupIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> CheatExpireSubs(const List<std::string>& subsGroupIds, MessageCallback callback = nullptr);
}
