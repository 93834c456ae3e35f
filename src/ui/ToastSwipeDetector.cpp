#include "ui/ToastSwipeDetector.h"

#include "engine/input/Input.h"
#include "ui/ToastController.h"

DESCRIBE(ToastSwipeDetector) {}

void ToastSwipeDetector::OnFrame()
{
    const Touch* touch = Input::FindTouch(0);
    if (!touch) return;
    if (touch->phase == TouchPhase::Began) firstPressPos = touch->position;
    if (touch->phase != TouchPhase::Ended) return;
    const Vector2 way = touch->position - firstPressPos;
    const float length = way.Length();
    if (length == 0 || way.y / length <= 0.5f || std::abs(way.x / length) >= 0.5f) return;
    if (const Ref<ToastController> toasts = ToastController::Instance()) toasts->OnSwipe();
}
