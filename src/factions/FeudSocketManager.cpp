#include "factions/FeudSocketManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FeudSocketManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

void FeudSocketManager::Init() { NOT_BUILT(); }
