#include "superstars/roster/FrontEndWrestlerLoader.h"

#include "superstars/roster/FrontEndWrestlerController.h"
#include "superstars/roster/WrestlerScreenFadeController.h"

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
