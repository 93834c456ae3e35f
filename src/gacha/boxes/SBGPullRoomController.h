#pragma once
#include "ui/stack/UIScreen.h"

// The room in which a social box is opened.
class SBGPullRoomController : public UIScreen {
    COMPONENT(SBGPullRoomController, UIScreen)
public:
    void Setup() override;
    void EnableCameraAndCanvas(bool isEnable);

    bool IsPullEnd = false; // all rewards are out
};
