#include "ui/CanvasScalerFixed.h"

#include "engine/system/Device.h"
#include "engine/ui/Canvas.h"

DESCRIBE(CanvasScalerFixed) {}

void CanvasScalerFixed::OnCreated()
{
    Ref<CanvasScaler> scaler = GetComponent<CanvasScaler>();
    if (scaler && float(Device::ScreenWidth()) / float(Device::ScreenHeight()) < 0.47f) scaler->match = 0.6f;
}
