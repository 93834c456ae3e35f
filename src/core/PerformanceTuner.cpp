#include "core/PerformanceTuner.h"

#include "engine/system/Device.h"

PerformanceTuner::PerformanceMode PerformanceTuner::_mode = PerformanceMode::Gameplay;

void PerformanceTuner::SetMode(PerformanceMode mode)
{
    static const DeviceSettings gameplay = Device::Settings();
    if (mode == _mode) return;
    _mode = mode;

    DeviceSettings& settings = Device::Settings();
    const bool loading = mode == PerformanceMode::Loading;
    settings.loadingPriority = loading ? LoadingPriority::High : LoadingPriority::Normal;
    settings.uploadTimeSlice = loading ? 33 : gameplay.uploadTimeSlice;
    settings.uploadBufferSize = loading ? 32 : gameplay.uploadBufferSize;
    settings.verticalSync = loading ? 0 : gameplay.verticalSync;
    settings.targetFrameRate = loading ? 10000 : gameplay.targetFrameRate;
}
