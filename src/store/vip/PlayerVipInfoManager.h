#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Value.h"

// The player's VIP level and subscriptions.
class PlayerVipInfoManager : public SpindleSingleton<PlayerVipInfoManager> {
    COMPONENT(PlayerVipInfoManager, SpindleSingleton<PlayerVipInfoManager>)
public:
    void UpdateVipData(const Value& data);
    void UpdateSubscriptionData(const Value& records);
    void CheckVipAndSubscriptiveStatusOfPlayer(bool force);
    bool CheckVipLevelUp();
    void SetVipInfo(const std::string& id, int64_t amount, bool isTotal);

    bool isShowingAnimation = false;
    bool updateSubs = false; // subscriptions have changed; screens look at them again
    Event<bool> onCheckVipAndSubscriptiveStatusOfPlayer;
    Event<> onUpdateVipInfo;
};
