#include "battle/hud/SCGGemController.h"

#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(SCGGemController) { FIELDS(scgCountdownLabel, scgLockIcon, scgLockIconSprite, scgLockIconOppSprite, scgLabelAnimator) }

void SCGGemController::SetSCGCountdownLabel(const std::string& text) { Write(scgCountdownLabel, text); }

void SCGGemController::StartCountdownLabelAnim()
{
    if (scgLabelAnimator) scgLabelAnimator->SetTrigger("StartCountdownLabel");
}

void SCGGemController::HideCountdownLabel() { Switch(scgCountdownLabel, false); }

void SCGGemController::SetOwner(int ownerIndex)
{
    if (scgLockIcon) scgLockIcon->SetSprite(ownerIndex == 0 ? scgLockIconSprite : scgLockIconOppSprite);
}
