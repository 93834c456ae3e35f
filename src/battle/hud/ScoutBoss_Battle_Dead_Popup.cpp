#include "battle/hud/ScoutBoss_Battle_Dead_Popup.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattleDeadControllerLoaderR53) { SCENE("BattleScene_R50"); }
DESCRIBE(ScoutBoss_Battle_Dead_Popup) {}

Ref<ScoutBoss_Battle_Dead_Popup> ScoutBoss_Battle_Dead_Popup::Instance()
{
    if (BattleDeadControllerLoaderR53::Instance()) mInstance = BattleDeadControllerLoaderR53::Find();
    return mInstance;
}

void ScoutBoss_Battle_Dead_Popup::Populate() { NOT_BUILT(); }
void ScoutBoss_Battle_Dead_Popup::DisplayTopSection(bool) { NOT_BUILT(); }
void ScoutBoss_Battle_Dead_Popup::DisplayBottomSection(bool) { NOT_BUILT(); }
void ScoutBoss_Battle_Dead_Popup::DisplayTotalBossDamage() { NOT_BUILT(); }
void ScoutBoss_Battle_Dead_Popup::HideDeadPopup() { NOT_BUILT(); }
void ScoutBoss_Battle_Dead_Popup::ShowDeadPopup() { NOT_BUILT(); }
