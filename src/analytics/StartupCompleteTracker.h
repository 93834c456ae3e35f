#pragma once

// Reports once per run that start-up is complete.
class StartupCompleteTracker {
public:
    static void TrackStartupComplete();

    static inline bool HasTrackedStartupComplete = false;
    static inline bool minimizeAppDuringLoading = false;
};
