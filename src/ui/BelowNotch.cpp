#include "ui/BelowNotch.h"

#include "engine/system/Device.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(BelowNotch) {}

void BelowNotch::OnEnabled()
{
    const Ref<RectTransform> rect = GetComponent<RectTransform>();
    const float height = float(Device::ScreenHeight());
    if (!rect || height <= 0) return;
    const Rect safe = Device::SafeArea();
    rect->SetAnchorMax({rect->GetAnchorMax().x, (safe.y + safe.height) / height});
}
