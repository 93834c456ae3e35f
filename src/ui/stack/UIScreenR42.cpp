#include "ui/stack/UIScreenR42.h"

#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "ui/TemplateParts.h"

DESCRIBE(UIScreenR42)
{
    FIELDS(transitionAnimator)
    OPTIONAL_FIELDS(activeTargetsOnShow)
    OPERATIONS(InroCallback, OutroCallback)
}

DESCRIBE(UIScreenLeftToRight)
{
    AFTER("IN_L_to_R", InroCallback);
    AFTER("OUT_R_to_L", OutroCallback);
}

DESCRIBE(UIScreenRightToLeft)
{
    AFTER("IN_R_to_L", InroCallback);
    AFTER("OUT_L_to_R", OutroCallback);
}

DESCRIBE(UIScreenUpToDown)
{
    AFTER("IN_U_to_D", InroCallback);
    AFTER("OUT_D_to_U", OutroCallback);
}

void UIScreenR42::PostTween()
{
    for (const Ref<SceneObject>& target : activeTargetsOnShow) Switch(target, true);
}

bool UIScreenR42::RunIntroWithCallback(Callback<> done)
{
    if (!transitionAnimator) return false;
    introCallback = std::move(done);
    transitionAnimator->Play(AnimInName());
    return true;
}

bool UIScreenR42::RunOutroWithCallback(Callback<> done)
{
    if (!transitionAnimator) return false;
    outroCallback = std::move(done);
    transitionAnimator->Play(AnimOutName());
    return true;
}

void UIScreenR42::InroCallback() { introCallback(); }
void UIScreenR42::OutroCallback() { outroCallback(); }
