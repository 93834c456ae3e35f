#include "events/hubs/EventGrandTourRankFooter_R505.h"
#include "campaign/Chapter_R46.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(EventGrandTourRankFooter_R505) {}

void EventGrandTourRankFooter_R505::Populate(const Ptr<Chapter_R46>&) { NOT_BUILT(); }
