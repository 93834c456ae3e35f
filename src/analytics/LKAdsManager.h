#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"

ENUM(AdSource, None = 0, Carousel, Store, Sidebar)

// Rewarded videos and other advertisements.
class LKAdsManager : public ZQXSingleton<LKAdsManager> {
    COMPONENT(LKAdsManager, ZQXSingleton<LKAdsManager>)
public:
    void InitNorvaneAdsManagerDone();
    void ShowInterstitial(const std::string& placement);
    void GrantVideoRewardCallback();
    void LoadRewardedVideo(AdSource source, const std::string& placement);

    bool IsRewardedAvailable = false;
    bool isVideoLoading = false;
};
