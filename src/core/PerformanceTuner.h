#pragma once
#include "engine/core/Enum.h"

// Switches between the usual frame rate and settings that give loading as much time as it can use.
class PerformanceTuner {
public:
    ENUM_IN_CLASS(PerformanceMode, Loading = 0, Gameplay)

    static PerformanceMode GetMode() { return _mode; }
    static void SetMode(PerformanceMode mode);

private:
    static PerformanceMode _mode;
};
