#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::PopulateHeroHUD(List<int> userPortraitIndices, List<int> opponentPortraitIndices) { NOT_BUILT(); }
void BattleHudControllerUI_R50::PopulateHeroPortraitsUI() { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetupPortraits() { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetupPlayerPortraits() { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetupOpponentPortraits() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateHealthBar(int playerIndex, int hpOverride, int maxhpOverride, bool showCritical, bool animate) { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetHealthBarValue(int playerIndex, int hp, int maxHP) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateShieldProgressBar(int playerIndex, bool animate) { NOT_BUILT(); }
Ref<SceneObject> BattleHudControllerUI_R50::GetHealthBar(int slot) const
{
    NOT_BUILT();
    return {};
}
Ref<HeroPortraitScript> BattleHudControllerUI_R50::GetHeroPortraintScript(bool isOpponent) const
{
    NOT_BUILT();
    return {};
}
Ref<HeroPortraitScript> BattleHudControllerUI_R50::PortraitAt(int slot) const
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::UpdatePlayerSwitchCounter() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateOpponentSwitchCounter() { NOT_BUILT(); }
void BattleHudControllerUI_R50::StartPlayerSwitch(Completion<> hidden) { NOT_BUILT(); }
void BattleHudControllerUI_R50::StartOpponentSwitch(Completion<> hidden) { NOT_BUILT(); }
void BattleHudControllerUI_R50::FinishPlayerSwitch() { NOT_BUILT(); }
void BattleHudControllerUI_R50::FinishOpponentSwitch() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowXStampted(int teamIndex) { NOT_BUILT(); }
void BattleHudControllerUI_R50::PlayerTagClicked1() { NOT_BUILT(); }
void BattleHudControllerUI_R50::PlayerTagClicked2() { NOT_BUILT(); }
void BattleHudControllerUI_R50::CloseAllSSInfoPopup() { NOT_BUILT(); }
void BattleHudControllerUI_R50::DisableSSInfoPopups(bool disabled) { NOT_BUILT(); }
void BattleHudControllerUI_R50::CloseOpponentInfoSection() { NOT_BUILT(); }
