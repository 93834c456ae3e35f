#pragma once
#include "engine/scene/Component.h"

class Any;
class CanvasGroup;

// Hides the top canvas with the profile bar of the home.
class R42TopMenuController : public Component {
    COMPONENT(R42TopMenuController, Component)
public:
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    void OnHideProfilePanel(const Any& shown);

    Ref<CanvasGroup> TopUICanvas;
};
