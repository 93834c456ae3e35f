#pragma once
#include "engine/ui/ScrollView.h"

// A scroll view that tells when the player lets go.
class ScrollRectLeagueHub_r42 : public ScrollView {
    COMPONENT(ScrollRectLeagueHub_r42, ScrollView)
public:
    Event<PointerEvent&, Vector2> onEndDrag; // with the speed that it has

    void OnEndDrag(PointerEvent& event) override
    {
        ScrollView::OnEndDrag(event);
        onEndDrag(event, GetVelocity());
    }
};
