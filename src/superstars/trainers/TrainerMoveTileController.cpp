#include "superstars/trainers/TrainerMoveTileController.h"

#include "app/home/ScreenQueries.h"
#include "battle/rules/BuffData.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/moves/MoveMiniTileScript.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "superstars/trainers/RosterSuperstarTrainersSelectController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(TrainerMoveTileController)
{
    FIELDS(description)
    OPTIONAL_FIELDS(ChangeText, txtMoveMP, objAnimatorMove, objAnim, IncreaseTween, DecreaseTween, BothTween, ResetTween, IncreaseColor,
        DecreaseColor, BothColor)
}

static bool Holds(AbilityPreviewState state, AbilityPreviewState part) { return (int(state) & int(part)) != 0; }

TrainerMoveTileController::Change TrainerMoveTileController::ChangeOf(AbilityPreviewState state) const
{
    switch (state) {
    case AbilityPreviewState::UP: return {"+", &IncreaseColor, &IncreaseTween};
    case AbilityPreviewState::DOWN: return {"-", &DecreaseColor, &DecreaseTween};
    case AbilityPreviewState::BOTH: return {"+/-", &BothColor, &BothTween};
    default: return {"", &IncreaseColor, &ResetTween};
    }
}

AbilityPreviewState TrainerMoveTileController::Populate(const Ptr<AbilityItem>& move, const BuffList* now, const BuffList* next,
    const Ref<RosterSuperstarTrainersController>& tab, bool notshow)
{
    PlayTween(ResetTween);
    abilityMove = move;
    trainersController = tab;
    m_notshow = notshow;
    stateMove = Describe(now, next);
    if (next) ShowCharge(*next);

    isPreviewUp = Holds(stateMove, AbilityPreviewState::UP);
    isPreviewDown = Holds(stateMove, AbilityPreviewState::DOWN);
    if (objAnim) {
        const Change change = ChangeOf(stateMove);
        Switch(objAnim, *change.text && notshow);
        if (const Ref<Text> label = objAnim->GetComponent<Text>()) {
            label->SetText(change.text);
            label->SetColor(*change.color);
        }
    }
    m_isTold = false;
    OnEnabled();
    return stateMove;
}

void TrainerMoveTileController::OnEnabled()
{
    if (!abilityMove || m_isTold) return;
    m_change.Stop();
    m_change = StartRoutine(ShowChange());
}

AbilityPreviewState TrainerMoveTileController::Describe(const BuffList* now, const BuffList* next)
{
    if (!abilityMove || !abilityMove->Form) return AbilityPreviewState::NO_CHANGE;
    AbilityPreviewState state = AbilityPreviewState::NO_CHANGE;
    std::string text;
    if (now || next) {
        AbilityPreviewState unused = AbilityPreviewState::NO_CHANGE;
        text = abilityMove->GetParsedPreviewDescription({.next = next, .upColor = "@mint", .downColor = "@short"}, unused);
        abilityMove->GetParsedPreviewDescription({.now = now, .next = next}, state);
    } else text = abilityMove->GetParsedDescription();
    const AbilityData& row = *abilityMove->Form;
    Write(description, Format("<color=#{0}>{1}:</color> {2}", EngineExtensions::ToHexString(row.GetNameColor()), row.Name(), text));
    return state;
}

void TrainerMoveTileController::UpdateDescription(const BuffList* now, const BuffList* next) { Describe(now, next); }

// ---- A trainer may charge a move before the match begins

void TrainerMoveTileController::ShowCharge(const BuffList& next)
{
    isMoveCharge = false;
    for (const Ptr<BuffData>& buff : next) {
        isMoveCharge = buff->Effect == BuffEffectType::StartCharge && abilityMove->Form && buff->Gem == abilityMove->Form->CType();
        const std::string id(abilityMove->GetID());
        if (!isMoveCharge || m_notshow || !trainersController || trainersController->listMoveShowedAnim.Contains(id)) continue;
        trainersController->listMoveShowedAnim.Add(id);
        Write(txtMoveMP, "+" + Grouped(ToInt(buff->Value)));
        if (txtMoveMP) txtMoveMP->SetColor(abilityMove->Form->GetGemColor());
        StartRoutine(PlayCharge());
    }
}

Routine TrainerMoveTileController::PlayCharge()
{
    co_await Seconds(0.3);
    Switch(objAnimatorMove, true);
    co_await Seconds(3);
    Switch(objAnimatorMove, false);
}

// ---- The change, once the player can see it

Routine TrainerMoveTileController::ShowChange()
{
    co_await Seconds(1);
    while (FindOnStack<RosterSuperstarTrainersSelectController>()) co_await Seconds(0.05);
    co_await Seconds(0.25f + Random::Between(0.03f, 0.3f));
    m_isTold = true;
    if (!trainersController) co_return;
    if (!m_notshow) {
        const Change change = ChangeOf(stateMove);
        Write(ChangeText, change.text);
        if (ChangeText) ChangeText->SetColor(*change.color);
        PlayTween(*change.tween ? *change.tween : ResetTween);
    }
    List<std::string>& shown = trainersController->listMoveShowedAnim;
    const std::string id(abilityMove->GetID());
    if (stateMove != AbilityPreviewState::NO_CHANGE) {
        if (!shown.Contains(id)) shown.Add(id);
    } else if (!isMoveCharge) shown.Remove(id);
}

// ---- One step of talent

DESCRIBE(TrainerSkillTileController)
{
    TEMPLATE("Prefabs/frontEnd_ss_trainer_skill_tile");
    FIELDS(textTalentScore, textDesc)
}

void TrainerSkillTileController::Populate(const TrainerBuffs& step)
{
    Write(textTalentScore, Grouped(step.Talent));
    std::string text;
    List<std::string> added;
    for (const Ptr<BuffData>& buff : step.Buffs) {
        if (added.Contains(buff->BuffID)) continue;
        added.Add(buff->BuffID);
        text += (text.empty() ? "" : "\n") + buff->Desc;
    }
    Write(textDesc, text);
}
