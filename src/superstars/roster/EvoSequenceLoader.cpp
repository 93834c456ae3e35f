#include "superstars/roster/EvoSequenceLoader.h"

#include "engine/render/Camera.h"
#include "superstars/roster/EvoSequenceController.h"

DESCRIBE(EvoSequenceLoader)
{
    SCENE("FrontEndScene");
    FIELD(targetCamera).Optional();
}

Ref<EvoSequenceController> EvoSequenceLoader::Controller()
{
    if (Load(_controller)) RunFirstFrameEarly(*_controller);
    return _controller;
}
