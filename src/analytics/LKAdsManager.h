#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"

ENUM(AdSource, None = 0, Carousel, Store, Sidebar)

// Rewarded videos and other advertisements.
class LKAdsManager : public ZQXSingleton<LKAdsManager> {
    COMPONENT(LKAdsManager, ZQXSingleton<LKAdsManager>)
public:
    void InitNorvaneAdsManagerDone();
    void ShowInterstitial(const std::string& placement, const Value& extras);
    void GrantVideoRewardCallback();
    void LoadRewardedVideo(AdSource source, const std::string& placement);
    // How many videos the server has counted for this hour and this day; then whether more may be shown.
    void ParseAdsLimit(const Value& counts);
    void UpdateRewardAdsState();

    bool IsRewardedAvailable = false;
    bool isVideoLoading = false;
    bool isRewardAdsEnable = true;
    int64_t lastTimeTick = 0; // of the last video: milliseconds since 1970
    int hourView = 0, dayView = 0;
};
