#include "superstars/stage/WrestlerScreenFadeController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/stage/FrontEndWrestlerLoader.h"

DESCRIBE(WrestlerScreenFadeController) {}

Ref<WrestlerScreenFadeController> WrestlerScreenFadeController::Instance()
{
    const Ref<FrontEndWrestlerLoader> loader = FrontEndWrestlerLoader::Instance();
    return loader ? loader->WrestlerScreenFadeController() : nullptr;
}

void WrestlerScreenFadeController::ShowBlackFade(Callback<> done, bool, float)
{
    NOT_BUILT();
    done();
}

void WrestlerScreenFadeController::HideBlackFade(Callback<> done, bool, float)
{
    NOT_BUILT();
    done();
}

bool WrestlerScreenFadeController::IsAnimationActive() const
{
    NOT_BUILT();
    return false;
}
