#include "core/commands/AnimatorCommand_R44.h"

#include "core/MainThread.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"

namespace Commands {

DESCRIBE(AnimatorCommandConfig)
{
    FIELDS(controller, stateName, clipName)
    OPTIONAL_FIELDS(layerIndex, enableOnStart, disableOnFinish)
}

float AnimatorCommandConfig::GetClipLength() const { return controller->GetClipLength(clipName); }

AnimatorCommand_R44::AnimatorCommand_R44(float seconds, AnimatorCommandConfig config) : Command(seconds), mConfig(std::move(config))
{
    if (mConfig.controller) mClipLength = mConfig.GetClipLength();
}

void AnimatorCommand_R44::Execute()
{
    if (!mConfig.controller) return Complete();
    Animator& animator = *mConfig.controller;
    if (mConfig.enableOnStart) animator.GetObject().SetActive(true);
    animator.SetComponentEnabled(true);
    animator.Play(mConfig.stateName, mConfig.layerIndex);
    waitToFinishRoutine = MainThread::Instance()->StartRoutine(WaitToFinish(Outermost()));
}

Routine AnimatorCommand_R44::WaitToFinish([[maybe_unused]] Ptr<Command> keptAlive)
{
    co_await Seconds(mClipLength);
    waitToFinishRoutine = nullptr;
    SkipToEnd();
}

void AnimatorCommand_R44::SkipToEnd()
{
    const Ptr<Command> keptAlive = Outermost();
    Stop();
    if (mConfig.controller && mConfig.disableOnFinish) mConfig.controller->GetObject().SetActive(false);
    Complete();
}

void AnimatorCommand_R44::Stop()
{
    CancelDelay();
    waitToFinishRoutine.Stop();
    if (mConfig.controller) mConfig.controller->SetComponentEnabled(false);
}

}
