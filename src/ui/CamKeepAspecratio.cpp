#include "ui/CamKeepAspecratio.h"

#include "engine/render/Camera.h"
#include "engine/system/Device.h"

DESCRIBE(CamKeepAspecratio) {}

void CamKeepAspecratio::OnFirstFrame()
{
    Ref<Camera> camera = GetComponent<Camera>();
    if (!camera) return;
    float a = float(Device::ScreenWidth()) / float(Device::ScreenHeight()) / 0.5625f;
    if (a < 1) camera->SetViewport({0, (1 - a) * 0.5f, 1, a});
    else camera->SetViewport({(1 - 1 / a) * 0.5f, 0, 1 / a, 1});
}
