#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class RectTransform;

// The window onto the boosts in a moment poster's tooltip: as high as they are, until they have to be scrolled.
class UI_MomentPoster_Tooltip_ScrollView : public Component {
    COMPONENT(UI_MomentPoster_Tooltip_ScrollView, Component)
public:
    void OnEnabled() override { StartRoutine(FitHeight()); }

    // Parts of the template
    Ref<RectTransform> scrollViewRectransform, bodyTransform;

private:
    Routine FitHeight();
};
