#pragma once
#include "engine/scene/Component.h"

class Image;

// A progress bar that is only a filled picture.
class MyProgressBar : public Component {
    COMPONENT(MyProgressBar, Component)
public:
    void SetValue(float value); // 0 to 1

private:
    Ref<Image> foregroundImage;
};
