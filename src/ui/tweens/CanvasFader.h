#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class CanvasGroup;

// Fades its object out, and back in; then it removes itself with whatever it has added.
class CanvasFader : public Component {
    COMPONENT(CanvasFader, Component)
public:
    void FadeStart(float seconds);
    void FadeBackIn(float seconds);

    Ref<CanvasGroup> TargetCanvasGroup;

private:
    Routine Fade(float seconds, float from, float to);
    Routine FadeInAndLeave(float seconds);

    bool mHadAlready = false; // the group was there before
    float mStartAlpha = 1;
    bool mInitDone = false;
};
