#pragma once
#include "engine/core/Enum.h"

// Loading takes all the time it can get; the game shares it with the picture.
class PerformanceTuner {
public:
    ENUM_IN_CLASS(PerformanceMode, Loading = 0, Gameplay)

    static PerformanceMode GetMode() { return _mode; }
    static void SetMode(PerformanceMode mode);

private:
    static PerformanceMode _mode;
};
