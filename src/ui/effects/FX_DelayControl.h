#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// Restarts `fx1` again and again, and with it shows `fx2` and `fx3` in turn.
class FX_DelayControl : public Component {
    COMPONENT(FX_DelayControl, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;
    int loopTimes = 3; // the loop stops when this is set below 1
    Ref<SceneObject> fx1, fx2, fx3;
    float delayTime1 = 0, delayTime2 = 0;

private:
    Routine Alternate();
    RoutineHandle m_loop;
};
