#include "superstars/EvoSequenceController.h"

DESCRIBE(EvoSequenceController) { SCENE("FrontEndScene"); }

void EvoSequenceController::HideLevelUpBanner(Callback<> done) { done(); }
