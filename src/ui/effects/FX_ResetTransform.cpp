#include "ui/effects/FX_ResetTransform.h"

#include "engine/scene/Transform.h"

DESCRIBE(FX_ResetTransform) { FIELDS(resetPosition, resetScale) }

void FX_ResetTransform::OnFirstFrame()
{
    if (resetPosition) GetTransform().SetPosition({});
    if (resetScale) GetTransform().SetLocalScale({1, 1, 1});
}

void FX_ResetTransform::OnFrame() { GetTransform().SetPosition({}); }
