#pragma once
#include "sdk/ads/AdsConfig.h"

// Whether an ad may be loaded or shown now, and how often its kind was shown already; kept in a file for each player.
class Eligibility {
public:
    // Why not; none when it may. Without a placement only the switches count.
    std::optional<AdSkipReason> Refuses(AdType type, const Placement* placement) const;
    void CountImpression(AdType type, const Placement& placement);
    void Store() const;
    void Restore(); // the present player's

private:
    std::string m_user;                  // whose these are
    Map<std::string, Frequency> m_shown; // "REWARDED.none"
};
