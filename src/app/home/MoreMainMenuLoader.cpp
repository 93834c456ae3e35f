#include "app/home/MoreMainMenuLoader.h"

#include "app/home/MoreMenuController.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(MoreMainMenuLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<MoreMenuController> MoreMainMenuLoader::MoreMenuController()
{
    if (Load(_moreMenuController)) {
        RunFirstFrameEarly(*_moreMenuController);
        UILoading::AddToBottomMenu(templateObject);
    }
    return _moreMenuController;
}

void MoreMainMenuLoader::DestroyController()
{
    DestroySoon(templateObject);
    templateObject = nullptr;
    _moreMenuController = nullptr;
}
