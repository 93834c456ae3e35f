#pragma once
#include "engine/core/NotBuilt.h"
#include "ui/stack/UIScreen.h"

// One superstar, with its tabs.
class RosterSuperstarHubController : public UIScreen {
    COMPONENT(RosterSuperstarHubController, UIScreen)
public:
    static bool IsOpen()
    {
        NOT_BUILT();
        return false;
    }
    void Setup() override {}

    Ref<SceneObject> TabRoot; // holds the open tab
    bool isSSTitlesActive = false;
};
