#include "superstars/WrestlerScreenFadeController.h"

DESCRIBE(WrestlerScreenFadeController) {}

void WrestlerScreenFadeController::ShowBlackFade(Callback<> done, bool white, float duration) { done(); }
