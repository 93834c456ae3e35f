#pragma once
#include "engine/core/Enum.h"

#include <string>

ENUM(RedRingTrackerType, Time = 0, Frequency)

// Tells the makers when players wait too long, or too often, behind the wait ring. A screen that wants to know registers; of several
// screens the latest counts, and the one before it again once that has left.
class RedRingTrackerManager {
public:
    static void TimeRegister(const std::string& screen, const std::string& location, float seconds);
    static void FrequencyRegister(const std::string& screen, const std::string& location, float seconds, int shows);
    static void UnRegister(const std::string& screen, RedRingTrackerType type);

    static void OnShowRedRing(); // also when it is wanted once more
    static void OnHideRedRing();
    static void Update(); // each frame while it is shown
};
