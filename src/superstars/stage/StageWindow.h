#pragma once
#include "engine/core/Bounds.h"
#include "engine/scene/Component.h"

// The part of a screen through which the superstar on the stage is seen: the camera moves until he stands in this rectangle.
// Nothing on the canvas may cover it. The one that came last counts.
class StageWindow : public Component {
    COMPONENT(StageWindow, Component)
public:
    static Rect Current(); // pixels from the lower left; without any window the middle of the screen

    void OnEnabled() override;
    void OnDisabled() override;
};
