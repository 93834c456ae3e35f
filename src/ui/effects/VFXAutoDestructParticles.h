#pragma once
#include "ui/effects/FadedParticles.h"

// Ends its effect once the particles are over, each time it is switched on.
class VFXAutoDestructParticles : public FadedParticles {
    COMPONENT(VFXAutoDestructParticles, FadedParticles)
public:
    void OnEnabled() override { StartRoutine(EndWhenFaded()); }

    bool OnlyDeactivate = false;

private:
    Routine EndWhenFaded();
};
