#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/EffectCondition_R41.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Transform.h"

static const StepPresenters s_steps({
    {Steps::SetFreezeMove, &LKGame_R50::SetupFreezeMove},
    {Steps::RemoveFreezeMove, &LKGame_R50::SetupFreezeMove},
    {Steps::TriggerProcbaseEffect, &LKGame_R50::TriggerProcbaseEffect},
});

void LKGame_R50::OnStartAbilitySequence(const Ptr<AbilityState>& move)
{
    if (!move) return;
    currentAbilityState = move;
    currentAbilityOwner = GetPlayer(move->Owner);
    const bool isConsumable = battleHudController && battleHudController->isConsumable;
    if (isConsumable) wasUseProps = true;
    else wasUseAbility = true;
    if (!isMatchOver) outcomeTrigger = move->IsFinisher() ? OutcomeTrigger::finisher : OutcomeTrigger::ability;
    if (pzGame) pzGame->swappedGridCells = {};
}

// The animation says which share of the blow lands now.
int LKGame_R50::OnAttackAnimationEvent(const Ptr<PlayerState>& receiver, float percent)
{
    const int damage = std::min(ToInt(double(totalDamage_R50) * percent / 100), damageRemaining_R50);
    if (!receiver || damage <= 0 || !battleHudController) return 0;
    damageRemaining_R50 -= damage;
    battleHudController->ShowGemCounter(1 - receiver->GetPlayerIndex(), m_matchedGems);
    const Ref<SceneObject> from = battleHudController->GetHealthBar(1 - receiver->GetPlayerIndex());
    const Ref<SceneObject> to = battleHudController->GetHealthBar(receiver->GetPlayerIndex());
    if (from && to)
        battleHudController->GenericFlyFX(receiver, from->GetTransform().GetPosition(), Ref<Transform>(&to->GetTransform()), GemType::None,
            Bind(battleHudController.get(), [](BattleHudControllerUI_R50& hud, const Ptr<PlayerState>&, const Any&,
                                                const Ref<Transform>& struck) { hud.ShowAttackFinish(struck); }),
            {}, battleHudController->AttackFlyFXTemplate);
    return damage;
}

// "move,turns,boss's move"; 0 turns free it
void LKGame_R50::SetupFreezeMove(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ptr<PlayerState> user = GetPlayer(PlayerType::User);
    if (const Ptr<AbilityState> move = user ? user->GetAbilityState(fields.Text(0)) : nullptr) {
        move->freezeDuration = std::max(fields.Int(1), 0);
        if (const Ref<AbilityFillTileScript> tile = battleHudController ? battleHudController->GetAbilityTile(move) : nullptr)
            tile->RefreshFreezeMove();
        ShowBossEffect({.turns = fields.Int(1), .bossMove = fields.Text(2)});
    }
    done();
}

// "condition,turns" of a rune or belt that begins to work. Either side may hold it; the one that plays comes first.
void LKGame_R50::TriggerProcbaseEffect(const std::string& data)
{
    const StepFields fields(data);
    for (const Ptr<PlayerState>& combatant : {currentPlayer, OpponentPlayer()}) {
        if (!combatant || !combatant->TriggerEffect(fields.Text(0))) continue;
        if (const Ptr<EffectCondition_R41> effect = combatant->FindTriggeredEffect(fields.Text(0)); effect && fields.Count() > 1)
            effect->currentTurn = fields.Int(1);
        return;
    }
}
