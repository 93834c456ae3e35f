/*
 * Loads and shows three kinds of adverts through the interface of AdsPackage and tells of their
 * progress by events. Each Kind has a state, a list of callers and a timer: Load sets LOADING, Ask
 * passes the request on, and the answer or the timer leads to EndLoad, which calls the callers.
 * Requests go out only after InitNorvaneAdsManagerDone; loads begun earlier are sent then, if
 * still running. For videos, the end of the film and the server's payment may come in either
 * order, and m_isVideoOn, m_isPaid and m_rewardWait bring them together.
 */
#include "analytics/LKAdsManager.h"

#include "analytics/PrimerManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/preparation/PVESidebarController.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Scene.h"
#include "sdk/AdsPackage.h"
#include "ui/popups/SimplePopupController.h"

DESCRIBE(LKAdsManager) {}

static constexpr double kLongestWait = 5; // s, for an advert and for its reward

// Without a popup controller nothing appears and done is not called, so no vital step may hang on
// it.
static void Say(const char* title, const char* body, Callback<> done = nullptr)
{
    if (SimplePopupController::HasInstance())
        SimplePopupController::Instance()->ShowMessageAfterTutorial(
            ZQXLocalization::Get(title), ZQXLocalization::Get(body), /*playErrorSound=*/false, std::move(done));
}
static void StopMusic()
{
    if (ZQXMusicController::HasInstance()) ZQXMusicController::Instance()->StopMusic();
}
static void RestartMusic()
{
    if (ZQXMusicController::HasInstance()) ZQXMusicController::Instance()->RestartMusic();
}
static void CountAsWatched()
{
    PlayerInfoScript::Player().TrackAdWatch();
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- The start

void LKAdsManager::InitNorvaneAdsManagerDone()
{
    if (!AdsPackage::AdsApi()) return;
    OnLoadStateChange();
    // A second start must not subscribe again. The flag also opens Ask, so it has to be set before
    // the loop below.
    if (!std::exchange(m_isInitialized, true)) SceneManager::onSceneLoaded += Bind(this, &LKAdsManager::OnLevelLoaded);
    Listen();
    for (Kind* kind : {&m_video, &m_offer, &m_interstitial})
        if (kind->state == LoadingState::LOADING) Ask(*kind); // somebody was quicker than the mediators
    StartRoutine(Preload());
}

void LKAdsManager::OnDestroyed() { SceneManager::onSceneLoaded -= Bind(this, &LKAdsManager::OnLevelLoaded); }

Routine LKAdsManager::Preload()
{
    while (!SpindleStartUpScene::HasInstance() || !SpindleStartUpScene::Instance()->IsReady()) co_await Seconds(0.5);
    LoadRewardedVideo(LKAdsPlacementType::Invalid, "ads_init");
    LoadOfferWall("ads_init");
}

void LKAdsManager::OnLevelLoaded(const Ref<Scene>&, LoadMode) { StopWaitingForReward(); }

// ---- Loading. All kinds alike: callers wait for one load, which ends after a while whatever comes.

void LKAdsManager::SetState(Kind& kind, LoadingState state)
{
    kind.state = state;
    OnLoadStateChange();
}

void LKAdsManager::Load(Kind& kind, Callback<> ended)
{
    // For a video the mediators' own word counts, since they may load some unasked; the other
    // kinds go by the state kept here.
    const bool isThere = &kind == &m_video ? isVideoLoaded() : kind.state == LoadingState::LOADED;
    if (isThere) return ended();
    if (ended && !kind.waiting.Contains(ended)) kind.waiting.Add(std::move(ended));
    if (kind.state == LoadingState::LOADING) return;
    // State and timer come before the request, so that an answer given at once finds a timer to
    // stop and does not have its state overwritten.
    SetState(kind, LoadingState::LOADING);
    kind.timeout = StartRoutine(FailAfterAWhile(&kind));
    Ask(kind);
}

void LKAdsManager::Ask(const Kind& kind)
{
    const Ptr<IAdsApi> ads = AdsPackage::AdsApi();
    if (!ads || !m_isInitialized) return; // ends with the time
    if (&kind == &m_video) {
        m_hasAskedForVideo = true;
        ads->LoadRewarded();
    } else if (&kind == &m_offer) ads->LoadOfferWall();
    else ads->LoadInterstitial();
}

Routine LKAdsManager::FailAfterAWhile(Kind* kind)
{
    co_await RealSeconds(kLongestWait);
    EndLoad(*kind, LoadingState::FAILED);
}

void LKAdsManager::EndLoad(Kind& kind, LoadingState state)
{
    // Otherwise the timer of this load could fail the next one.
    kind.timeout.Stop();
    if (&kind == &m_video) didLastVideoLoadSucceed = state == LoadingState::LOADED;
    // The list is emptied before anyone is called, so a callback may start a new load and wait for
    // it without being called by this loop. The state is set first because the callbacks of
    // ShowWhenLoaded read it.
    const List<Callback<>> waiting = std::exchange(kind.waiting, {});
    kind.state = state;
    for (const Callback<>& ended : waiting) ended();
    OnLoadStateChange();
    if (state != LoadingState::FAILED || waiting.empty() || &kind == &m_interstitial) return; // nobody misses one of those
    RestartMusic();                                                                           // tiles stop it when they are pressed
    if (&kind != &m_video) return Say("!!STORE_ADS_OFFER_ERROR_TITLE", "!!STORE_ADS_OFFER_ERROR_BODY");
    Say("!!STORE_ADS_VIDEO_ERROR_TITLE", "!!STORE_ADS_VIDEO_ERROR_BODY");
    PlayerInfoScript::Player().TrackAdNoFillSeen();
}

// The callback owns the ring: Load keeps it in kind.waiting, and EndLoad lets that list go when it
// returns, so success and timeout both release it. The test inside is needed because callbacks
// also run after a failure.
void LKAdsManager::ShowWhenLoaded(Kind& kind, Callback<> show)
{
    const auto ring = std::make_shared<ICWaitIndicator::Hold>(); // until the load has ended
    Load(kind, Bind(this, [ring, show, &kind](LKAdsManager& self) {
        const std::shared_ptr<ICWaitIndicator::Hold> last = ring;
        if (&kind == &self.m_video ? self.isVideoLoaded() : kind.state == LoadingState::LOADED) show();
    }));
}

// ---- Videos with a reward

bool LKAdsManager::isVideoLoaded() const
{
    const Ptr<IAdsApi> ads = AdsPackage::AdsApi();
    return ads && m_isInitialized && ads->IsRewardedAvailable(Placement());
}

bool LKAdsManager::isVideoRequiringPreload() const
{
    constexpr int64_t kPause = 240; // s after one was missed
    const int64_t missed = PlayerInfoScript::Player().AdvertNoFillSeenTime;
    // A miss at second 1000 keeps this true through 1239 and no longer counts at 1240; below 1 no
    // miss is on record. Since didLastVideoLoadSucceed starts as false, the answer is true until a
    // load has succeeded.
    return !didLastVideoLoadSucceed || (missed >= 1 && TFUtils::ServerTimeUtc().ToUnix() < missed + kPause);
}

void LKAdsManager::LoadRewardedVideo(LKAdsPlacementType, const std::string&, Callback<> ended) { Load(m_video, std::move(ended)); }

void LKAdsManager::ShowRewardedVideo(LKAdsPlacementType, const std::string& placementKey)
{
    if (m_isVideoOn) return; // pressed twice
    const Callback<> show = Bind(this, [placementKey](LKAdsManager& self) {
        // Set before the film appears, so that a second press in between is turned away.
        // OnVideoFinished and OnShowFailed undo this and useResumeAnalytics.
        self.m_isVideoOn = true;
        self.SetState(self.m_video, LoadingState::NONE);
        SpindleSessionManager::useResumeAnalytics = false; // coming back from it is no new visit
        AdsPackage::AdsApi()->ShowRewarded(Placement(placementKey));
    });
    if (isVideoLoaded()) show();
    else ShowWhenLoaded(m_video, show);
}

// If GrantVideoRewardCallback came during the film, m_isPaid is set and the advert is reported as
// closed without a wait. If not, m_rewardWait starts, and the payment, a newly loaded scene or the
// end of the five seconds closes it. This choice is made only when CheckPrimerIDFA calls back.
void LKAdsManager::OnVideoFinished()
{
    SpindleSessionManager::useResumeAnalytics = true;
    m_isVideoOn = false;
    PrimerManager::Instance()->CheckPrimerIDFA(PrimerLocation::RV, Bind(this, [](LKAdsManager& self) {
        self.LoadRewardedVideo(LKAdsPlacementType::Invalid, "ads_show_finished");
        if (std::exchange(self.m_isPaid, false)) self.OnAdvertShowing(false);
        else if (!self.m_rewardWait) self.m_rewardWait = self.StartRoutine(self.WaitForVideoReward());
    }));
    RestartMusic();
}

Routine LKAdsManager::WaitForVideoReward()
{
    co_await RealSeconds(kLongestWait);
    Say("!!STORE_ADS_VIDEO_VIEW_DELAY_TITLE", "!!STORE_ADS_VIDEO_VIEW_DELAY_BODY");
    RestartMusic();
    OnAdvertShowing(false);
}

// Ends the wait early, without the message about a delay. With no wait running it must do nothing,
// because it is called for every loaded scene and listeners would hear of a closing that never
// was.
void LKAdsManager::StopWaitingForReward()
{
    if (!m_rewardWait) return;
    m_rewardWait.Stop();
    OnAdvertShowing(false);
    RestartMusic();
}

static void ShowReward()
{
    if (const Ref<PVESidebarController> links = FindOnStack<PVESidebarController>()) links->OnPopupClose();
    if (const Ref<BottomMenuController>& menu = BottomMenuController::Instance()) menu->CreateMapExpPresentationHardCurrency();
}

void LKAdsManager::GrantVideoRewardCallback()
{
    m_isPaid = m_isVideoOn; // the server may be quicker than the end of the film
    const Ref<TopMenuController>& top = TopMenuController::Instance();
    if (top && SimplePopupController::HasInstance()) top->StopUpdatingCurrenciesForAnimation(); // until the popup has closed
    Say("!!STORE_ADS_VIDEO_VIEW_TITLE", "!!STORE_ADS_VIDEO_VIEW_BODY", &ShowReward);
    // While the film runs, the music and the closing are left to OnVideoFinished, which finds
    // m_isPaid.
    if (m_isVideoOn) return OnRewardsEarned();
    RestartMusic();
    StopWaitingForReward();
    OnRewardsEarned();
}

// ---- Offers, and adverts between two screens

void LKAdsManager::LoadOfferWall(const std::string&, Callback<> ended) { Load(m_offer, std::move(ended)); }
void LKAdsManager::ShowOfferWall(const std::string& placementKey)
{
    const auto show = [placementKey] { AdsPackage::AdsApi()->ShowOfferWall(Placement(placementKey)); };
    if (isOfferLoaded()) show();
    else ShowWhenLoaded(m_offer, show);
}

void LKAdsManager::LoadInterstitial(const std::string&, Callback<> ended) { Load(m_interstitial, std::move(ended)); }
void LKAdsManager::ShowInterstitial(const std::string& placementKey, const Value& extras)
{
    m_interstitialPlace = placementKey;
    std::optional<Map<std::string, std::string>> more;
    if (extras.IsMap()) {
        more.emplace();
        for (const auto& [key, value] : extras.Map()) more->Set(key, value.To<std::string>());
    }
    // Built now and held by value, because show may run seconds later, when the arguments may be
    // gone.
    const auto show = [placement = Placement(placementKey, std::move(more))] { AdsPackage::AdsApi()->ShowInterstitial(placement); };
    if (m_interstitial.state == LoadingState::LOADED) show();
    else ShowWhenLoaded(m_interstitial, show);
}

// ---- What the mediators tell

void LKAdsManager::OnShowFailed(Kind& kind, const char* title, const char* body)
{
    SpindleSessionManager::useResumeAnalytics = true;
    m_isVideoOn = false;
    // FAILED has to come first: Load would take an offer or interstitial still marked LOADED as
    // there and ask for nothing. The new load has no caller, so its own failure adds no second
    // message.
    EndLoad(kind, LoadingState::FAILED);
    Load(kind, nullptr);
    const bool isSilent = &kind == &m_interstitial && m_interstitialPlace == "end_match";
    if (!isSilent) Say(title, body);
    if (&kind == &m_video) PlayerInfoScript::Player().TrackAdNoFillSeen();
    OnAdvertShowing(false);
    RestartMusic();
}

void LKAdsManager::Listen()
{
    const Ptr<IAdsApi> ads = AdsPackage::AdsApi();
    const struct {
        IAdsApi::Heard& heard;
        Kind LKAdsManager::* kind;
        const char *errorTitle, *errorBody;
    } kinds[] = {{ads->Rewarded(), &LKAdsManager::m_video, "!!STORE_ADS_VIDEO_ERROR_TITLE", "!!STORE_ADS_VIDEO_ERROR_BODY"},
        {ads->OfferWall(), &LKAdsManager::m_offer, "!!STORE_ADS_OFFER_ERROR_TITLE", "!!STORE_ADS_OFFER_ERROR_BODY"},
        {ads->Interstitial(), &LKAdsManager::m_interstitial, "!!STORE_ADS_OFFER_ERROR_TITLE", "!!STORE_ADS_OFFER_ERROR_BODY"}};
    for (const auto& row : kinds) {
        const auto kind = row.kind;
        row.heard.loaded = Bind(this, [kind](LKAdsManager& self) {
            // A video that the mediators loaded before the first request ends no load here;
            // isVideoLoaded finds it all the same.
            if (kind != &LKAdsManager::m_video || self.m_hasAskedForVideo) self.EndLoad(self.*kind, LoadingState::LOADED);
        });
        row.heard.shown = Bind(this, [kind](LKAdsManager& self) {
            if (kind != &LKAdsManager::m_offer) CountAsWatched();
            // An advert is used up once shown; if the state stayed LOADED, the next offer or
            // interstitial would be shown without a load.
            self.SetState(self.*kind, LoadingState::NONE);
            self.OnAdvertShowing(true);
            if (kind != &LKAdsManager::m_video) return;
            self.m_isVideoOn = true;
            self.m_isPaid = false;
            StopMusic();
        });
        const char *title = row.errorTitle, *body = row.errorBody;
        row.heard.showFailed =
            Bind(this, [kind, title, body](LKAdsManager& self, std::string) { self.OnShowFailed(self.*kind, title, body); });
        row.heard.finished = Bind(this, [kind](LKAdsManager& self) {
            if (kind == &LKAdsManager::m_video) return self.OnVideoFinished();
            if (kind == &LKAdsManager::m_offer) Say("!!STORE_ADS_OFFER_VIEW_TITLE", "!!STORE_ADS_OFFER_VIEW_BODY");
            self.Load(self.*kind, nullptr);
            self.OnAdvertShowing(false);
            RestartMusic();
        });
    }
}

// ---- Limits

void LKAdsManager::ParseAdsLimit(const Value& counts)
{
    if (!counts.IsMap()) return; // it comes with the login, which has to go on
    if (const Value* time = counts.Find("last_time")) {
        // The conversion is tried here because UpdateRewardAdsState makes it again with no handler
        // around it, and an impossible time would throw into the login.
        try {
            lastTimeTick = time->To<int64_t>();
            (void)DateTime::FromUnixMilliseconds(lastTimeTick);
        } catch (const std::exception&) { // no number, or a time that does not exist
            lastTimeTick = TFUtils::EpochTimeMillis();
        }
    }
    if (counts.Contains("hour_view")) hourView = TFUtils::TryLoadNullableInt(counts, "hour_view").value_or(0);
    if (counts.Contains("day_view")) dayView = TFUtils::TryLoadNullableInt(counts, "day_view").value_or(0);
    UpdateRewardAdsState();
}

void LKAdsManager::UpdateRewardAdsState()
{
    const DateTime last = DateTime::FromUnixMilliseconds(lastTimeTick), now = TFUtils::ServerTimeUtc();
    // Finds the latest reset that has passed. With a reset hour of 4 and now 02:00 on the 10th,
    // today's reset lies ahead, so 04:00 on the 9th counts.
    DateTime reset = now.Date().AddHours(MiscParams::Instance().AdsLimitDailyReset);
    if (reset > now) reset = reset.AddDays(-1);
    const bool isSameHour = last.Hour() == now.Hour(); // the server counts by the hour of the day
    const bool hasViewsToday = dayView < MiscParams::Instance().AdsRequestResetDaily;
    const bool hasViewsThisHour = !isSameHour || hourView < MiscParams::Instance().AdsRequestResetHour;
    // If the last video came before the reset, the counts belong to an earlier day and are
    // ignored. After it both limits must leave room: with the last video at 14:50 and now 15:05
    // the hourly count no longer matters, but the daily one does.
    isRewardAdsEnable = last < reset || (hasViewsToday && hasViewsThisHour);
}
