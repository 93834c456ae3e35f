#include "events/contests/ContestReports.h"

#include "engine/core/NotBuilt.h"

void LKAnalyticsManager::TrackRBEActiveEvents(const std::string& current, const std::string& last) { NOT_BUILT(); }
