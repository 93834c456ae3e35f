#include "battle/session/BattleModeUtil_R58.h"

#include "engine/core/NotBuilt.h"

Ptr<PlayerAutoPlayInfo> BattleModeUtil_R58::GetPlayerAutoPlayInfo(BattleModeSpecific)
{
    NOT_BUILT();
    return New<PlayerAutoPlayInfo>();
}
Ptr<PlayerSpeedUpInfo> BattleModeUtil_R58::GetPlayerSpeedUpInfo(BattleModeSpecific)
{
    NOT_BUILT();
    return New<PlayerSpeedUpInfo>();
}
