#include "ui/iPhoneXHelper.h"

#include "engine/ui/RectTransform.h"
#include "ui/SetCanvasBounds.h"

DESCRIBE(iPhoneXHelper) {}

static float GetMissingHeight() { return SetCanvasBounds::expectHeight - SetCanvasBounds::defaultHeight; }

void iPhoneXHelper::ChangeOffsetMax()
{
    Ref<RectTransform> rect = GetComponent<RectTransform>();
    if (!rect) return;
    if (v2Backup == Vector2()) v2Backup = rect->GetOffsetMax();
    rect->SetOffsetMax({v2Backup.x, v2Backup.y + GetMissingHeight() * 0.5f * SetCanvasBounds::scaleCamera});
}

void iPhoneXHelper::ChangeRectTransformSize()
{
    Ref<RectTransform> rect = GetComponent<RectTransform>();
    if (!rect) return;
    if (hBackup == kKeep) hBackup = rect->GetSize().y;
    rect->SetHeight(hBackup + GetMissingHeight() * SetCanvasBounds::scaleCamera);
}
