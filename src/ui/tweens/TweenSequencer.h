#pragma once
#include "engine/scene/Component.h"

class UITweenController;

// Names tweens in the order in which a template means them to be played. It plays none itself.
class TweenSequencer : public Component {
    COMPONENT(TweenSequencer, Component)
public:
    List<Ref<UITweenController>> TweenSequence;
};
