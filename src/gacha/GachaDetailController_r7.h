#pragma once
#include "ui/stack/UIScreen.h"

// A gacha: what it holds, and its pulls.
class GachaDetailController_r7 : public UIScreen {
    COMPONENT(GachaDetailController_r7, UIScreen)
public:
    void Setup() override {}
    std::string EventName() const; // a text key; empty without an event

    Ref<SceneObject> superstarPreview;
};
