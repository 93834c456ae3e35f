#pragma once
#include "engine/core/Event.h"
#include "engine/input/PointerEvent.h"

// Tells when the player takes hold of the list on its object.
class AuxBeginDrag : public Component, public BeginDragHandler {
    COMPONENT(AuxBeginDrag, Component)
public:
    Event<PointerEvent&> onBeginDrag;
    void OnBeginDrag(PointerEvent& event) override { onBeginDrag(event); }
};
