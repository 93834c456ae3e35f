#include "analytics/StartupCompleteTracker.h"

#include "engine/core/NotBuilt.h"

void StartupCompleteTracker::TrackStartupComplete()
{
    NOT_BUILT(); // the report
    HasTrackedStartupComplete = true;
}
