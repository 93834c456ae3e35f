#include "ui/iPhoneXCameraViewPort.h"

#include "engine/render/Camera.h"
#include "engine/system/Device.h"
#include "ui/SetCanvasBounds.h"

DESCRIBE(iPhoneXCameraViewPort) { FIELDS(updateForIOS, updateForAndroid) }

bool iPhoneXCameraViewPort::IsQuickDetectiPhoneX() { return float(Device::ScreenWidth()) / float(Device::ScreenHeight()) < 0.51f; }

void iPhoneXCameraViewPort::OnCreated()
{
    if (Ref<Camera> camera = GetComponent<Camera>()) camera->SetViewport({0, 0, 1, 1});
    if (!SetCanvasBounds::isIPhoneX() || !updateForAndroid) return;
    lastScreenHeight = float(Device::ScreenHeight());
    ChangeViewPort();
}

void iPhoneXCameraViewPort::ChangeViewPort()
{
    if (Ref<Camera> camera = GetComponent<Camera>()) camera->SetViewport(SetCanvasBounds::isIPhoneX() ? GetSafeArea() : Rect{0, 0, 1, 1});
}
