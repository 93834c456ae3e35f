#include "ui/effects/VFXAutoDestroy.h"

#include "battle/board/SimplePool.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(VFXAutoDestroy) { FIELDS(destroyAfter, OnlyDeactivate, isPooling) }

Routine VFXAutoDestroy::EndLater()
{
    co_await Seconds(destroyAfter);
    if (isPooling) SimplePool::Despawn(&GetObject());
    else if (OnlyDeactivate) GetObject().SetActive(false);
    else DestroySoon(&GetObject());
}
