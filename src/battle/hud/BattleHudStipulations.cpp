#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::UpdateIronManHUD() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateCageMatchHUD() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateIQuitMatchHUD() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateHardcoreMatchHUD() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateStipulationHUD() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateSurvivalHUD() { NOT_BUILT(); }
void BattleHudControllerUI_R50::OpenSurvivalTooltip() { NOT_BUILT(); }
void BattleHudControllerUI_R50::CloseSurvivalTooltip() { NOT_BUILT(); }
void BattleHudControllerUI_R50::CheckCloseSurvivalTooltip() { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateGauntletHUD() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowActiveGauntletPortrait(int opponentIndex) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowDefeatedGauntletPortrait(int opponentIndex) { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetupWGTEndTime(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
bool BattleHudControllerUI_R50::CanSetupTimerForWGT() const
{
    NOT_BUILT();
    return {};
}
bool BattleHudControllerUI_R50::SetupWGTCountdownTimer()
{
    NOT_BUILT();
    return {};
}
Routine BattleHudControllerUI_R50::StartWGTCountdownTimer()
{
    NOT_BUILT();
    return nullptr;
}
Routine BattleHudControllerUI_R50::RunAnimation(bool skipOut, Completion<> done)
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::TriggerTimerAnimation(const std::string& trigger) { NOT_BUILT(); }
