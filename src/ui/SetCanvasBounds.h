#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Screens are laid out for 9:16. On taller ones this changes how far the canvas scales with the height rather than the width.
class SetCanvasBounds : public Component {
    COMPONENT(SetCanvasBounds, Component)
public:
    // Values for CanvasScaler::match: 0 keeps the width of the reference, 1 its height.
    static float scaleCanvas, scaleBackground;
    static float minWidth;     // the reference height at the proportions of this screen
    static float expectHeight; // what the content needs here
    static constexpr float defaultWidth = 768, defaultHeight = 1024;
    static constexpr float defaultScreenWidth = 570; // of the content's column
    static constexpr float scaleCamera = 0.91f;

    // Whether the screen is a tall one. Tested on first use; the result stays.
    static bool isIPhoneX();
    static bool IsIphoneX(); // tests again
    static void CalculateNewScale();

    bool isAutoSetup = true;
    bool isBackground = false;

    void Setup();
    Rect GetSafeArea() const;
    void OnCreated() override;

private:
    static bool isCheckDevice, _isIphoneX;
};
