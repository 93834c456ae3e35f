#pragma once
#include "analytics/LKAdsPlacementInfo.h"
#include "core/Singleton.h"
#include "engine/core/Event.h"

// Rewarded videos and other advertisements.
class LKAdsManager : public ZQXSingleton<LKAdsManager> {
    COMPONENT(LKAdsManager, ZQXSingleton<LKAdsManager>)
public:
    void InitNorvaneAdsManagerDone();
    void LoadInterstitial(const std::string& placement); // so that it can be shown at once
    void ShowInterstitial(const std::string& placement, const Value& extras);
    void GrantVideoRewardCallback();
    void LoadRewardedVideo(LKAdsPlacementType placement, const std::string& placementKey);
    bool isVideoExpectedToLoad() const;
    bool isVideoLoaded() const; // one for the present placement can be shown
    void ShowRewardedVideo(LKAdsPlacementType placement, const std::string& placementKey);
    // The wall of other makers' offers.
    void LoadOfferWall(const std::string& placementKey);
    bool isOfferLoaded() const;
    void ShowOfferWall(const std::string& placementKey);
    Event<> OnLoadStateChange, OnRewardsEarned;
    Event<bool> OnAdvertShowing; // false: it has closed
    // How many videos the server has counted for this hour and this day; then whether more may be shown.
    void ParseAdsLimit(const Value& counts);
    void UpdateRewardAdsState();

    bool IsRewardedAvailable = false;
    bool isVideoLoading = false;
    bool isRewardAdsEnable = true;
    int64_t lastTimeTick = 0; // of the last video: milliseconds since 1970
    int hourView = 0, dayView = 0;
};
