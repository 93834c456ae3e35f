#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::InitBossBreakerUI() { NOT_BUILT(); }
void BattleHudControllerUI_R50::InitBossBreakerStateUI(const std::string& playerId) { NOT_BUILT(); }
void BattleHudControllerUI_R50::CurrentBossBreakerStateUI_onProgressChanged(float progress) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowNormalPlayerBossbreakerButton() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowPlayerBossbreakerFullVFX() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowPlayerBossbreakerRequestedVFX() { NOT_BUILT(); }
void BattleHudControllerUI_R50::OnClickPlayerBossbreakerButton() { NOT_BUILT(); }
void BattleHudControllerUI_R50::OnReceivedBBRequest(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::OnUseBossBreaker(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
Routine BattleHudControllerUI_R50::ShowBBDamageVFX(Ptr<BossBreakerData> breaker)
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::OnApplyBossBreakerEffect(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowBBSpeedUpVFX(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowBBExtraTimeVFX(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowBBUnFreezeVFX(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
int BattleHudControllerUI_R50::ShowBBDispelBuffVFX(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::ShowBBDispelShieldVFX(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::BossBreakerRemoveStatsBuff(const std::string& data) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowBBRageVFX(const std::string& data) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateBossBreakerBuffDuration(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
