#pragma once
#include "engine/scene/Component.h"

class LayoutElement;
class ScrollView;

// The first child of the content: it pushes what is shorter than the view into its middle.
class ScrollRectCenterSpacer : public Component {
    COMPONENT(ScrollRectCenterSpacer, Component)
public:
    Ref<ScrollView> scrollRect;
    Ref<LayoutElement> layoutElement;

    void OnFirstFrame() override;
    void OnFrame() override;
};
