#pragma once
#include "sdk/ads/Funnels.h"
#include "sdk/ads/Mediators.h"

// The price that a bidder must reach to be shown in place of the waterfall's ad: what that one is worth by its own report or by
// the maker's forecasts, and a little more.
class RtbManager : public Shared {
public:
    RtbManager(Ptr<NimbusAdapter> bidder, const AdsKeysConfig& keys) : m_bidder(std::move(bidder)), m_keys(keys) {}

    bool IsWanted(); // the draw of this run; each ad unit has its own
    bool IsEnabled(const std::string& adUnit);
    std::optional<double> FloorPrice(const LoadFunnel* main) const; // none: no bidding
    static bool ReachesFloor(const LoadFunnel& rtb) { return rtb.floorPrice && rtb.impression.Revenue * 1000 >= *rtb.floorPrice; }
    Task<> FetchForecasts(std::string country);

private:
    struct LineItem {
        double cpm = 0, padding = 0; // for a thousand impressions; percent
        bool shouldIgnore = false, isBackfill = false;
    };
    bool Draw(const std::string& adUnit);
    const LineItem* Forecast(const LoadFunnel& main) const;
    std::optional<double> BasePrice(const LoadFunnel* main) const;
    void Read(const std::string& forecasts);

    Ptr<NimbusAdapter> m_bidder;
    const AdsKeysConfig& m_keys;
    Map<std::string, bool> m_draws;
    Map<std::string, Map<std::string, LineItem>> m_forecasts; // by ad unit, then by "line item###network"
};
