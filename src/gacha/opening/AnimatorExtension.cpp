#include "gacha/opening/AnimatorExtension.h"

#include "engine/animation/Animator.h"

Ptr<AnimationClip> AnimatorExtension::GetCurrentPlayingAnimationClip(const Animator& animator)
{
    const List<Ptr<AnimationClip>> clips = animator.IsComponentEnabled() ? animator.GetPlayingClips() : List<Ptr<AnimationClip>>();
    return clips.empty() ? nullptr : clips[0];
}

void AnimatorExtension::FinishCurrentPlayingAnimation(Animator& animator)
{
    const bool wasEnabled = animator.IsComponentEnabled();
    animator.SetComponentEnabled(true);
    if (!GetCurrentPlayingAnimationClip(animator)) return;
    animator.Play(animator.GetStateName(), 0, 1);
    animator.SetComponentEnabled(wasEnabled);
}
