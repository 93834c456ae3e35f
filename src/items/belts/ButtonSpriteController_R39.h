#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Button;
class Image;
class Sprite;
class Text;

// A button that looks as if it led nowhere. It may be tapped all the same, and then says why.
class ButtonSpriteController_R39 : public Component {
    COMPONENT(ButtonSpriteController_R39, Component)
public:
    void UpdateButtonSprite(bool enabled, bool interactable = true);

    Ptr<Sprite> enableSprite, disableSprite;
    Ref<Image> buttonImage;
    Ref<Text> buttonLable;
    Color enableColor{1, 1, 1, 1}, disableColor{1, 1, 1, 0.5f}; // of the label
};
