#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;

// The mark on things that want a VIP level: open or closed to this player.
class SubVipIconController_r25 : public Component {
    COMPONENT(SubVipIconController_r25, Component)
public:
    void Populate(int level);

    List<Ref<Text>> vipLabels;
    Ref<Image> vipIconNumber;
    Ref<SceneObject> VipActive, VipDeactive;
};
