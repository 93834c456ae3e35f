#include "ui/effects/VFXSelfDestroy.h"

#include "engine/scene/Instantiate.h"

DESCRIBE(VFXSelfDestroy) {}

Routine VFXSelfDestroy::DestroyAfter(float seconds)
{
    co_await Seconds(seconds);
    DestroySoon(&GetObject());
}

Routine VFXSelfDestroy::DestroyWhenFaded()
{
    co_await WaitUntilFaded();
    DestroySoon(&GetObject());
}
