#pragma once
#include "engine/scene/Component.h"

class Image;
class RBEEventData;

// The icon of a contest, on the tile of something that counts for it.
class RBEEventItem : public Component {
    COMPONENT(RBEEventItem, Component)
public:
    void SetUp(const Ptr<RBEEventData>& data);

    Ref<Image> icon;
    Ptr<RBEEventData> Data;
};
