#include "campaign/MapCylinderLoader.h"

#include "campaign/MapCylinderController.h"
#include "core/OptionalFields.h"
#include "engine/render/Camera.h"

DESCRIBE(MapCylinderLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<MapCylinderController> MapCylinderLoader::MapCylinderController()
{
    if (Load(_mapCylinderController)) {
        _mapCylinderController->ForceStart();
        UILoading::SetCanvasCamera(_mapCylinderController->CanvasRootNode, targetCamera);
        UILoading::AddToBottomMenu(templateObject);
    }
    return _mapCylinderController;
}
