#include "battle/hud/BossShield_R53.h"

#include "battle/session/StepFields.h"
#include "engine/animation/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/TemplateParts.h"

DESCRIBE(BossShieldVFXScript) { FIELDS(animator, bossShieldIconVFX, bossShieldApplied, bossShieldBroken) }

void BossShield_R53::UpdateData(const std::string& data)
{
    const StepFields fields(data);
    maxHP = fields.Int(0);
    currentHP = fields.Int(1);
    gemType = GemType(fields.Int(2));
    damageType = BossShieldType(fields.Int(3));
    turnCount = fields.Int(4);
    shouldShowShieldVFX = fields.Flag(5);
    ID = fields.Text(6);
}

void BossShieldVFXScript::Display(bool applied, std::string_view state)
{
    if (bossShieldApplied) bossShieldApplied->SetAlpha(applied ? 1 : 0);
    if (bossShieldBroken) bossShieldBroken->SetAlpha(applied ? 0 : 1);
    Switch(bossShieldIconVFX, true);
    if (animator) animator->Play(state);
}
