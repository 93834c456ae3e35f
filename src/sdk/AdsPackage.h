#pragma once
#include "sdk/ads/FullScreenAdManager.h"

// Ads that fill the screen: videos with a reward, those between two screens, and the wall of offers. Calls before the mediators have
// started do nothing.
//
//     const Ptr<IAdsApi> ads = AdsPackage::AdsApi();
//     ads->Rewarded().finished = Bind(this, &Video::OnFinished);
//     ads->LoadRewarded();
//     if (ads->IsRewardedAvailable("free_bag")) ads->ShowRewarded("free_bag");
class IAdsApi : public Shared {
public:
    void Init(bool isDebug, const std::string& configName);
    void SetOnInitializationFinished(Callback<> done); // however the mediators have answered; at once if they have already

    void LoadInterstitial() { Load(AdType::INTERSTITIAL); }
    void ShowInterstitial(Placement placement) { Show(AdType::INTERSTITIAL, std::move(placement)); }
    void LoadRewarded() { Load(AdType::REWARDED); }
    void ShowRewarded(Placement placement) { Show(AdType::REWARDED, std::move(placement)); }
    bool IsRewardedAvailable(const Placement& placement);
    void LoadOfferWall() { Load(AdType::OFFERWALL); }
    void ShowOfferWall(Placement placement) { Show(AdType::OFFERWALL, std::move(placement)); }

    // What the game wants to hear of each. It may be filled at any time.
    using Heard = FullScreenAdManager::Heard;
    Heard& Interstitial() const { return *m_interstitial; }
    Heard& Rewarded() const { return *m_rewarded; }
    Heard& OfferWall() const { return *m_offerWall; }

    // For the package.
    void Listen();
    void OnNativeMessage(std::string_view name, const std::string& text);
    void SetInForeground(bool isInForeground);

private:
    Task<> Start();
    void MakeManagers();
    void Answer(MediatorAdapter& mediator, bool isReady);
    void ApplyConsent();
    void UpdateUser();
    bool IsReady();
    void Load(AdType type);
    void Show(AdType type, Placement placement);

    Callback<> m_onInitialized;
    const Ptr<Heard> m_interstitial = New<Heard>(), m_rewarded = New<Heard>(), m_offerWall = New<Heard>();
    Map<AdType, Ptr<FullScreenAdManager>> m_managers;
    AdsKeysConfig m_keys;
    Ptr<MaxAdapter> m_max;
    Ptr<NimbusAdapter> m_nimbus;
    Ptr<TapjoyAdapter> m_tapjoy;
    Ptr<InmobiAdapter> m_inmobi;
    List<Ptr<MediatorAdapter>> m_mediators; // those that the start waits for, in their order
    Ptr<RtbManager> m_rtb;
    Ptr<Eligibility> m_eligibility;
    std::string m_configName, m_fetchedFor; // the player whose settings are known
    bool m_isDebug = false, m_isReady = false;
};

struct AdsPackage {
    static Ptr<IAdsApi> AdsApi(); // none where no SDK runs
};
