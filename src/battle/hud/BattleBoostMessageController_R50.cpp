#include "battle/hud/BattleBoostMessageController_R50.h"

DESCRIBE(BattleBoostMessageController_R50)
{
    TEMPLATE("R50/UI_Battle_Boost_Message_R50");
    FIELDS(playerBoostIconGroup, opponentBoostIconGroup, playerBoostTemplate, opponentBoostTemplate, playerExtraTurnTemplate,
        opponentExtraTurnTemplate, battleBoostMessageTweener)
}
DESCRIBE(BattleBoostMessageLoader_R50) { SCENE("BattleScene_R50"); }

Ref<BattleBoostMessageController_R50> BattleBoostMessageController_R50::Instance() { return BattleBoostMessageLoader_R50::Find(); }
