#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Button;
class Image;
class Text;

// Fades pictures and texts when a button can be pressed or no longer.
class ButtonColorController : public Component {
    COMPONENT(ButtonColorController, Component)
public:
    Ref<Button> mButton;
    List<Ref<Image>> mImages;
    List<Ref<Text>> mTexts;
    Color NormalColor, DisabledColor{0.5f, 0.5f, 0.5f, 1};
    float ColorTintTime = 0.2f;

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Paint(Color color);
    Routine Fade();

    bool mButtonStatus = false;
    float mTimer = 0;
    Color mColor1{0, 0, 0, 1}, mColor2{0, 0, 0, 1};
};
