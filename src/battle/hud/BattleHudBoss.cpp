#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::SetBossShield(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::SubStep_SetBossShield(const std::string& data) { NOT_BUILT(); }
Routine BattleHudControllerUI_R50::ShowBreakBossShieldAnimation()
{
    NOT_BUILT();
    return nullptr;
}
Routine BattleHudControllerUI_R50::IE_WaitAndShowBossShieldBar()
{
    NOT_BUILT();
    return nullptr;
}
Routine BattleHudControllerUI_R50::WaitToHideShield()
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::PopulateUIPlayerActionTimer(int endTurnActionTime, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ModifyPlayerActionTimer(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::RestoreTurnTimer(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::PopulateUIBossActionTimer(int countDownTime, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::PopulateUINextBossAttack(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::DisplayTotalBossDamage(int index) { NOT_BUILT(); }
void BattleHudControllerUI_R50::OnClickNextBossAttackButton() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowNextBossAttackTooltip() { NOT_BUILT(); }
void BattleHudControllerUI_R50::HideNextBossAttackTooltip() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowReconnectTimeLeft(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowSetupBossBattlePopup() { NOT_BUILT(); }
