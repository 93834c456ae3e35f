#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

class AnimationClip;
class Animator;

// For what a tap cuts short.
namespace AnimatorExtension {
Ptr<AnimationClip> GetCurrentPlayingAnimationClip(const Animator& animator); // none while it is switched off
void FinishCurrentPlayingAnimation(Animator& animator);                      // it stands at its end
}
