#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/BoundCall.h"

// Calls when a finger presses it, and again when that finger lets go or the button goes away.
class HoldButton : public Component, public PointerDownHandler, public PointerUpHandler {
    COMPONENT(HoldButton, Component)
public:
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDisabled() override { LetGo(); }

    List<BoundCall> onDown, onUp;

private:
    void LetGo();

    bool m_isHeld = false;
};
