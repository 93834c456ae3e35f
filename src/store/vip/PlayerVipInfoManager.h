#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

class RewardEntry;

// Keeps what the game knows of the player's VIP level and subscriptions in step with the server, and celebrates what they bring.
class PlayerVipInfoManager : public SpindleSingleton<PlayerVipInfoManager> {
    COMPONENT(PlayerVipInfoManager, SpindleSingleton<PlayerVipInfoManager>)
public:
    void OnEnabled() override;
    void OnDisabled() override;

    // ---- As the server tells it
    void UpdateVipData(const Value& data);
    void UpdateSubscriptionData(const Value& records);
    void SetVipInfo(const std::string& id, int64_t amount, bool isTotal);
    void UpdateGrossRevenue(float revenue, bool isGetFromServer); // in dollars; the server's counts once

    // ---- The status: asks the server again shortly before a subscription ends and when it has ended
    void CheckVipAndSubscriptiveStatusOfPlayer(bool);
    static void RemoveJQVSFromServerSide(); // superstars of a subscription that has ended

    // ---- Celebrations, one at a time
    bool CheckVipLevelUp(); // whether one comes
    void AddRewardPending(List<Ptr<RewardEntry>> rewards) { lstRewardPending.Add(std::move(rewards)); }
    void CheckShowSubsRewards();

    // ---- Which subscription to offer: by what the player has spent. Empty: none.
    std::string GetSubsGroupLTVTargeting(bool getForQZVault = false) const;
    std::string GetSubGroupLTVTargetingForRBE() const;

    bool isShowingAnimation = false; // a celebration is on the screen
    bool updateSubs = false;         // subscriptions have changed
    bool isCheckingVipAndSubscriptiveStatusOfPlayer = false;
    float GrossRevenue = 0;
    List<List<Ptr<RewardEntry>>> lstRewardPending;
    List<std::string> availableGroupIds;
    Event<bool> onCheckVipAndSubscriptiveStatusOfPlayer;
    Event<> onUpdateVipInfo;
    Event<> onStatusChanged; // after either: VIP points, VIP time or a subscription has changed

private:
    static void ReportStatus();
    void CheckSubscription(const List<std::string>& groups);
    void StartScheduleCheck(float seconds);
    void StartScheduleCheckSubs();
    Routine CheckAfter(float seconds);

    bool isAlreadyGetGrossRevenueFromServer = false;
    RoutineHandle lastRoutine;
};
