#include "ui/SetCanvasBounds.h"

#include "engine/system/Device.h"
#include "engine/ui/Canvas.h"

DESCRIBE(SetCanvasBounds) { FIELDS(isAutoSetup, isBackground) }

float SetCanvasBounds::scaleCanvas = 0, SetCanvasBounds::scaleBackground = 0;
float SetCanvasBounds::minWidth = 0, SetCanvasBounds::expectHeight = 0;
bool SetCanvasBounds::isCheckDevice = false, SetCanvasBounds::_isIphoneX = false;

bool SetCanvasBounds::isIPhoneX() { return isCheckDevice ? _isIphoneX : IsIphoneX(); }

bool SetCanvasBounds::IsIphoneX()
{
    isCheckDevice = true;
    _isIphoneX = float(Device::ScreenWidth()) / float(Device::ScreenHeight()) < 0.52f;
    if (_isIphoneX) CalculateNewScale();
    return _isIphoneX;
}

void SetCanvasBounds::CalculateNewScale()
{
    float width = float(Device::ScreenWidth()), height = float(Device::ScreenHeight());
    minWidth = defaultHeight * width / height;
    expectHeight = defaultScreenWidth * height / width * scaleCamera;
    scaleCanvas = (1 - (defaultScreenWidth - minWidth) / (defaultWidth - minWidth)) * scaleCamera;
    scaleBackground = 0.82f;
}

void SetCanvasBounds::OnCreated()
{
    if (isIPhoneX() && isAutoSetup) Setup();
}

void SetCanvasBounds::Setup()
{
    if (Ref<CanvasScaler> scaler = GetComponent<CanvasScaler>()) scaler->match = isBackground ? scaleBackground : scaleCanvas;
}

Rect SetCanvasBounds::GetSafeArea() const { return {0, 0, float(Device::ScreenWidth()), float(Device::ScreenHeight())}; }
