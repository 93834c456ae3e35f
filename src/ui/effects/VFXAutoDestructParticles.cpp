#include "ui/effects/VFXAutoDestructParticles.h"

#include "engine/scene/Instantiate.h"

DESCRIBE(VFXAutoDestructParticles) { FIELDS(OnlyDeactivate) }

Routine VFXAutoDestructParticles::EndWhenFaded()
{
    co_await WaitUntilFaded();
    if (OnlyDeactivate) GetObject().SetActive(false);
    else DestroySoon(&GetObject());
}
