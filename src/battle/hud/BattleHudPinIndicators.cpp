#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::UpdatePinnedIcon(int gemCountOverride) { NOT_BUILT(); }
void BattleHudControllerUI_R50::_UpdateSubmissionIcon(int gemCountOverride) { NOT_BUILT(); }
void BattleHudControllerUI_R50::_UpdatePinnedIcon(int gemCountOverride) { NOT_BUILT(); }
void BattleHudControllerUI_R50::_UpdateLadderStateIcon(int gemCountOverride) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateTurnCounterBig() { NOT_BUILT(); }
void BattleHudControllerUI_R50::PinCounterScaleTweenDoneCallback() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowPinnedIcon() { NOT_BUILT(); }
void BattleHudControllerUI_R50::HidePinnedIcon() { NOT_BUILT(); }
void BattleHudControllerUI_R50::HidePinnedIconOver() { NOT_BUILT(); }
void BattleHudControllerUI_R50::EndHidePinnedIconTween() { NOT_BUILT(); }
void BattleHudControllerUI_R50::DestroyPinnedDamageModifiers() { NOT_BUILT(); }
void BattleHudControllerUI_R50::SpawnPinnedDamageModifier(const ValueMap& param) { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetupRefereeKickoutImage(const Ptr<PlayerState>& combatant) { NOT_BUILT(); }
void BattleHudControllerUI_R50::DoKickout() { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetupSubmissionBlock() { NOT_BUILT(); }
void BattleHudControllerUI_R50::OnStartSubmission(Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::ShowSubmissionMessage(bool show) { NOT_BUILT(); }
