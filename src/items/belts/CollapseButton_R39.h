#pragma once
#include "engine/scene/Component.h"

class Image;
class Sprite;

// The sign on the heading of a section that can be folded.
class CollapseButton_R39 : public Component {
    COMPONENT(CollapseButton_R39, Component)
public:
    void UpdateButtonUi(bool isHidden);

    Ptr<Sprite> plusSprite, minusSprite; // of a folded and of an open section
    Ref<Image> imgButton;
};
