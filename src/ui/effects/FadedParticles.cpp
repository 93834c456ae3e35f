#include "ui/effects/FadedParticles.h"

#include "engine/render/Particles.h"

DESCRIBE(FadedParticles) {}

Routine FadedParticles::WaitUntilFaded()
{
    pSystems = GetComponentsBelow<Particles>(Inactive::Include);
    int finished = 0;
    do {
        co_await Seconds(0.5);
        for (const Ref<Particles>& system : pSystems) finished += !system || !system->IsAlive();
    } while (finished < pSystems.Count());
}
