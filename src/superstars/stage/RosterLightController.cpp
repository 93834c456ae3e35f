#include "superstars/stage/RosterLightController.h"

#include "engine/core/NotBuilt.h"
#include "engine/render/Light.h"

DESCRIBE(RosterLightController)
{
    SCENE("FrontEndScene");
    FIELD(RosterRimLight).Optional();
}

void RosterLightController::OnFirstFrame() {}

Routine RosterLightController::ConvertToClassColor()
{
    NOT_BUILT();
    co_return;
}

Routine RosterLightController::ConvertBackToDefaultColor()
{
    NOT_BUILT();
    co_return;
}

Color RosterLightController::CurrentRimLightColor() const { return defaultColor; }
float RosterLightController::currentIntensity() const { return 0; }
