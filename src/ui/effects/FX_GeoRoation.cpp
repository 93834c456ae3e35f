#include "ui/effects/FX_GeoRoation.h"

#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

DESCRIBE(FX_GeoRoation) { FIELDS(speed, rotX, rotY, rotZ) }

void FX_GeoRoation::OnFrame()
{
    const float angle = speed * Clock::GameDelta();
    GetTransform().Rotate(rotX ? Vector3(angle, 0, 0) : Vector3(0, angle, 0));
    if (rotZ) GetTransform().Rotate({0, 0, angle});
}
