#include "factions/invasion/city/InvasionMapCylinderLoader.h"

#include "engine/render/Camera.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"

DESCRIBE(InvasionMapCylinderLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}

Ref<InvasionMapCylinderController_r28> InvasionMapCylinderLoader::GetController()
{
    if (Load(theController)) {
        theController->ForceStart();
        UILoading::SetCanvasCamera(theController->CanvasRootNode, targetCamera);
    }
    return theController;
}
