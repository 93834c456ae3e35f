#pragma once
#include "ui/stack/UIScreen.h"

class PopupFrameController;

// A screen that gets a popup frame when it is set up. It shows the buttons that it uses.
class PopupContentScreen : public UIScreen {
    COMPONENT(PopupContentScreen, UIScreen)
public:
    void Setup() override;

    Ref<SceneObject> frameRoot, contentRoot;
    Ref<PopupFrameController> popupFrame;
};
