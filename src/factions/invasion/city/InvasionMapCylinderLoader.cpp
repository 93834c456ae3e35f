#include "factions/invasion/city/InvasionMapCylinderLoader.h"

#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"

DESCRIBE(InvasionMapCylinderLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<InvasionMapCylinderController_r28> InvasionMapCylinderLoader::GetController()
{
    if (Load(theController)) {
        theController->ForceStart();
        UILoading::SetCanvasCamera(theController->CanvasRootNode, targetCamera);
    }
    return theController;
}
