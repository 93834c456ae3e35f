#include "ui/effects/FX_RandomControl.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Find.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FX_RandomControl)
{
    FIELDS(mMaskImage, MaskComponent, obj1, obj2, maskHideTime, randomMin, randomMax, UseSeparateMaskImage, ForceDisableGlimmer, SlideTween)
}

void FX_RandomControl::OnFirstFrame()
{
    if (!mMaskImage) mMaskImage = GetComponent<Image>();
    if (!MaskComponent) MaskComponent = GetComponent<Mask>();
    if (!obj1) obj1 = FindBelow(GetObject(), "Glimmer");
    if (!obj2) obj2 = FindBelow(GetObject(), "Particle");
    if (const Ref<Animator> animator = SlideTween ? GetComponentBelow<Animator>() : nullptr) animator->SetComponentEnabled(false);
    ForceDisableGlimmer = true;
}

void FX_RandomControl::OnFrame()
{
    if (ForceDisableGlimmer == mGlimmerHidden) return;
    Show(!ForceDisableGlimmer);
    if (!ForceDisableGlimmer) OnFirstFrame();
}

void FX_RandomControl::Show(bool shown)
{
    mGlimmerHidden = !shown;
    for (const Ref<SceneObject>& child : GetObject().Children()) child->SetActive(shown);
    if (MaskComponent) MaskComponent->SetComponentEnabled(shown);
    if (UseSeparateMaskImage && mMaskImage) mMaskImage->SetComponentEnabled(shown);
}
