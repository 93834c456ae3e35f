#pragma once
#include "engine/scene/Component.h"

class LaurelTabContentController_r42;

// The hub's page of the month's track.
class LaurelTabController_r42 : public Component {
    COMPONENT(LaurelTabController_r42, Component)
public:
    void Populate(); // each time that the page opens
    void OnEnabled() override;

    Ref<SceneObject> laurelContentPrefab;
    Ref<LaurelTabContentController_r42> laurelContentController;

private:
    void DisableLaurelScroller();
    void EnableLaurelScroller();
};
