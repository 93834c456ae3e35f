#pragma once
#include "engine/input/PointerEvent.h"

// Stands on the scroll view of the home's strip of events, which keeps still while the player holds it.
class HomeCarouselDrag : public Component, public BeginDragHandler, public EndDragHandler {
    COMPONENT(HomeCarouselDrag, Component)
public:
    void OnBeginDrag(PointerEvent&) override;
    void OnEndDrag(PointerEvent&) override;
};
