#pragma once
#include "engine/core/Completion.h"
#include "engine/core/NotBuilt.h"
#include "engine/scene/Component.h"

// Cheers for what has broken in a round of matches.
class BattleMessageController_R33 : public Component {
    COMPONENT(BattleMessageController_R33, Component)
public:
    void PlayTextFX(int, int, bool, int, Completion<>) { NOT_BUILT(); }
    void EndTextFX() { NOT_BUILT(); }
    void ForceEnd() { NOT_BUILT(); }
};
