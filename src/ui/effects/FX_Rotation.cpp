#include "ui/effects/FX_Rotation.h"

#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

DESCRIBE(FX_Rotation) { FIELDS(speed) }

void FX_Rotation::OnFrame() { GetTransform().Rotate({0, 0, speed * 6 * Clock::GameDelta()}); }
