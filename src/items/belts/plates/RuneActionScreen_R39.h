#pragma once
#include "ui/stack/UIScreen.h"

// A choice of what to do with a rune. Nothing leads here since the inventory asks by itself: it shows the last way alone, and no
// button of it does anything. Pushed as "frontEnd_rune_actions".
class RuneActionScreen_R39 : public UIScreen {
    COMPONENT(RuneActionScreen_R39, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<SceneObject> sellRoot, swapRoot, removeRoot;
};
