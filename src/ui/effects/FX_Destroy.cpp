#include "ui/effects/FX_Destroy.h"

#include "engine/scene/Instantiate.h"

DESCRIBE(FX_Destroy) { FIELDS(obj, timer) }

void FX_Destroy::OnFirstFrame()
{
    if (!obj) obj = &GetObject();
    DestroySoon(obj, timer);
}
