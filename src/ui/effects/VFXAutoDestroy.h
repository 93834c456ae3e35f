#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// Ends so many seconds after it was switched on.
class VFXAutoDestroy : public Component {
    COMPONENT(VFXAutoDestroy, Component)
public:
    void OnEnabled() override { StartRoutine(EndLater()); }

    float destroyAfter = 1;
    bool OnlyDeactivate = false;
    bool isPooling = false; // goes back to its pool

private:
    Routine EndLater();
};
