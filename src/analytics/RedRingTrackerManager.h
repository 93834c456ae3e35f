#pragma once

// Reports how long the wait ring was shown.
class RedRingTrackerManager {
public:
    static void OnShowRedRing();
    static void OnHideRedRing();
    static void Update();
};
