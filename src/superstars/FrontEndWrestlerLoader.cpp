#include "superstars/FrontEndWrestlerLoader.h"

#include "superstars/FrontEndWrestlerController.h"
#include "superstars/WrestlerScreenFadeController.h"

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
