#pragma once
#include "engine/ui/ScrollView.h"

// A scroll view that tells when the player takes it and lets it go.
class R29ScrollRect : public ScrollView {
    COMPONENT(R29ScrollRect, ScrollView)
public:
    Event<PointerEvent&> onBeginDrag, onEndDrag;

    void OnBeginDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
};
