#include "factions/boss/FBLobbyUI_R53.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FBLobbyUI_R53) {}

bool FBLobbyUI_R53::CanLeave()
{
    NOT_BUILT();
    return true;
}

void FBLobbyUI_R53::ShowWarningMustReady() { NOT_BUILT(); }
