#include "battle/rules/BuffEffects.h"

namespace {

struct Row {
    std::string_view id; // without its last word, which tells the kind of value
    BuffEffectType effect;
    BuffType type = BuffType::Buff;
    GemModifier modifier = GemModifier::None;
    AbilityType move = AbilityType::None;
};
constexpr Row kRows[] = {
    {"Gem_Dmg", BuffEffectType::GemDamage},
    {"Gem_Def", BuffEffectType::GemDamage, BuffType::Debuff},
    {"Move_Dmg", BuffEffectType::MoveEffectImprove},
    {"Move_Def", BuffEffectType::MoveEffectImprove, BuffType::Debuff},
    {"Move_Bonus_Dmg_Fshr", BuffEffectType::MoveEffectImprove, BuffType::Buff, GemModifier::None, AbilityType::Finisher},
    {"Move_Submission_Dmg", BuffEffectType::MoveSubmissionDamage, BuffType::Buff, GemModifier::None, AbilityType::Submission},
    {"Move_Bleed", BuffEffectType::MoveBleedImprove},
    {"Move_Heal", BuffEffectType::MoveHealImprove},
    {"Move_Cost_Red", BuffEffectType::MoveCostReduce},
    {"Move_Charge", BuffEffectType::Charge},
    {"Move_StartCharge", BuffEffectType::StartCharge},
    {"Move_Suppression", BuffEffectType::Suppression, BuffType::Debuff},
    {"Move_Destroy", BuffEffectType::GemDestroy},
    {"Move_Destroy_Rnd", BuffEffectType::GemDestroy},
    {"Move_Generate", BuffEffectType::Generate},
    {"MoveGenerate_Self", BuffEffectType::MoveGenerateBuffSelf},
    {"MoveGenerate_Opp", BuffEffectType::MoveGenerateBuffOpp},
    {"ModGem_Effect_Multi", BuffEffectType::GemEffectImprove, BuffType::Buff, GemModifier::Multiplier},
    {"ModGem_Effect_Multiplier", BuffEffectType::GemEffectImprove, BuffType::Buff, GemModifier::Multiplier},
    {"ModGem_Effect_Strike", BuffEffectType::GemEffectImprove, BuffType::Buff, GemModifier::Strike},
    {"ModGem_Effect_Heal", BuffEffectType::GemEffectImprove, BuffType::Buff, GemModifier::Heal},
    {"ModGem_Effect_HealthSteal", BuffEffectType::GemEffectImprove, BuffType::Buff, GemModifier::HealthSteal},
    {"HP", BuffEffectType::Health},
    {"Health", BuffEffectType::Health},
    {"Permanent_Thorn", BuffEffectType::Thorns},
    {"EM_Score_Stipulation", BuffEffectType::MentorIncreaseScore},
    {"EM_Score_Showdown", BuffEffectType::MentorIncreaseScore},
    {"EM_Score_Feud", BuffEffectType::MentorIncreaseScore},
    {"EM_Currency", BuffEffectType::MentorIncreaseCurrency},
    {"RPS_Dmg", BuffEffectType::GemDamage},
    {"BattleSpeedUp", BuffEffectType::BattleSpeedUp},
};

}

BuffMeaning MeaningOf(std::string_view buffID)
{
    const bool percent = buffID.ends_with("_Perc");
    if (percent) buffID.remove_suffix(5);
    else if (buffID.ends_with("_Abs")) buffID.remove_suffix(4);
    for (const Row& row : kRows)
        if (row.id == buffID)
            return {row.effect, row.type, row.modifier, row.move, percent ? BuffParamType::Percent : BuffParamType::Absolute};
    return {};
}
