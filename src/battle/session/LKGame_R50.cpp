#include "battle/session/LKGame_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(LKGame_R50)
{
    SCENE("BattleScene_R50");
}

int LKGame_R50::GetOpponentWrestlerCount()
{
    NOT_BUILT();
    return 1;
}
SpecialMatchType LKGame_R50::GetSpecialMatchType()
{
    NOT_BUILT();
    return SpecialMatchType(0);
}
bool LKGame_R50::CanAcceptUserInput(bool ignoreAbility, bool checkGems, bool ignoreDisableUserInput)
{
    NOT_BUILT();
    return false;
}
void LKGame_R50::UnloadWrestlers() { NOT_BUILT(); }
