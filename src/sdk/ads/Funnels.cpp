#include "sdk/ads/Funnels.h"

#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "sdk/ads/AdsConfig.h"
#include "sdk/AnalyticsPackage.h"

template <class E>
static std::string Lower(E member)
{
    return ToLower(NameOf(member));
}
static std::string NetworkName(const std::string& network) { return network.empty() ? "unknown" : ToLower(network); }

static void Send(const char* event, ValueMap fields, const ValueMap& more)
{
    for (const auto& [key, value] : more) fields.Set(key, value);
    AnalyticsPackage::TrackCustomEvent(std::string("sys.") + event, fields);
}

static int64_t MillisecondsSince(DateTime begin) { return int64_t((DateTime::UtcNow() - begin).TotalSeconds() * 1000); }

// ---- Loading

LoadFunnel::LoadFunnel(AdType type, AdMediator mediator) : id(Random::Guid()), type(type), mediator(mediator), m_begin(DateTime::UtcNow())
{
}
int64_t LoadFunnel::Duration() const { return MillisecondsSince(m_begin); }

void LoadFunnel::Report(const char* event, const ValueMap& more) const
{
    Send(event, {{"ad_type", Lower(type)}, {"load_placement", "load"}, {"load_placement_extras", nullptr}, {"load_funnel_id", id}}, more);
}

void LoadFunnel::Skip(const std::string& reason, const std::string& detail)
{
    const SupplyConfig supply = SupplyConfig::Switch(type);
    status = Status::Skipped;
    Report(
        "ad_load_opp_skipped", {{"reason", reason}, {"reason_detail", detail}, {"ad_enabled_config_id", supply.id},
                                   {"ad_enabled_config_description", supply.description}, {"ad_enabled_config_version", supply.version}});
}

void LoadFunnel::Begin(const std::string& unit, std::optional<double> floor)
{
    const SupplyConfig supply = SupplyConfig::Switch(type);
    adUnit = unit;
    floorPrice = floor;
    status = Status::Loading;
    m_begin = DateTime::UtcNow();
    Report("ad_load_requested",
        {{"from_refresh", false}, {"ad_unit_id", adUnit}, {"ad_mediator", Lower(mediator)}, {"ad_enabled_config_id", supply.id},
            {"ad_enabled_config_description", supply.description}, {"ad_enabled_config_version", supply.version}});
}

void LoadFunnel::Loaded(const ImpressionData& data)
{
    if (!HasEnded()) { // a late report is told again, but changes nothing
        status = Status::Loaded;
        impression = ImpressionData::Merge(impression, data); // a bidder's names no place in the waterfall
    }
    Report("ad_loaded",
        {{"ad_mediator", Lower(mediator)}, {"ad_network", NetworkName(impression.Network)},
            {"ad_network_type", Lower(impression.NetworkType)}, {"duration", Duration()}, {"from_refresh", false}, {"ad_unit_id", adUnit},
            {"creative_id", impression.CreativeId}, {"impression_revenue", impression.Revenue},
            {"impression_precision", impression.Precision}, {"floor_price_nimbus", float(floorPrice.value_or(0))},
            {"auction_id", impression.AuctionId}, {"ad_network_extras", Json::Write(ValueMap{{"unified_id_status", hasUnifiedId}})},
            {"network_placement_id", impression.NetworkLineItemId}});
}

void LoadFunnel::Failed(const FailureInfo& failure)
{
    if (!HasEnded()) status = Status::Failed;
    Report("ad_load_failed", {{"ad_mediator", Lower(mediator)}, {"duration", Duration()}, {"reason", NameOf(failure.reason)},
                                 {"reason_detail", failure.detail}, {"from_refresh", false}, {"ad_unit_id", adUnit}});
}

// ---- The competition

AdCompetition::AdCompetition(AdType type, std::string adUnit)
    : id(Random::Guid()), type(type), adUnit(std::move(adUnit)), m_begin(DateTime::UtcNow())
{
}

Ptr<LoadFunnel> AdCompetition::Loser() const
{
    if (winner == AdMediator::NONE) return nullptr;
    if (main && main->mediator == winner) return rtb;
    return rtb && rtb->mediator == winner ? main : nullptr;
}

void AdCompetition::Finish(AdMediator mediator, RtbEngineStatus status)
{
    winner = mediator;
    const ImpressionData none, &first = main ? main->impression : none, &second = rtb ? rtb->impression : none;
    Send("ad_competition", {{"ad_type", Lower(type)}},
        {{"competition_id", id}, {"duration", MillisecondsSince(m_begin)}, {"ad_unit_id", adUnit}, {"engine_version", "2.0.0"},
            {"engine_status", Lower(status)}, {"mediator_won", Lower(winner)}, {"load_funnel_id_max", main ? main->id : ""},
            {"load_funnel_id_nimbus", rtb ? rtb->id : ""}, {"ad_network_type", Lower(first.NetworkType)},
            {"floor_price_nimbus", float(rtb ? rtb->floorPrice.value_or(0) : 0)}, {"impression_revenue_max", first.Revenue},
            {"impression_revenue_nimbus", second.Revenue}, {"ad_network", NetworkName(first.Network)},
            {"network_placement_id", first.NetworkLineItemId}});
}

// ---- Showing

ShowFunnel::ShowFunnel(AdType type, Placement placement, AdMediator mediator)
    : id(Random::Guid()), type(type), placement(std::move(placement)), mediator(mediator)
{
}

void ShowFunnel::Report(const char* event, const ValueMap& more) const
{
    Send(event,
        {{"ad_type", Lower(type)}, {"display_placement", placement.Primary}, {"display_placement_extras", placement.SerializeExtras()},
            {"display_funnel_id", id}},
        more);
}

static Value LoadId(const Ptr<LoadFunnel>& load) { return load ? load->id : "unknown"; }
static Value LoadPlace(const Ptr<LoadFunnel>& load) { return load ? "load" : "none"; }

void ShowFunnel::Skip(const std::string& reason)
{
    const SupplyConfig supply = SupplyConfig::Of(type, &placement);
    status = Status::Skipped;
    Report(
        "ad_display_opp_skipped", {{"reason", reason}, {"reason_detail", ""}, {"from_expiration", false}, {"supply_config_id", supply.id},
                                      {"supply_config_description", supply.description}, {"supply_config_version", supply.version}});
}

void ShowFunnel::Request(const std::string& unit)
{
    const SupplyConfig supply = SupplyConfig::Of(type, &placement);
    status = Status::Requested;
    adUnit = unit;
    Report("ad_display_requested", {{"from_refresh", false}, {"ad_unit_id", adUnit}, {"supply_config_id", supply.id},
                                       {"supply_config_description", supply.description}, {"supply_config_version", supply.version}});
}

void ShowFunnel::Ready(Ptr<LoadFunnel> load, Ptr<AdCompetition> competition)
{
    status = Status::Ready;
    m_load = std::move(load);
    m_competition = std::move(competition);
    if (m_load) {
        mediator = m_load->mediator;
        impression = m_load->impression;
    }
    Report("ad_will_display",
        {{"ad_mediator", Lower(mediator)}, {"ad_network", NetworkName(impression.Network)}, {"load_funnel_id", LoadId(m_load)},
            {"load_placement", LoadPlace(m_load)}, {"load_placement_extras", nullptr}, {"from_refresh", false}, {"ad_unit_id", adUnit},
            {"creative_id", impression.CreativeId}, {"network_placement_id", impression.NetworkLineItemId}});
}

void ShowFunnel::Showing(const ImpressionData& reported, const std::string& tapjoyTag)
{
    impression = ImpressionData::Merge(impression, reported);
    if (!IsOver()) status = Status::Showing;
    const Ptr<LoadFunnel> loser = m_competition ? m_competition->Loser() : nullptr;
    const Ptr<LoadFunnel> bidder = m_competition ? m_competition->rtb : nullptr;
    Report("ad_displayed",
        {{"ad_mediator", Lower(mediator)}, {"ad_network", NetworkName(impression.Network)}, {"load_funnel_id", LoadId(m_load)},
            {"load_placement", LoadPlace(m_load)}, {"load_placement_extras", nullptr}, {"from_refresh", false}, {"ad_unit_id", adUnit},
            {"creative_id", impression.CreativeId}, {"tapjoy_tag", tapjoyTag}, {"impression_revenue", impression.Revenue},
            {"impression_precision", impression.Precision}, {"ad_network_type", Lower(impression.NetworkType)},
            {"competition_id", m_competition ? m_competition->id : ""},
            {"impression_revenue_competitor", loser ? loser->impression.Revenue : 0.},
            {"impression_precision_competitor", loser ? loser->impression.Precision : ""},
            {"ad_mediator_competitor", Lower(loser ? loser->mediator : AdMediator::NONE)},
            {"floor_price_nimbus", float(bidder ? bidder->floorPrice.value_or(0) : 0)},
            {"network_placement_id", impression.NetworkLineItemId}});
    if (type != AdType::BANNER || !fpsReporter) return;
    m_frames = New<BinaryRecorder<IntervalFpsRecorder, WelfordRecorder>>(New<IntervalFpsRecorder>(), New<WelfordRecorder>());
    fpsReporter->RegisterRecorder(m_frames);
}

void ShowFunnel::Clicked()
{
    Report("ad_clicked", {{"load_funnel_id", LoadId(m_load)}, {"load_placement", LoadPlace(m_load)}, {"load_placement_extras", nullptr},
                             {"ad_network", NetworkName(impression.Network)}, {"ad_unit_id", adUnit}, {"from_refresh", false},
                             {"ad_mediator", Lower(mediator)}});
}

void ShowFunnel::Rewarded(const std::string& item, int amount)
{
    if (IsBusy()) status = Status::Rewarded; // it may come after the end, which nothing follows any more
    Report("ad_rewarded",
        {{"ad_mediator", Lower(mediator)}, {"ad_network", NetworkName(impression.Network)}, {"load_funnel_id", LoadId(m_load)},
            {"load_placement", LoadPlace(m_load)}, {"load_placement_extras", nullptr}, {"from_refresh", false}, {"ad_unit_id", adUnit},
            {"creative_id", impression.CreativeId}, {"reward_item", item}, {"reward_quantity", amount}});
}

void ShowFunnel::Dismissed(AdDismissedReason reason)
{
    status = Status::Dismissed;
    ValueMap fields{{"ad_mediator", Lower(mediator)}, {"ad_network", NetworkName(impression.Network)}, {"load_funnel_id", LoadId(m_load)},
        {"load_placement", LoadPlace(m_load)}, {"load_placement_extras", nullptr}, {"from_refresh", false}, {"ad_unit_id", adUnit},
        {"creative_id", impression.CreativeId}, {"reason", NameOf(reason)}};
    if (const auto frames = std::exchange(m_frames, nullptr)) {
        if (fpsReporter) fpsReporter->UnregisterRecorder(frames);
        const IntervalFpsRecorder& interval = *frames->Left;
        const WelfordRecorder& welford = *frames->Right;
        for (const auto& [key, value] : {std::pair("fps_avg", interval.FpsAvg()), {"fps_min", interval.FpsMin()},
                 {"fps_max", interval.FpsMax()}, {"fps_welford_mean", welford.Mean()}, {"fps_welford_variance", welford.Variance()}})
            fields.Set(key, value);
    }
    Report("ad_dismissed", std::move(fields));
}

void ShowFunnel::Failed(const FailureInfo& failure)
{
    status = Status::Failed;
    Report("ad_display_failed",
        {{"ad_mediator", Lower(mediator)}, {"reason", NameOf(failure.reason)}, {"reason_detail", failure.detail}, {"from_refresh", false},
            {"ad_unit_id", adUnit}, {"competition_id", m_competition ? m_competition->id : ""}});
}
