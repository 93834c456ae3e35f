#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Ptr.h"
#include "sdk/ads/AdsTypes.h"
#include "sdk/ads/FpsRecorders.h"

// One request for an ad, from asking to having. Each step is reported.
class LoadFunnel {
public:
    LoadFunnel(AdType type, AdMediator mediator);

    void Skip(const std::string& reason, const std::string& detail = "");
    void Begin(const std::string& adUnit, std::optional<double> floorPrice);
    void Loaded(const ImpressionData& impression);
    void Failed(const FailureInfo& failure);
    void Finish() { status = Status::Finished; } // shown, or dropped

    bool IsLoading() const { return status == Status::Loading; }
    bool IsLoaded() const { return status == Status::Loaded; }
    bool HasEnded() const { return status >= Status::Loaded; }

    enum class Status { None, Skipped, Loading, Loaded, Finished, Failed } status = Status::None;
    const std::string id;
    const AdType type;
    const AdMediator mediator;
    std::string adUnit;
    std::optional<double> floorPrice; // for a thousand impressions
    ImpressionData impression;
    bool hasUnifiedId = false; // whether the networks may know the player

private:
    void Report(const char* event, const ValueMap& more) const;
    int64_t Duration() const;
    DateTime m_begin;
};

// Who would have had the ad that is shown: the waterfall, or the bidder.
struct AdCompetition {
    AdCompetition(AdType type, std::string adUnit);
    void Finish(AdMediator winner, RtbEngineStatus status);
    Ptr<LoadFunnel> Loser() const; // none without a winner

    const std::string id;
    const AdType type;
    const std::string adUnit;
    Ptr<LoadFunnel> main, rtb; // those that have ended
    AdMediator winner = AdMediator::NONE;

private:
    DateTime m_begin;
};

// One display, from the game's wish to the end.
class ShowFunnel {
public:
    ShowFunnel(AdType type, Placement placement, AdMediator mediator);

    void Skip(const std::string& reason);
    void Request(const std::string& adUnit);
    void Ready(Ptr<LoadFunnel> load, Ptr<AdCompetition> competition);
    void Showing(const ImpressionData& reported, const std::string& tapjoyTag = "");
    void Clicked();
    void Rewarded(const std::string& item, int amount);
    void Dismissed(AdDismissedReason reason);
    void Failed(const FailureInfo& failure);

    // Somebody who measures frames. Banners, which lie over the running game, then tell how smoothly it went.
    static inline Ref<FpsReporter> fpsReporter;

    bool IsBusy() const { return status >= Status::Requested && status <= Status::Rewarded; }
    bool IsOver() const { return status == Status::Dismissed || status == Status::Failed; }

    enum class Status { None, Skipped, Requested, Ready, Showing, Rewarded, Dismissed, Failed } status = Status::None;
    const std::string id;
    const AdType type;
    const Placement placement;
    AdMediator mediator;
    std::string adUnit;
    ImpressionData impression;

private:
    void Report(const char* event, const ValueMap& more) const;
    Ptr<LoadFunnel> m_load;
    Ptr<BinaryRecorder<IntervalFpsRecorder, WelfordRecorder>> m_frames;
    Ptr<AdCompetition> m_competition;
};
