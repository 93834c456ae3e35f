#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// A button that stands elsewhere against a boss, where friends wait in its usual place.
class BossBattlePlace : public Component {
    COMPONENT(BossBattlePlace, Component)
public:
    void OnEnabled() override;

    Vector2 position; // of its lower left corner, from that of its parent
};
