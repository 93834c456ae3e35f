#pragma once
#include "core/Singleton.h"
#include "engine/core/Math.h"

// Notices a swipe that sends the toast away.
class ToastSwipeDetector : public Singleton<ToastSwipeDetector> {
    COMPONENT(ToastSwipeDetector, Singleton<ToastSwipeDetector>)
public:
    void OnFrame() override;

    bool ClosedManually = false; // the present toast is hidden already

private:
    Vector2 firstPressPos;
};
