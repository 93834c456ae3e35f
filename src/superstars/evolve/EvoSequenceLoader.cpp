#include "superstars/evolve/EvoSequenceLoader.h"

#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "superstars/evolve/EvoSequenceController.h"

DESCRIBE(EvoSequenceLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(targetCamera)
}

Ref<EvoSequenceController> EvoSequenceLoader::Controller()
{
    if (Load(_controller)) RunFirstFrameEarly(*_controller);
    return _controller;
}
