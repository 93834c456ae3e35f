#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;

// What flares up when the player uses a boss breaker.
class BossBreakerActiveVFXController : public Component {
    COMPONENT(BossBreakerActiveVFXController, Component)
public:
    Ref<Text> bbNameText;
    Ref<Image> bbIcon;
};

// A teammate's breaker strikes the boss.
class BossBreakerActiveDamageVFXController : public Component {
    COMPONENT(BossBreakerActiveDamageVFXController, Component)
public:
    Ref<Image> icon;
};
