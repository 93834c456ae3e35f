#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

// On the pages of the faction's home: whoever looks around there learns about the outings.
class FactionHomeDragHandler : public Component, public DragHandler {
    COMPONENT(FactionHomeDragHandler, Component)
public:
    void OnDrag(PointerEvent& event) override;
};
