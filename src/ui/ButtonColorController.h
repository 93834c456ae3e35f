#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Button;
class Image;
class Text;

// Fades pictures and texts to another colour when a button is enabled or disabled.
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
    Routine Fade(Color from, Color to);

    bool mButtonStatus = false;
    RoutineHandle m_fade;
};
