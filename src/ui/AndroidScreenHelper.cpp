#include "ui/AndroidScreenHelper.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "ui/SetCanvasBounds.h"

DESCRIBE(AndroidScreenHelper) { FIELDS(x, y, z, x2, y2, width, height, actionType) }

void AndroidScreenHelper::Init()
{
    if (!SetCanvasBounds::isIPhoneX()) return;
    switch (actionType) {
    case ActionType::None: break;
    case ActionType::ChangeCanvasScaler: ChangeCanvasScaler(); break;
    case ActionType::ChangeAnchorsMax: ChangeAnchorsMax(); break;
    case ActionType::ChangeAnchoredPosition: ChangeAnchoredPosition(); break;
    case ActionType::ChangeOffsetMax: ChangeOffsetMax(); break;
    case ActionType::ChangeCameraViewPortRect: ChangeCameraViewPortRect(); break;
    case ActionType::ChangeRectTransformOffsetMax: ChangeRectTransformOffsetMax(); break;
    case ActionType::ChangeTransformLocalScale: ChangeTransformLocalScale(); break;
    case ActionType::ChangeRectTransformSizeDelta: ChangeRectTransformSizeDelta(); break;
    case ActionType::ChangeTransformLocalPosition: ChangeTransformLocalPosition(); break;
    case ActionType::ChangeCameraOrthographicSize: ChangeCameraOrthographicSize(); break;
    case ActionType::ChangeRectTransformSize: ChangeRectTransformSize(); break;
    }
}

static float Choose(float wanted, float present) { return wanted == AndroidScreenHelper::kKeep ? present : wanted; }

Vector2 AndroidScreenHelper::Wanted(Vector2 present) const { return {Choose(x, present.x), Choose(y, present.y)}; }
Vector3 AndroidScreenHelper::Wanted(Vector3 present) const { return {Choose(x, present.x), Choose(y, present.y), Choose(z, present.z)}; }

void AndroidScreenHelper::ChangeCanvasScaler()
{
    if (Ref<CanvasScaler> scaler = GetComponent<CanvasScaler>()) scaler->match = Choose(x, scaler->match);
}

void AndroidScreenHelper::ChangeAnchorsMax()
{
    if (Ref<RectTransform> rect = GetComponent<RectTransform>()) rect->SetAnchorMax(Wanted(rect->GetAnchorMax()));
}

void AndroidScreenHelper::ChangeAnchoredPosition()
{
    if (Ref<RectTransform> rect = GetComponent<RectTransform>()) rect->SetAnchoredPosition(Wanted(rect->GetAnchoredPosition()));
}

void AndroidScreenHelper::ChangeOffsetMax()
{
    if (Ref<RectTransform> rect = GetComponent<RectTransform>()) rect->SetOffsetMax(Wanted(rect->GetOffsetMax()));
}

void AndroidScreenHelper::ChangeRectTransformSizeDelta()
{
    if (Ref<RectTransform> rect = GetComponent<RectTransform>()) rect->SetSizeDelta(Wanted(rect->GetSizeDelta()));
}

void AndroidScreenHelper::ChangeRectTransformSize()
{
    if (Ref<RectTransform> rect = GetComponent<RectTransform>()) {
        rect->SetSize({Choose(width, rect->GetSize().x), Choose(height, rect->GetSize().y)});
    }
}

void AndroidScreenHelper::ChangeTransformLocalScale() { GetTransform().SetLocalScale(Wanted(GetTransform().GetLocalScale())); }
void AndroidScreenHelper::ChangeTransformLocalPosition() { GetTransform().SetLocalPosition(Wanted(GetTransform().GetLocalPosition())); }

void AndroidScreenHelper::ChangeCameraViewPortRect()
{
    Ref<Camera> camera = GetComponent<Camera>();
    if (!camera) return;
    Rect viewport = camera->GetViewport();
    camera->SetViewport({Choose(x, viewport.x), Choose(y, viewport.y), viewport.width, viewport.height});
    if (x2 != kKeep) camera->SetFieldOfView(x2);
}

void AndroidScreenHelper::ChangeCameraOrthographicSize()
{
    if (Ref<Camera> camera = GetComponent<Camera>()) camera->SetOrthographicSize(Choose(x, camera->GetOrthographicSize()));
}
