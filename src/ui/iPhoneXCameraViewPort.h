#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Leaves a margin above and below the picture of its camera on tall screens.
class iPhoneXCameraViewPort : public Component {
    COMPONENT(iPhoneXCameraViewPort, Component)
public:
    bool updateForIOS = true;
    bool updateForAndroid = true;

    static bool IsQuickDetectiPhoneX();
    Rect GetSafeArea() const { return {0, 0.04f, 1, 0.91f}; }
    void ChangeViewPort();
    void OnCreated() override;

private:
    float lastScreenHeight = 0;
};
