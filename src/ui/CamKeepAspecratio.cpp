#include "ui/CamKeepAspecratio.h"

#include "engine/render/Camera.h"
#include "engine/system/Device.h"

DESCRIBE(CamKeepAspecratio) {}

void CamKeepAspecratio::OnFirstFrame()
{
    Ref<Camera> camera = GetComponent<Camera>();
    if (!camera) return;
    constexpr float kPictureRatio = 9.0f / 16;
    const float relativeWidth = float(Device::ScreenWidth()) / float(Device::ScreenHeight()) / kPictureRatio;
    // A narrower screen gets bars above and below, a wider one at the sides.
    const Vector2 size = relativeWidth < 1 ? Vector2{1, relativeWidth} : Vector2{1 / relativeWidth, 1};
    camera->SetViewport({(1 - size.x) / 2, (1 - size.y) / 2, size.x, size.y});
}
