#pragma once
#include "sdk/ads/Eligibility.h"
#include "sdk/ads/RtbManager.h"

// Ads of one type that fill the screen: fetched ahead, shown when the game wants, and fetched anew. Loads that fail are tried again
// by themselves; the game hears of "loaded" only when it has asked.
class FullScreenAdManager : public Shared {
public:
    // What the game hears.
    struct Heard {
        Callback<> loaded, shown, finished;
        Callback<std::string> showFailed; // the reason's name
        Callback<std::string, int> rewarded;
    };

    // What all types share.
    struct Services {
        Ptr<RtbManager> rtb;
        Ptr<Eligibility> eligibility;
        Ptr<InmobiAdapter> inmobi;
        const AdsKeysConfig& keys;
    };

    // `bidder`: none for the offer wall.
    FullScreenAdManager(AdType type, Ptr<MediatorAdapter> main, Ptr<MediatorAdapter> bidder, const Services& services, Ptr<Heard> heard);

    void Load();
    void Show(Placement placement);
    bool IsAvailable(const Placement& placement) const;

    // From the phone.
    void HandleLoaded(bool isBidder, const std::string& json);
    void HandleLoadFailed(bool isBidder, const std::string& json);
    void HandleShown(const std::string& json);
    void HandleShowFailed(const std::string& json);
    void HandleDismissed(AdDismissedReason reason = AdDismissedReason::NONE);
    void HandleClicked() { m_show->Clicked(); }
    void HandleReward(const std::string& message);

private:
    // The waterfall and the bidder load each for itself.
    struct Side {
        Ptr<MediatorAdapter> mediator;
        Ptr<LoadFunnel> funnel;
        int tries = 0;
        bool retries = false;
    };
    std::string Unit() const { return m_keys.MaxUnit(m_type); }
    bool HasBidder() const { return m_bidder.mediator && m_rtb->IsEnabled(Unit()); }
    bool IsReady(const Side& side) const;
    Side& SideOf(AdMediator mediator) { return m_bidder.mediator && m_bidder.mediator->Mediator() == mediator ? m_bidder : m_main; }
    void Request(Side& side);
    Task<> RequestLater(bool isBidder);
    void TellLoaded();
    void Refuse(const Placement& placement, const std::string& reason);
    Side& ChooseWinner(Ptr<AdCompetition>& competition);
    Task<> WatchDismissal(std::string showId, bool isBidder);

    const AdType m_type;
    Side m_main, m_bidder;
    Ptr<RtbManager> m_rtb;
    Ptr<Eligibility> m_eligibility;
    Ptr<InmobiAdapter> m_inmobi;
    const AdsKeysConfig& m_keys;
    const Ptr<Heard> m_heard;
    Ptr<ShowFunnel> m_show;
    int m_competitionsLost = 0;
    bool m_tellsLoaded = false;
};
