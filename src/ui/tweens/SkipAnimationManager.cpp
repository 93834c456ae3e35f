#include "ui/tweens/SkipAnimationManager.h"

#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "ui/TemplateParts.h"

DESCRIBE(SkipAnimationManager)
{
    FIELDS(panel)
    BUTTONS(OnClickSkipAnimation)
}

void SkipAnimationManager::OnFirstFrame()
{
    SceneManager::KeepThroughLoads(GetObject().GetRoot());
    Switch(panel, false);
}

void SkipAnimationManager::EnableSkipAnimation(Callback<> onSkip)
{
    onSkipAnimationClick = std::move(onSkip);
    _shouldCheckInput = true;
}

void SkipAnimationManager::DisableSkipAnimation()
{
    onSkipAnimationClick = nullptr;
    _shouldCheckInput = false;
}

void SkipAnimationManager::OnFrame()
{
    if (!_shouldCheckInput) return;
    const bool pressed = Input::Touches().Any([](const Touch& touch) { return touch.phase == TouchPhase::Began; });
    if (pressed) OnClickSkipAnimation();
}

void SkipAnimationManager::OnClickSkipAnimation()
{
    const Callback<> skip = onSkipAnimationClick;
    DisableSkipAnimation(); // the call may enable it again
    skip();
}
