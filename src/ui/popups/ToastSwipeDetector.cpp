#include "ui/popups/ToastSwipeDetector.h"

#include "engine/input/Input.h"
#include "ui/popups/ToastController.h"

DESCRIBE(ToastSwipeDetector) {}

void ToastSwipeDetector::OnFrame()
{
    const Touch* touch = Input::FindTouch(0);
    if (!touch) return;
    if (touch->phase == TouchPhase::Began) firstPressPos = touch->position;
    if (touch->phase != TouchPhase::Ended) return;
    const Vector2 way = touch->position - firstPressPos;
    const float length = way.Length();
    const bool isUpward = way.y > length / 2 && std::abs(way.x) < length / 2;
    if (!isUpward) return;
    if (const Ref<ToastController> toasts = ToastController::Instance()) toasts->OnSwipe();
}
