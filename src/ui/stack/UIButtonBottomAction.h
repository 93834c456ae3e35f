#pragma once
#include "ui/UIButtonScale.h"

class Image;
class Sprite;

// A scaling button that also shows another icon and a background while it is held.
class UIButtonBottomAction : public UIButtonScale {
    COMPONENT(UIButtonBottomAction, UIButtonScale)
public:
    Ptr<Sprite> normalIcon, pressDownIcon;
    Ref<Image> image;
    Ref<SceneObject> downStateBg;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
};
