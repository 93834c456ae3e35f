#include "superstars/recruit/WrestlerRecruitDisplayLoader.h"

#include "engine/render/Camera.h"
#include "superstars/recruit/WrestlerRecruitDisplayController.h"

DESCRIBE(WrestlerRecruitDisplayLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}

Ref<WrestlerRecruitDisplayController> WrestlerRecruitDisplayLoader::Controller()
{
    if (Load(_controller)) RunFirstFrameEarly(*_controller);
    return _controller;
}
