#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/input/PointerEvent.h"

// Tells a click from a swipe to the side: one call at most between press and release.
class SimpleGestureDetection : public Component,
                               public PointerDownHandler,
                               public PointerUpHandler,
                               public PotentialDragHandler,
                               public DragHandler {
    COMPONENT(SimpleGestureDetection, Component)
public:
    ENUM_IN_CLASS(DetectionType, Horizontal = 0, Verticle)

    Callback<float> OnSwipe; // 1 to the right, -1 to the left
    Callback<> OnClick;
    float SwipeThreshold = 2; // pixels
    DetectionType type = DetectionType::Horizontal;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPotentialDrag(PointerEvent& event) override { event.usesDragThreshold = false; } // it has its own
    void OnDrag(PointerEvent& event) override;
    void OnFirstFrame() override { SwipeThreshold = 2; }

private:
    void MoveTo(Vector2 position);

    Vector2 startPosition, endPosition, deltaPosition;
    bool isFinishDetection = false;
};
