#include "sdk/ads/FullScreenAdManager.h"

#include "engine/core/Numbers.h"
#include "sdk/NorvanePlatform.h"

#include <charconv>
#include <cmath>

FullScreenAdManager::FullScreenAdManager(
    AdType type, Ptr<MediatorAdapter> main, Ptr<MediatorAdapter> bidder, const Services& services, Ptr<Heard> heard)
    : m_type(type),
      m_main{main, New<LoadFunnel>(type, main->Mediator())},
      m_bidder{bidder, bidder ? New<LoadFunnel>(type, bidder->Mediator()) : nullptr},
      m_rtb(services.rtb),
      m_eligibility(services.eligibility),
      m_inmobi(services.inmobi),
      m_keys(services.keys),
      m_heard(std::move(heard)),
      m_show(New<ShowFunnel>(type, Placement(), AdMediator::NONE))
{
}

bool FullScreenAdManager::IsReady(const Side& side) const
{
    return side.mediator && (&side == &m_main || HasBidder()) && side.mediator->IsAvailable(m_type);
}

bool FullScreenAdManager::IsAvailable(const Placement& placement) const
{
    return !m_eligibility->Refuses(m_type, &placement) && (IsReady(m_main) || IsReady(m_bidder));
}

// ---- Loading

void FullScreenAdManager::Load()
{
    m_tellsLoaded = true;
    const auto skip = [this](AdSkipReason reason) { LoadFunnel(m_type, m_main.mediator->Mediator()).Skip(NameOf(reason)); };
    if (const auto refusal = m_eligibility->Refuses(m_type, nullptr)) return skip(*refusal);
    if (m_show->IsBusy()) return skip(AdSkipReason::ALREADY_SHOWING);
    if (IsReady(m_main) || IsReady(m_bidder)) {
        skip(AdSkipReason::ALREADY_LOADED);
        return TellLoaded();
    }
    if (m_main.funnel->IsLoading() || (HasBidder() && m_bidder.funnel->IsLoading())) return skip(AdSkipReason::ALREADY_LOADING);
    Request(m_main);
}

void FullScreenAdManager::TellLoaded()
{
    if (std::exchange(m_tellsLoaded, false)) m_heard->loaded();
}

void FullScreenAdManager::Request(Side& side)
{
    const bool isBidder = &side == &m_bidder;
    if (side.retries || side.funnel->IsLoading() || (isBidder && !HasBidder())) return;
    if (IsReady(side)) { // one is still there: look again later
        RequestLater(isBidder).OwnedBy(NorvanePlatform::Instance().get());
        return;
    }
    std::optional<double> floor;
    if (isBidder && !(floor = m_rtb->FloorPrice(m_main.funnel.get()))) return;
    if (!isBidder) m_inmobi->LazySetUnifiedId();
    side.funnel = New<LoadFunnel>(m_type, side.mediator->Mediator());
    side.funnel->hasUnifiedId = m_inmobi->UnifiedIdStatus;
    if (isBidder && m_main.funnel->IsLoaded()) {
        side.funnel->impression.NetworkLineItemId = m_main.funnel->impression.NetworkLineItemId;
        side.funnel->impression.NetworkType = m_main.funnel->impression.NetworkType;
    }
    side.funnel->Begin(Unit(), floor);
    side.tries++;
    side.mediator->Load(m_type, float(floor.value_or(0)));
}

Task<> FullScreenAdManager::RequestLater(bool isBidder)
{
    constexpr int kLongest = 6; // 64 s
    Side& side = isBidder ? m_bidder : m_main;
    if (side.retries || side.funnel->IsLoading()) co_return;
    side.retries = true;
    co_await Seconds(1 << std::min(side.tries, kLongest));
    side.retries = false;
    Request(side);
}

void FullScreenAdManager::HandleLoaded(bool isBidder, const std::string& json)
{
    Side& side = isBidder ? m_bidder : m_main;
    if (!side.mediator) return;
    const bool isLate = side.funnel->HasEnded();
    side.funnel->Loaded(ImpressionData::Read(side.mediator->Mediator(), json));
    if (isLate) return;
    side.tries = 0;
    if (isBidder) m_competitionsLost = 0;
    else if (HasBidder() && !IsReady(m_bidder)) Request(m_bidder);
    TellLoaded();
}

void FullScreenAdManager::HandleLoadFailed(bool isBidder, const std::string& json)
{
    Side& side = isBidder ? m_bidder : m_main;
    if (!side.mediator) return;
    const bool isLate = side.funnel->HasEnded();
    side.funnel->Failed(FailureInfo::Read(json));
    if (isLate) return;
    if (!isBidder && HasBidder() && !IsReady(m_bidder)) Request(m_bidder);
    RequestLater(isBidder).OwnedBy(NorvanePlatform::Instance().get());
}

// ---- Showing

void FullScreenAdManager::Refuse(const Placement& placement, const std::string& reason)
{
    ShowFunnel(m_type, placement, m_main.mediator->Mediator()).Skip(reason);
    m_heard->showFailed(reason);
}

// The bidder's ad is shown when it pays enough, or when there is no other.
FullScreenAdManager::Side& FullScreenAdManager::ChooseWinner(Ptr<AdCompetition>& competition)
{
    if (!m_bidder.mediator) return m_main;
    competition = New<AdCompetition>(m_type, Unit());
    if (m_main.funnel->HasEnded()) competition->main = m_main.funnel;
    if (m_bidder.funnel->HasEnded()) competition->rtb = m_bidder.funnel;

    Side* winner = &m_main;
    RtbEngineStatus status = RtbEngineStatus::RTB_DISABLED;
    if (HasBidder()) {
        const std::optional<double> floor = m_rtb->FloorPrice(m_main.funnel.get());
        m_bidder.funnel->floorPrice = floor;
        const bool hasMain = IsReady(m_main), hasBid = IsReady(m_bidder);
        status = RtbEngineStatus::RTB_ENABLED;
        if (hasBid && !hasMain) {
            winner = &m_bidder;
            if (m_main.funnel->IsLoaded()) RequestLater(false).OwnedBy(NorvanePlatform::Instance().get());
        } else if (hasMain && !hasBid) {
            if (!floor) status = RtbEngineStatus::RTB_SKIPPED;
        } else if (!m_main.funnel->IsLoaded()) {
            status = RtbEngineStatus::RTB_SKIPPED;
        } else if (RtbManager::ReachesFloor(*m_bidder.funnel)) {
            winner = &m_bidder;
        } else {
            m_competitionsLost++;
        }
        if (winner == &m_bidder) m_competitionsLost = 0;
    }
    competition->Finish(winner->mediator->Mediator(), status);
    const double most = AdsConfig::Number("rtb_max_competitions_lost_reload");
    if (most > 0 && m_competitionsLost > most) { // it will never win: another bid may
        m_bidder.funnel->Finish();
        m_bidder.mediator->Dismiss(m_type);
    }
    return *winner;
}

void FullScreenAdManager::Show(Placement placement)
{
    if (const auto refusal = m_eligibility->Refuses(m_type, &placement)) return Refuse(placement, NameOf(*refusal));
    if (m_show->IsBusy()) return Refuse(placement, NameOf(AdSkipReason::ALREADY_SHOWING));
    if (!IsReady(m_main) && !IsReady(m_bidder)) return Refuse(placement, NameOf(AdFailureReason::NO_AD_READY));

    Ptr<AdCompetition> competition;
    Side& winner = ChooseWinner(competition);
    m_show = New<ShowFunnel>(m_type, placement, winner.mediator->Mediator());
    m_show->Request(Unit());
    winner.funnel->Finish();
    m_show->Ready(winner.funnel, competition);
    if (m_type != AdType::OFFERWALL) WatchDismissal(m_show->id, &winner == &m_bidder).OwnedBy(NorvanePlatform::Instance().get());
    winner.mediator->Show(m_type, AdsConfig::Flag("should_forward_placement_mediator") ? placement.Primary : "");
    m_eligibility->CountImpression(m_type, placement);
}

// An ad that never says that it has ended must not keep the player waiting.
Task<> FullScreenAdManager::WatchDismissal(std::string showId, bool isBidder)
{
    const double delay = AdsConfig::Number(
        isBidder ? "rtb_fullscreen_manual_dismiss_delay_seconds" : "fullscreen_manual_dismiss_delay_seconds", {.type = m_type});
    if (delay < 0) co_return;
    co_await Seconds(float(delay)); // the game stands still under an advert, and with it this wait
    if (m_show->id != showId || m_show->IsOver()) co_return;
    if (isBidder) m_bidder.mediator->Dismiss(m_type);
    HandleDismissed(AdDismissedReason::ARTIFICIAL_DISMISS);
}

void FullScreenAdManager::HandleShown(const std::string& json)
{
    const ImpressionData impression = ImpressionData::Read(m_show->mediator, json);
    if (m_show->status == ShowFunnel::Status::Dismissed) return m_show->Showing(impression); // told late, for the reports alone
    if (!m_show->IsBusy()) return;
    m_show->Showing(impression, m_type == AdType::OFFERWALL ? m_keys.tapjoyTag : "");
    m_heard->shown();
}

void FullScreenAdManager::HandleShowFailed(const std::string& json)
{
    const FailureInfo failure = FailureInfo::Read(json);
    m_show->Failed(failure);
    Request(SideOf(m_show->mediator));
    m_heard->showFailed(NameOf(failure.reason));
}

void FullScreenAdManager::HandleDismissed(AdDismissedReason reason)
{
    if (!m_show->IsBusy()) return;
    m_show->Dismissed(reason);
    Request(SideOf(m_show->mediator));
    m_heard->finished();
}

void FullScreenAdManager::HandleReward(const std::string& message)
{
    const Map<std::string, std::string> fields = ReadNativeMessage(message);
    const std::string amount = fields.Get("amount");
    int quantity = 0;
    std::from_chars(amount.data(), amount.data() + amount.size(), quantity);
    m_show->Rewarded(fields.Get("currencyType"), quantity);
    m_heard->rewarded(fields.Get("currencyType"), quantity);
}
