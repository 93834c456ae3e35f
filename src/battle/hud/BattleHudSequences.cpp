#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::PlayerAIUseAbility(int slot, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::TriggerAbilitySequence(bool isconsumable, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::_TriggerAbilitySequence(const Ptr<AbilityState>& ability, bool isconsumable, Completion<> done)
{
    NOT_BUILT();
    done();
}
Routine BattleHudControllerUI_R50::AbilitySequence(Ptr<AbilityState> ability, Completion<> done)
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::PlayAbilityBanner(const Ptr<AbilityItem>& ability) { NOT_BUILT(); }
void BattleHudControllerUI_R50::AbilityAnimDoneCallback() { NOT_BUILT(); }
void BattleHudControllerUI_R50::TriggerCombo(int numCombo, PlayerType attacker, Completion<> done, bool isAbility, bool isPin, bool isDodgeGem, bool isCritical)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::PlayDodgeAnim(PlayerType attacker, Completion<> done)
{
    NOT_BUILT();
    done();
}
Routine BattleHudControllerUI_R50::ResetRingPositionThenDodge(PlayerType attacker, Completion<> done, RingPositionType position)
{
    NOT_BUILT();
    return nullptr;
}
Routine BattleHudControllerUI_R50::PinnedSequence(Ptr<PlayerState> attacker)
{
    NOT_BUILT();
    return nullptr;
}
Routine BattleHudControllerUI_R50::SubmissionSequence(Ptr<PlayerState> attacker)
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::SubmissionAnimDoneCallback() { NOT_BUILT(); }
void BattleHudControllerUI_R50::BreakPinned(PlayerType breakingWrestler, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::BreakPinned_NewOpponent(PlayerType breakingWrestler, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::BreakSubmission_R50(std::optional<PlayerType> breakingWrestler, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::BreakSubmission(PlayerType breakingWrestler, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::BreakSubmission_NewOpponent(PlayerType breakingWrestler, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::OnBreakSubmission() { NOT_BUILT(); }
void BattleHudControllerUI_R50::TapSubmission_R50(std::optional<PlayerType> breakingWrestler, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::PartnerSavePin(bool isUser, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::PartnerSaveSubmission(bool isUser, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::AbilityShowBleedEffect(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::AbilityShowRecurringEffect(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::AbilityShowDamageBoostEffect(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
bool BattleHudControllerUI_R50::ShouldClearShowDamageQueue() const
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::ClearShowDamageQueue() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowDamageBoostEffect() { NOT_BUILT(); }
void BattleHudControllerUI_R50::AbilityAddDamageBoost(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
