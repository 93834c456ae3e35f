#pragma once
#include "ui/effects/FadedParticles.h"

// Destroys an effect after a time or once its particles are over. Whoever plays the effect adds it.
class VFXSelfDestroy : public FadedParticles {
    COMPONENT(VFXSelfDestroy, FadedParticles)
public:
    void StartDestroyAfter(float seconds) { StartRoutine(DestroyAfter(seconds)); }
    void StartAutoDestroy() { StartRoutine(DestroyWhenFaded()); }

private:
    Routine DestroyAfter(float seconds);
    Routine DestroyWhenFaded();
};
