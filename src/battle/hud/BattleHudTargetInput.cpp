#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::ShowAbilityUserInput(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::GridCellSelected(const Cell& cell, SelectCallback selected, Callback<> confirmed, bool row, bool col, bool area, int xSize, int ySize, bool isFreezePrevent) { NOT_BUILT(); }
void BattleHudControllerUI_R50::SelectGridCell(SelectCallback selected, Callback<> update) { NOT_BUILT(); }
void BattleHudControllerUI_R50::AbilityInput_ConfirmCallback() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowAbilityHelp(const std::string& title, const std::string& message, int selectCount, Callback<> confirmed, bool selectColumns, bool selectRows, bool selectArea) { NOT_BUILT(); }
void BattleHudControllerUI_R50::HideAbilityHelp(bool isBossMode) { NOT_BUILT(); }
Ref<AbilityHelp_R50> BattleHudControllerUI_R50::abilityHelp()
{
    NOT_BUILT();
    return {};
}
