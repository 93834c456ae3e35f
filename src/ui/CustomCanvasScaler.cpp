#include "ui/CustomCanvasScaler.h"

#include "engine/system/Device.h"

DESCRIBE(CustomCanvasScaler) {}

void CustomCanvasScaler::OnEnabled()
{
    m_RootCanvas = GetComponent<Canvas>();
    CanvasScaler::OnEnabled();
}

void CustomCanvasScaler::HandleScaleWithScreenSize()
{
    float across = float(Device::ScreenWidth()) / referenceResolution.x, up = float(Device::ScreenHeight()) / referenceResolution.y;
    float scale = 0;
    switch (matchMode) {
    case MatchMode::MatchWidthOrHeight: scale = std::pow(kLogBase, Lerp(std::log2(across), std::log2(up), match)); break;
    case MatchMode::Expand: scale = std::min(across, up); break;
    case MatchMode::Shrink: scale = std::max(across, up); break;
    }
    SetScaleFactor(scale);
    SetReferencePixelsPerUnit(referencePixelsPerUnit);
}
