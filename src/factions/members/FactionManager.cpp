#include "factions/members/FactionManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FactionManager) {}

void FactionManager::MakeInstance() { NOT_BUILT(); }
