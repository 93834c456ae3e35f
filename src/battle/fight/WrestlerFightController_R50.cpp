#include "battle/fight/WrestlerFightController_R50.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Routine.h"

DESCRIBE(WrestlerFightController_R50) { SCENE("BattleScene_R50"); }

void WrestlerFightController_R50::OnAnimSequenceCompleted() { NOT_BUILT(); }
void WrestlerFightController_R50::PlayWrestlerAnims(const std::string&, PlayerType, float, int, const Ptr<AbilityData>&) 
{
    NOT_BUILT();
    mAnimSequenceFinishCallback = nullptr; // calls it
}
void WrestlerFightController_R50::ForceTriggerAllWrestlers(const std::string&) { NOT_BUILT(); }
void WrestlerFightController_R50::TriggerEnvironment(const std::string&) { NOT_BUILT(); }
void WrestlerFightController_R50::SetChargeTrigger() { NOT_BUILT(); }
void WrestlerFightController_R50::ActivateMultiActorWrestler(const Ref<WrestlerModel>&, bool) { NOT_BUILT(); }
void WrestlerFightController_R50::CleanupMultiActorAnimations() { NOT_BUILT(); }
void WrestlerFightController_R50::UpdateMechanimTurnIndex(int) { NOT_BUILT(); }
void WrestlerFightController_R50::SetAttackerVariationToCamera(float) { NOT_BUILT(); }
void WrestlerFightController_R50::SetPinAlert(bool) { NOT_BUILT(); }
void WrestlerFightController_R50::BroadcastExtraTurn(bool) { NOT_BUILT(); }
void WrestlerFightController_R50::RegisterTierIndex(int) { NOT_BUILT(); }
void WrestlerFightController_R50::UpdateMechanimPlayerIndex(bool) { NOT_BUILT(); }
void WrestlerFightController_R50::EnsureIndexStatus(bool) { NOT_BUILT(); }
void WrestlerFightController_R50::PrintCurrentIndexStatus(GameState) { NOT_BUILT(); }
void WrestlerFightController_R50::UpdateMechanimSizeIndex() { NOT_BUILT(); }
void WrestlerFightController_R50::UpdateMechanimLayersForSize(int, int) { NOT_BUILT(); }
void WrestlerFightController_R50::ResetMechanimLayersForSize(int, int) { NOT_BUILT(); }
void WrestlerFightController_R50::UpdateWrestlerSwitch() { NOT_BUILT(); }
void WrestlerFightController_R50::EmptyResetNonActiveWrestlers() { NOT_BUILT(); }
void WrestlerFightController_R50::SetWrestlersRotation(int) { NOT_BUILT(); }
void WrestlerFightController_R50::SetWrestlersRotation(const Ref<Animator>&, bool, bool) { NOT_BUILT(); }
void WrestlerFightController_R50::ResetWrestlerRotationsOnTurn() { NOT_BUILT(); }
void WrestlerFightController_R50::FlipCamera(bool) { NOT_BUILT(); }
void WrestlerFightController_R50::FlipEnvironment(bool) { NOT_BUILT(); }
void WrestlerFightController_R50::NormalizeAllWrestlerSizeTransform() { NOT_BUILT(); }
void WrestlerFightController_R50::SetWrestlersInSlowMotion(bool) { NOT_BUILT(); }
void WrestlerFightController_R50::InitAbilityProp() { NOT_BUILT(); }
Ref<Transform> WrestlerFightController_R50::FindChildObject(const Ref<Transform>&, const std::string&, bool)
{
    NOT_BUILT();
    return {};
}
void WrestlerFightController_R50::HideChildObject(const Ref<Transform>&, const std::string&, const std::string&, bool) { NOT_BUILT(); }
Ref<Transform> WrestlerFightController_R50::FindAbilityProp(const Ref<Transform>&)
{
    NOT_BUILT();
    return {};
}
Routine WrestlerFightController_R50::LoadArena()
{
    NOT_BUILT();
    co_return;
}
void WrestlerFightController_R50::LoadPremoveArena(Ptr<PlayerState>, Completion<>) { NOT_BUILT(); }
void WrestlerFightController_R50::DestroySS() { NOT_BUILT(); }
void WrestlerFightController_R50::PopulateAbilityAnimationList(const Ptr<PlayerState>&) { NOT_BUILT(); }
void WrestlerFightController_R50::LoadRuntimeAbilityAnimations() { NOT_BUILT(); }
void WrestlerFightController_R50::LoadRuntimeIdleAnimations() { NOT_BUILT(); }
Routine WrestlerFightController_R50::LoadRuntimeVictoryAnimations()
{
    NOT_BUILT();
    co_return;
}
int WrestlerFightController_R50::GetRuntimeAnimationListIndex(const std::string&) const
{
    NOT_BUILT();
    return {};
}
float WrestlerFightController_R50::GetScaleDataFromWrestler(PlayerType, int)
{
    NOT_BUILT();
    return {};
}
void WrestlerFightController_R50::StartVictoryAnimation(PlayerType, float) { NOT_BUILT(); }
float WrestlerFightController_R50::GetVictoryAnimLength()
{
    NOT_BUILT();
    return {};
}
void WrestlerFightController_R50::SubscribePlayerTurnEndedEvent() { NOT_BUILT(); }
void WrestlerFightController_R50::UnSubscribePlayerTurnEndedEvent() { NOT_BUILT(); }
void WrestlerFightController_R50::SpeedUpAnimInBossMode() { NOT_BUILT(); }
void WrestlerFightController_R50::ForceSSIdleForBossMode() { NOT_BUILT(); }
void WrestlerFightController_R50::PlayBossElimination() { NOT_BUILT(); }
void WrestlerFightController_R50::SetTriggerAnimBossDefeat(bool, Completion<>) { NOT_BUILT(); }
void WrestlerFightController_R50::SetTriggerAnimBossOut(Completion<>) { NOT_BUILT(); }
void WrestlerFightController_R50::SetupBossBreakerAnim3SS(const std::string&) { NOT_BUILT(); }
void WrestlerFightController_R50::TriggerBossBreakerAnim3SS() { NOT_BUILT(); }
void WrestlerFightController_R50::OnCreated() { Singleton::OnCreated(); }
void WrestlerFightController_R50::OnFirstFrame() {}
void WrestlerFightController_R50::OnFrame() {}
