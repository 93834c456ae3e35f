#pragma once
#include "superstars/Forward.h"
#include "superstars/SuperstarReports.h"

// How a superstar stood when the player decided to make it better, for the reports that follow once the server has agreed.
class UpgradeReport {
public:
    using Kind = LKAnalyticsManager::SuperStarProgressionType;

    UpgradeReport() = default; // nothing is known: it counts as unchanged
    explicit UpgradeReport(const WrestlerItem& before);

    const List<int>& StatsBefore() const { return stats; }
    void SendLevelUp(const Ptr<WrestlerItem>& now, Kind kind, int64_t softCurrency) const;
    void SendProgression(const WrestlerItem& now, Kind kind) const;

private:
    List<int> stats, abilityLevels;
    int talent = 0, level = 0;
};
