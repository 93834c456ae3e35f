#pragma once
#include "engine/scene/Component.h"
#include "ui/stack/UIScreen.h"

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

// A screen that asks for a VIP level. Its template tells all.
class SubVipRequirementController_r25 : public UIScreen {
    COMPONENT(SubVipRequirementController_r25, UIScreen)
public:
    void Setup() override {}
};
