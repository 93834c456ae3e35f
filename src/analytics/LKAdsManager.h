#pragma once
#include "analytics/LKAdsPlacementInfo.h"
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

class Scene;
enum class LoadMode;

// Rewarded videos, the wall of offers, and the adverts between a match and the home. The player waits behind a ring for what he has
// asked for, five seconds at most; what is loaded ahead fails in silence.
class LKAdsManager : public ZQXSingleton<LKAdsManager> {
    COMPONENT(LKAdsManager, ZQXSingleton<LKAdsManager>)
public:
    enum class LoadingState { NONE, LOADING, LOADED, FAILED };

    void InitNorvaneAdsManagerDone(); // the mediators have started, or have said that they won't

    void LoadRewardedVideo(LKAdsPlacementType placement, const std::string& placementKey, Callback<> ended = nullptr);
    void ShowRewardedVideo(LKAdsPlacementType placement, const std::string& placementKey);
    bool isVideoLoaded() const; // one can be shown now
    bool isVideoLoading() const { return m_video.state == LoadingState::LOADING; }
    bool isVideoRequiringPreload() const; // the last one could not be had
    bool didLastVideoLoadSucceed = false;
    bool isVideoExpectedToLoad() const { return isVideoLoaded() || !isVideoRequiringPreload(); } // so that one may be offered
    void GrantVideoRewardCallback();                                                             // the server has paid

    void LoadOfferWall(const std::string& placementKey, Callback<> ended = nullptr);
    void ShowOfferWall(const std::string& placementKey);
    bool isOfferLoaded() const { return m_offer.state == LoadingState::LOADED; }

    void LoadInterstitial(const std::string& placementKey, Callback<> ended = nullptr);
    void ShowInterstitial(const std::string& placementKey, const Value& extras = {});

    Event<> OnLoadStateChange, OnRewardsEarned;
    Event<bool> OnAdvertShowing; // false: it has closed

    // How many videos the server has counted for this hour and this day; then whether more may be shown.
    void ParseAdsLimit(const Value& counts);
    void UpdateRewardAdsState();
    bool isRewardAdsEnable = true;
    int64_t lastTimeTick = 0; // of the last video: milliseconds since 1970
    int hourView = 0, dayView = 0;

    void OnDestroyed() override;

private:
    struct Kind {
        LoadingState state = LoadingState::NONE;
        List<Callback<>> waiting;
        RoutineHandle timeout;
    };
    Routine Preload();
    Routine WaitForVideoReward();
    Routine FailAfterAWhile(Kind* kind);
    void SetState(Kind& kind, LoadingState state);
    void Load(Kind& kind, Callback<> ended);
    void Ask(const Kind& kind);
    void EndLoad(Kind& kind, LoadingState state);
    void ShowWhenLoaded(Kind& kind, Callback<> show);
    void Listen();
    void OnVideoFinished();
    void StopWaitingForReward();
    void OnShowFailed(Kind& kind, const char* title, const char* body);
    void OnLevelLoaded(const Ref<Scene>& scene, LoadMode mode);

    Kind m_video, m_offer, m_interstitial;
    bool m_isInitialized = false, m_isVideoOn = false, m_isPaid = false; // paid: before the video was over
    bool m_hasAskedForVideo = false;                                     // the mediators may load some for themselves before
    std::string m_interstitialPlace;
    RoutineHandle m_rewardWait;
};
