#include "superstars/recruit/WrestlerRecruitDisplayLoader.h"

#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "superstars/recruit/WrestlerRecruitDisplayController.h"

DESCRIBE(WrestlerRecruitDisplayLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<WrestlerRecruitDisplayController> WrestlerRecruitDisplayLoader::Controller()
{
    if (Load(_controller)) RunFirstFrameEarly(*_controller);
    return _controller;
}
