#include "ui/popups/SimplePopupLoader.h"

#include "analytics/PrimerPopupController_R48.h"
#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

DESCRIBE(SimplePopupLoader)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    OPTIONAL_FIELDS(prefabPath, targetCamera)
}

Ref<SimplePopupController> SimplePopupLoader::SimplePopupController()
{
    if (Load(_simplePopupController)) _simplePopupController->ForceStart();
    return _simplePopupController;
}

Ref<ToastController> SimplePopupLoader::ToastController()
{
    Load(_toastController);
    return _toastController;
}

Ref<PrimerPopupController_R48> SimplePopupLoader::PrimerController()
{
    Load(_primerController);
    return _primerController;
}
