#pragma once
#include "core/Singleton.h"

// Rewarded videos and other advertisements.
class LKAdsManager : public ZQXSingleton<LKAdsManager> {
    COMPONENT(LKAdsManager, ZQXSingleton<LKAdsManager>)
public:
    void InitNorvaneAdsManagerDone();
    void ShowInterstitial(const std::string& placement);
    void GrantVideoRewardCallback();

    bool IsRewardedAvailable = false;
    bool isVideoLoading = false;
};
