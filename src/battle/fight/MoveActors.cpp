#include "battle/fight/MoveActors.h"

#include "battle/fight/AbilityAnimTriggerData.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "engine/animation/Animator.h"

static constexpr MoveKind kKinds[] = {{"AbilityAnimTrigger", "Ability_Trigger_STG", false, -1},
    {"AbilityAnimTriggerCTG", "Ability_Trigger_CTG", true, -1}, {"AbilityAnimTriggerGTC", "Ability_Trigger_GTC", true, -1},
    {"AbilityAnimTriggerGTG", "Ability_Trigger_GTG", true, -1}, {"RopeAnimTrigger", "Rope_Trigger", true, -1},
    {"RopeAnimToCornerTrigger", "Rope_TC_Trigger", true, -1}, {"Submission_StartS_AnimTrigger", "Submission_Trigger", false, 0},
    {"Submission_StartC_AnimTrigger", "Submission_Trigger", false, 1}, {"Submission_StartG_AnimTrigger", "Submission_Trigger", false, 2}};

const MoveKind MoveKind::kAny{"", "Ability_Trigger_STG", false, -1};

const MoveKind* MoveKind::Find(const std::string& move)
{
    for (const MoveKind& kind : kKinds)
        if (AbilityAnimTriggerDataManager::Instance().EnumIsDefined(kind.row, move)) return &kind;
    return nullptr;
}

void SetComboVariation(Animator& animator, float variation)
{
    animator.SetFloat("Combo_Var", variation);
    animator.SetInt("Var_ID", int(variation));
}

void SetIndex(Animator& animator, const char* floatName, const char* intName, int value)
{
    animator.SetFloat(floatName, float(value));
    animator.SetInt(intName, value);
}

void SetSizeLayer(Animator& animator, int own, int other)
{
    using L = WrestlerLayerIndex;
    static constexpr L kLayers[3][3] = {{L::small_to_small, L::small_to_medium, L::small_to_large},
        {L::medium_to_small, L::medium_to_medium, L::medium_to_large}, {L::large_to_small, L::large_to_medium, L::large_to_large}};
    constexpr float kActive = 100; // the weight of a layer that is switched on
    if (const L layer = kLayers[own][other]; layer != L::medium_to_medium) animator.SetLayerWeight(int(layer), kActive);
}

static void PlayAnim(const Ref<Animator>& animator, const std::string& trigger, float variation)
{
    if (!animator) return;
    if (variation > 0) SetComboVariation(*animator, variation);
    animator->SetTrigger(trigger);
}

bool MoveActors::Know(const std::string& move) const
{
    const Ptr<AnimatorController>& controller = attacker->GetController();
    return !controller || controller->IsDefault() || controller->FindParameter(move + "_A", ParameterKind::Trigger) >= 0;
}

void MoveActors::Play(const MoveKind& kind, int index) const
{
    for (const Ref<Animator>& animator : {attacker, defender, partner, rig, kind.movesRing ? ring : nullptr}) {
        if (!animator) continue;
        SetIndex(*animator, "Ability_Index", "Ability_ID", index);
        animator->SetTrigger(kind.trigger);
    }
    if (kind.submissionStart < 0) return;
    for (const Ref<Animator>& animator : {attacker, defender, rig})
        if (animator) animator->SetInt("Sub_Start_Type", kind.submissionStart);
}

void MoveActors::Play(const std::string& move, float variation, bool isZombie) const
{
    constexpr int kLying = 5;
    const bool getsUp = attacker->GetInt("Idle_Type_Position") == kLying && move != "Pin_Break";
    if (rig) rig->SetBool("IsZombiePin", isZombie && !getsUp);
    PlayAnim(rig, (getsUp ? "Ground_Reset" : move) + "_Cam", variation);
    if (getsUp) {
        PlayAnim(attacker, "Ground_Reset", variation);
        return PlayAnim(defender, "Ground_Reset", variation);
    }
    PlayAnim(ring, move, variation);
    attacker->SetBool("IsZombie", isZombie);
    defender->SetBool("IsZombie", isZombie);
    PlayAnim(attacker, move + "_A", variation);
    PlayAnim(defender, move + "_B", variation);
}
