#include "superstars/evolve/EvoSequenceLoader.h"

#include "engine/render/Camera.h"
#include "superstars/evolve/EvoSequenceController.h"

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
