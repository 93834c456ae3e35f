#include "superstars/stage/FrontEndWrestlerLoader.h"

#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/WrestlerScreenFadeController.h"

DESCRIBE(FrontEndWrestlerLoader) { SCENE("FrontEndScene"); }

Ref<FrontEndWrestlerController> FrontEndWrestlerLoader::FrontEndWrestlerController()
{
    if (Load(_frontEndWrestlerController)) RunFirstFrameEarly(*_frontEndWrestlerController);
    return _frontEndWrestlerController;
}

Ref<WrestlerScreenFadeController> FrontEndWrestlerLoader::WrestlerScreenFadeController()
{
    Load(_wrestlerScreenFadeController);
    return _wrestlerScreenFadeController;
}
