#pragma once
#include "engine/ui/ScrollView.h"

// A scroll view within another one, which gets the drags along its own axis.
class ScrollRectBubbleUp : public ScrollView {
    COMPONENT(ScrollRectBubbleUp, ScrollView)
public:
    Ref<ScrollView> BubbleToScrollRect;
    float threshold = 1; // how slanted a drag may be that stays here; -1: all go on to the outer view

    void OnFirstFrame() override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    bool IsHandedOn(Vector2 delta) const;
};

// Names the outer view for objects whose scroll view is made by others.
class ScrollRectBubbleUpField : public Component {
    COMPONENT(ScrollRectBubbleUpField, Component)
public:
    Ref<ScrollView> BubbleToScrollRect;
    float threshold = 1;
};
