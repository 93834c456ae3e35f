#include "engine/core/Json.h"
#include "engine/core/Macros.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/NativeLayer.h"
#include "sdk/AdsPackage.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/Tools.h"
#include "sdk/NorvanePlatform.h"

// ---- What the phone tells. Each of these is a message by that name, with a text or none.

#define ADS_MESSAGES \
    HandleSoomlaInitializationFinished, HandleSoomlaInitializationNotPerformed, HandleTapjoyInitializationFinished, \
        HandleTapjoyInitializationFailure, HandleTapjoyInitializationNotPerformed, HandleMaxInitializationFinished, \
        HandleMaxInitializationNotPerformed, HandleNimbusInitializationFinished, HandleNimbusInitializationNotPerformed, \
        HandleInmobiUnifiedIdSucceeded, HandleInmobiUnifiedIdFailed, HandleInterstitialReady, HandleInterstitialRtbReady, \
        HandleInterstitialLoadFailed, HandleInterstitialRtbLoadFailed, HandleInterstitialDidAppear, HandleInterstitialShowFailed, \
        HandleInterstitialFinished, HandleInterstitialTapped, HandleRewardedReady, HandleRewardedRtbReady, HandleRewardedLoadFailed, \
        HandleRewardedRtbLoadFailed, HandleRewardedShown, HandleRewardedShowFailed, HandleRewardedFinished, HandleRewardedReward, \
        HandleRewardedTapped, HandleOfferWallReady, HandleOfferwallLoadFailed, HandleOfferWallShown, HandleOfferWallShowFailed, \
        HandleOfferWallFinished, HandleOfferWallTapped, HandleBannerReady, HandleBannerFailed, HandleBannerWillShow, HandleBannerShown, \
        HandleBannerTapped, HandleBannerDismissed

class AdsEventsListener : public Component {
    COMPONENT(AdsEventsListener, Component)
public:
#define MESSAGE(name) \
    void name(Any text) { Tell(#name, text); }
    FOR_EACH(MESSAGE, ADS_MESSAGES)
#undef MESSAGE
    void OnCreated() override { SceneManager::KeepThroughLoads(GetObject()); }
    void OnAppFocus(bool focused) override { AdsPackage::AdsApi()->SetInForeground(focused); }

private:
    static void Tell(std::string_view name, const Any& text)
    {
        const std::string* json = text.Try<std::string>();
        AdsPackage::AdsApi()->OnNativeMessage(name, json ? *json : "");
    }
};
DESCRIBE(AdsEventsListener) { FOR_EACH(OPERATION_, ADS_MESSAGES) }

void IAdsApi::OnNativeMessage(std::string_view name, const std::string& text)
{
    if (m_managers.empty()) return; // nobody has been asked yet
    name.remove_prefix(std::string_view("Handle").size());
    const auto begins = [&](std::string_view word) {
        const bool does = name.starts_with(word);
        if (does) name.remove_prefix(word.size());
        return does;
    };
    if (begins("Soomla")) return m_tapjoy->Init();
    if (begins("InmobiUnifiedId")) return void(m_inmobi->UnifiedIdStatus = name == "Succeeded");
    for (const auto& [word, mediator] :
        {std::pair<const char*, Ptr<MediatorAdapter>>{"Tapjoy", m_tapjoy}, {"Max", m_max}, {"Nimbus", m_nimbus}})
        if (begins(word)) return Answer(*mediator, name == "InitializationFinished");

    const bool isInterstitial = begins("Interstitial"), isRewarded = !isInterstitial && begins("Rewarded");
    const bool isOfferWall = !isInterstitial && !isRewarded && (begins("OfferWall") || begins("Offerwall"));
    if (!isInterstitial && !isRewarded && !isOfferWall) return; // banners are not shown
    const Ptr<FullScreenAdManager> manager = m_managers.Get(isInterstitial ? AdType::INTERSTITIAL
                                                            : isRewarded   ? AdType::REWARDED
                                                                           : AdType::OFFERWALL);
    if (!manager) return;
    const bool isBidder = begins("Rtb");
    if (name == "Ready") manager->HandleLoaded(isBidder, text);
    else if (name == "LoadFailed") manager->HandleLoadFailed(isBidder, text);
    else if (name == "Shown" || name == "DidAppear") manager->HandleShown(text);
    else if (name == "ShowFailed") manager->HandleShowFailed(text);
    else if (name == "Finished") manager->HandleDismissed();
    else if (name == "Reward") manager->HandleReward(text);
    else if (name == "Tapped") manager->HandleClicked();
}

// ---- The start: settings, then one mediator after the other. The game waits for the end of it.

void IAdsApi::Init(bool isDebug, const std::string& configName)
{
    m_isDebug = isDebug;
    m_configName = configName;
    Start().OwnedBy(NorvanePlatform::Instance().get());
}

void IAdsApi::SetOnInitializationFinished(Callback<> done)
{
    m_onInitialized = std::move(done);
    if (m_isReady) m_onInitialized();
}

Task<> IAdsApi::Start()
{
    constexpr int kCacheMinutes = 60;
    constexpr double kLongestWait = 10; // s, for a mediator that says nothing
    m_fetchedFor = NorvanePlatform::UserId();
    co_await AdsConfig::Fetch(kCacheMinutes);
    if (!m_managers.empty()) co_return;
    MakeManagers();
    const std::string user = NorvanePlatform::UserId();
    NativeLayer::Call("com.norvane.ads.utils.NetworkMediatorBridge", "initSoomla", {m_keys.soomlaKey, user});

    for (const Ptr<MediatorAdapter>& mediator : List(m_mediators)) {
        const double end = Clock::Real() + kLongestWait;
        co_await Until([&] { return mediator->state != MediatorAdapter::State::Waiting || Clock::Real() >= end; });
        if (mediator->state == MediatorAdapter::State::Waiting) Answer(*mediator, false);
    }
}

void IAdsApi::MakeManagers()
{
    m_keys = AdsKeysConfig::Read(m_configName, m_isDebug);
    m_eligibility = New<Eligibility>();
    m_eligibility->Restore();
    m_max = New<MaxAdapter>(m_keys);
    m_tapjoy = New<TapjoyAdapter>(m_keys);
    m_nimbus = New<NimbusAdapter>(m_keys);
    m_rtb = New<RtbManager>(m_nimbus, m_keys);
    m_mediators = {m_tapjoy, m_max};
    if (m_rtb->IsWanted()) m_mediators.Add(m_nimbus);
    m_inmobi = New<InmobiAdapter>(m_max);
    UpdateUser();
    const FullScreenAdManager::Services services{m_rtb, m_eligibility, m_inmobi, m_keys};
    const auto add = [&](AdType type, Ptr<MediatorAdapter> main, Ptr<MediatorAdapter> bidder, const Ptr<Heard>& heard) {
        m_managers.Set(type, New<FullScreenAdManager>(type, std::move(main), std::move(bidder), services, heard));
    };
    add(AdType::INTERSTITIAL, m_max, m_nimbus, m_interstitial);
    add(AdType::REWARDED, m_max, m_nimbus, m_rewarded);
    add(AdType::OFFERWALL, m_tapjoy, nullptr, m_offerWall);
}

void IAdsApi::Answer(MediatorAdapter& mediator, bool isReady)
{
    const bool isFirst = mediator.state == MediatorAdapter::State::Waiting;
    if (isFirst || isReady) mediator.state = isReady ? MediatorAdapter::State::Ready : MediatorAdapter::State::Skipped;
    if (!isFirst) return; // a slow one takes part all the same
    if (&mediator == m_tapjoy.get()) {
        m_max->Init();
        if (m_mediators.Contains(m_nimbus)) m_nimbus->Init();
    }
    if (&mediator == m_max.get()) m_rtb->FetchForecasts(m_max->GetCountry()).OwnedBy(NorvanePlatform::Instance().get());
    if (!IsReady() || std::exchange(m_isReady, true)) return;
    m_onInitialized();
    ApplyConsent();
    AnalyticsPackage::TrackCustomEvent(
        "sys.ad_init_completed", ValueMap{{"ad_tracking_enabled", NorvanePlatform::GooglePlayAdTrackingEnabled()}});
}

bool IAdsApi::IsReady()
{
    const auto hasAnswered = [](const Ptr<MediatorAdapter>& mediator) { return mediator->state != MediatorAdapter::State::Waiting; };
    return !m_managers.empty() && std::ranges::all_of(m_mediators, hasAnswered);
}

void IAdsApi::ApplyConsent()
{
    const auto tell = [](const char* method, const ValueList& arguments) {
        NativeLayer::Call("com.norvane.ads.utils.NetworkMediatorBridge", method, arguments);
    };
    const GdprConsentStatus status = m_max->GetGdprConsentStatus();
    const bool isForced = AdsConfig::Flag("should_force_GDPR");
    if (isForced) tell("grantGdprConsentMax", {});
    if (m_mediators.Contains(m_nimbus) && (isForced || status == GdprConsentStatus::YES || status == GdprConsentStatus::NO))
        tell("setNimbusGdprConsent", {isForced || status == GdprConsentStatus::YES});
    m_inmobi->SetUnifiedId();
}

void IAdsApi::UpdateUser()
{
    const std::string user = NorvanePlatform::UserId(), device = AnalyticsPackage::GetDeviceToken();
    const std::string info = device.empty() ? user : Json::Write(ValueMap{{"u", user}, {"d", device}});
    for (const Ptr<MediatorAdapter>& mediator : m_mediators) mediator->SetUserInfo(info);
    if (m_isReady) NativeLayer::Call("com.norvane.ads.utils.NetworkMediatorBridge", "setSoomlaUserId", {user});
}

void IAdsApi::Listen()
{
    const auto user = NorvaneServiceFactory::GetService<UserIdProvider>();
    user->OnUserIdChanged += [this](std::string userId) { // the API goes with the providers
        UpdateUser();
        if (m_managers.empty() || std::exchange(m_fetchedFor, userId) == userId) return;
        m_eligibility->Restore();
        AdsConfig::Fetch(0).OwnedBy(NorvanePlatform::Instance().get());
    };
    NorvaneServiceFactory::GetService<DeviceTokenProvider>()->OnDeviceTokenChanged += [this](std::string) { UpdateUser(); };
    NorvaneServiceFactory::GetService<UserDataProvider>()->OnUserDataChanged += [this](UserData) {
        if (m_isReady) m_inmobi->SetUnifiedId();
    };
}

void IAdsApi::SetInForeground(bool isInForeground)
{
    if (!m_eligibility) return;
    if (isInForeground) m_eligibility->Restore();
    else m_eligibility->Store();
}

// ---- Ads

static void WarnNotReady()
{
    QVLogger::LogWarning("Ads SDK being called before completing initialization. Consider implementing callbacks");
}

void IAdsApi::Load(AdType type)
{
    if (!m_isReady) return WarnNotReady();
    m_managers[type]->Load();
}
void IAdsApi::Show(AdType type, Placement placement)
{
    if (!m_isReady) return WarnNotReady();
    m_max->HideBanner();
    m_managers[type]->Show(std::move(placement));
}
bool IAdsApi::IsRewardedAvailable(const Placement& placement)
{
    if (m_isReady) return m_managers[AdType::REWARDED]->IsAvailable(placement);
    WarnNotReady();
    return false;
}

// ---- The package

Ptr<IAdsApi> AdsPackage::AdsApi() { return NorvaneServiceFactory::GetServiceIfExists<IAdsApi>(); }

namespace {
class AdsSetup : public GenericSdkPackageSetup {
public:
    AdsSetup() : GenericSdkPackageSetup({140, "com.norvane.sdk.ads", "ads", "7.0.2"}) {}
    void Init() override
    {
        if (!NorvaneServiceFactory::ServiceExists<IClockProvider>()) NorvaneServiceFactory::Register<IClockProvider>(New<DefaultClock>());
        NorvaneServiceFactory::GetService<DevicePropertiesStorage>()->Add("sys.ads_sdk_version", "7.0.2");
        NorvaneServiceFactory::Register(New<IAdsApi>())->Listen();
        SceneObject::Make("AdsEventsListener").AddComponent<AdsEventsListener>();
    }
};
}

static const bool s_registered = App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<AdsSetup>()); });
