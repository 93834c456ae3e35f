#pragma once
#include "engine/scene/Component.h"

enum class GemType : int;

// "+3" or "-3" over the meter of a move. It goes by itself.
class UITextFly_R33 : public Component {
    COMPONENT(UITextFly_R33, Component)
public:
    void Populate(int side, GemType gemType, int amount);
};
