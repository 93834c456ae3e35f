#pragma once
#include "engine/scene/Component.h"

class Text;
class UITweenController;
enum class GemType : int;

// A number that flies off the meter of a move when that changes, and goes.
class UITextFly_R33 : public Component {
    COMPONENT(UITextFly_R33, Component)
public:
    void Populate(int playerType, GemType gemType, int amount);

    Ref<Text> txtAmount;
    Ref<UITweenController> tweenPlayer, tweenOpponent;
};
