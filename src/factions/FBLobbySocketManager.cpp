#include "factions/FBLobbySocketManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FBLobbySocketManager)
{
    SCENE("FrontEndScene");
}

void FBLobbySocketManager::Init() { NOT_BUILT(); }
