#pragma once
#include "engine/core/Callback.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

// Tells whoever has placed it that a drag begins over its area.
class EnvMovementDragDetector : public Component, public BeginDragHandler {
    COMPONENT(EnvMovementDragDetector, Component)
public:
    void OnBeginDrag(PointerEvent&) override { callback(); }

    Callback<> callback;
};
