#include "analytics/StartupCompleteTracker.h"

void StartupCompleteTracker::TrackStartupComplete() { HasTrackedStartupComplete = true; }
