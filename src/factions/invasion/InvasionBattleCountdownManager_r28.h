#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Text;

// Counts down to the end of the player's attack: so long the server keeps the place for him.
class InvasionBattleCountdownManager_r28 : public Component {
    COMPONENT(InvasionBattleCountdownManager_r28, Component)
public:
    void Populate();
    void Stop() { m_counting.Stop(); }
    static int64_t ExpectedDuration(); // s; negative once it has passed

    void OnEnabled() override; // in an attack it begins by itself

private:
    Routine IE_StartCountDown();

    Ref<Text> timeText;
    RoutineHandle m_counting;
};
