#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

// On the pages of the faction's home: whoever looks around there learns about the outings, and sees a way back to them.
class FactionHomeDragHandler : public Component, public DragHandler, public EndDragHandler {
    COMPONENT(FactionHomeDragHandler, Component)
public:
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
};
