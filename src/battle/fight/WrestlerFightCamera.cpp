#include "battle/fight/WrestlerFightCamera.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(CamAttributes) { FIELDS(FightCamTargets, CamAlignNodeAnim, CamFlipParent) }
DESCRIBE(WrestlerFightCamera) { SCENE("BattleScene_R50"); }

void WrestlerFightCamera::StartVictoryAnimation() { NOT_BUILT(); }
void WrestlerFightCamera::StartLootBonus() { NOT_BUILT(); }
void WrestlerFightCamera::StartVipLootBonus() { NOT_BUILT(); }
void WrestlerFightCamera::StopLootBonus() { NOT_BUILT(); }
void WrestlerFightCamera::ForceCameraTrigger(const std::string&) { NOT_BUILT(); }
void WrestlerFightCamera::ForceCameraIdleForBossMode() { NOT_BUILT(); }
void WrestlerFightCamera::SetDodgeTrigger() { NOT_BUILT(); }
void WrestlerFightCamera::SetAbilityDodgeTrigger() { NOT_BUILT(); }
void WrestlerFightCamera::SetPremoveCameraTrigger() { NOT_BUILT(); }
void WrestlerFightCamera::SetChargeTrigger() { NOT_BUILT(); }
void WrestlerFightCamera::TriggerBossPinOut() { NOT_BUILT(); }
void WrestlerFightCamera::TriggerTagSwitch() { NOT_BUILT(); }
void WrestlerFightCamera::JumpNormalizedTime(int) { NOT_BUILT(); }
void WrestlerFightCamera::SetExtraTurn(bool) { NOT_BUILT(); }
void WrestlerFightCamera::RegisterTierIndex(int) { NOT_BUILT(); }
void WrestlerFightCamera::SetPinAlert(bool) { NOT_BUILT(); }
void WrestlerFightCamera::SetIsBossDefeat(bool) { NOT_BUILT(); }
void WrestlerFightCamera::UpdateTurnID(int) { NOT_BUILT(); }
void WrestlerFightCamera::UpdatePinState() { NOT_BUILT(); }
void WrestlerFightCamera::SetPlayer2Layer(bool) { NOT_BUILT(); }
void WrestlerFightCamera::UpdateWrestlerSizeParameters() { NOT_BUILT(); }
void WrestlerFightCamera::UpdateP1Target(bool) { NOT_BUILT(); }
void WrestlerFightCamera::ExpandBattleCamera() { NOT_BUILT(); }
void WrestlerFightCamera::RestoreBattleCamera() { NOT_BUILT(); }
void WrestlerFightCamera::TweenCameraHeight(float) { NOT_BUILT(); }
void WrestlerFightCamera::TweenCameraRectY(float) { NOT_BUILT(); }
void WrestlerFightCamera::SetClipPlane(bool) { NOT_BUILT(); }
void WrestlerFightCamera::DoCameraPinEffect(int) { NOT_BUILT(); }
void WrestlerFightCamera::ResetCameraPinEffect(bool) { NOT_BUILT(); }
void WrestlerFightCamera::DoCameraZoomEffect(float) { NOT_BUILT(); }
void WrestlerFightCamera::DoCameraShake() { NOT_BUILT(); }
void WrestlerFightCamera::StartCameraSuspend() { NOT_BUILT(); }
bool WrestlerFightCamera::AllowCameraUpdate()
{
    NOT_BUILT();
    return {};
}
void WrestlerFightCamera::AdjustScaleBasedOnSize() { NOT_BUILT(); }
Vector3 WrestlerFightCamera::UpdateTargetScale(Vector3)
{
    NOT_BUILT();
    return {};
}
void WrestlerFightCamera::ForceUpdateTargetScale() { NOT_BUILT(); }
void WrestlerFightCamera::DetectObstacle() { NOT_BUILT(); }
void WrestlerFightCamera::ProcessCameraShake() { NOT_BUILT(); }
void WrestlerFightCamera::OnFirstFrame() {}
void WrestlerFightCamera::OnAfterAnimation() {}
