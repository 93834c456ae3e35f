#pragma once
#include "engine/scene/Component.h"

// Covers the edges that the game leaves free on tall screens.
class ClearUIForIphoneX : public Component {
    COMPONENT(ClearUIForIphoneX, Component)
public:
    static Ref<ClearUIForIphoneX> Instance(); // exists on tall screens only
    static bool HasInstance() { return bool(Instance()); }

    Ref<SceneObject> UI_Clear, UI_Camera;
    void Activate();
};
