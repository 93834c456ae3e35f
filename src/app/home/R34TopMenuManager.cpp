#include "app/home/R34TopMenuManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(R34TopMenuManager) {}

void R34TopMenuManager::ShowXPAnimation(int64_t deltaXP) { NOT_BUILT(); }
