#include "ui/SimpleGestureDetection.h"

#include "core/OptionalFields.h"

DESCRIBE(SimpleGestureDetection) { OPTIONAL_FIELDS(SwipeThreshold, type) }

void SimpleGestureDetection::MoveTo(Vector2 position)
{
    endPosition = position;
    deltaPosition = endPosition - startPosition;
}

void SimpleGestureDetection::OnPointerDown(PointerEvent& event)
{
    startPosition = event.position;
    isFinishDetection = false;
}

void SimpleGestureDetection::OnDrag(PointerEvent& event)
{
    MoveTo(event.position);
    if (isFinishDetection || !OnSwipe || std::abs(deltaPosition.x) < SwipeThreshold) return;
    if (type == DetectionType::Verticle && std::abs(deltaPosition.y) < SwipeThreshold) return;
    isFinishDetection = true;
    OnSwipe(deltaPosition.x > 0 ? 1 : -1);
}

void SimpleGestureDetection::OnPointerUp(PointerEvent& event)
{
    MoveTo(event.position);
    if (std::exchange(isFinishDetection, true)) return;
    if (OnClick && std::abs(deltaPosition.x) < SwipeThreshold) OnClick();
}
