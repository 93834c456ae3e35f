#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::PopulateTeammateData(const List<Ptr<BossModePlayerInfo>>& players, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::UpdateTeammateState(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::UpdateTeammateHPBar(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::UpdateSingleTeammateHP(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::UpdateDeadPopupUI(bool allowRevive, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::StopDeadPopupRoutine() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ForceEndThrowAnim() { NOT_BUILT(); }
void BattleHudControllerUI_R50::TriggerWrestlerAnim(const std::string& triggerName, PlayerType player, float variation, int tier, const Ptr<AbilityData>& data) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateTeamBreakShield(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowQuitBattleConfirmPopup(const std::string& title, const std::string& desc, Callback<> confirmQuitAction, Callback<> stayAction) { NOT_BUILT(); }
void BattleHudControllerUI_R50::OnQuitBattleConfirm() { NOT_BUILT(); }
void BattleHudControllerUI_R50::AddScore(int score, bool isUniversalRule) { NOT_BUILT(); }
