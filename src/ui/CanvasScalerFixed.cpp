#include "ui/CanvasScalerFixed.h"

#include "engine/system/Device.h"
#include "engine/ui/Canvas.h"

DESCRIBE(CanvasScalerFixed) {}

void CanvasScalerFixed::OnCreated()
{
    constexpr float kTallestRatio = 0.47f; // width to height
    Ref<CanvasScaler> scaler = GetComponent<CanvasScaler>();
    if (scaler && float(Device::ScreenWidth()) / float(Device::ScreenHeight()) < kTallestRatio) scaler->match = 0.6f;
}
