#include "core/Commands.h"
#include "core/MainThread.h"
#include "engine/animation/Animator.h"
#include "engine/core/Reset.h"
#include "ui/UITweenController.h"

#include <unordered_map>

namespace Commands {

// The group that waits for each running step. A step that held its group itself would keep both for ever when a reload
// takes away what it waits for.
static std::unordered_map<const Command*, Ptr<Command>> s_groups;
static const OnReload s_reset([] { s_groups.clear(); });

// ---- Command

void Command::Start()
{
    if (inProgress) return;
    inProgress = true;
    if (seconds > 0) waitRoutine = MainThread::Instance()->StartRoutine(Delay());
    else Execute();
}

Routine Command::Delay()
{
    co_await Seconds(seconds);
    waitRoutine = nullptr;
    Execute();
}

void Command::CancelDelay()
{
    if (waitRoutine) waitRoutine.Stop();
    waitRoutine = nullptr;
}

void Command::SkipToEnd()
{
    CancelDelay();
    Execute();
}
void Command::Stop() { CancelDelay(); }

void Command::Complete()
{
    if (!inProgress) return;
    inProgress = false; // a listener may start it again
    const Ptr<Command> self = Self(this), group = Detach(*this);
    onComplete(self);
    if (group) group->OnSubcommandComplete(*this);
}

void Command::Run(const Ptr<Command>& subcommand)
{
    s_groups[subcommand.get()] = Self(this);
    subcommand->Start();
}

Ptr<Command> Command::Detach(const Command& subcommand)
{
    const auto waiting = s_groups.extract(&subcommand);
    return waiting ? waiting.mapped() : nullptr;
}

// ---- Single steps

void ActionCommand::Execute()
{
    action();
    Complete();
}

void WaitForEventCommand::Execute() { subscribe(Bind(this, &WaitForEventCommand::OnEvent)); }
void WaitForEventCommand::OnEvent()
{
    Ptr<Command> self = Self<Command>(this);
    unsubscribe(Bind(this, &WaitForEventCommand::OnEvent));
    Complete();
}
void WaitForEventCommand::SkipToEnd() { OnEvent(); }
void WaitForEventCommand::Stop() { unsubscribe(Bind(this, &WaitForEventCommand::OnEvent)); }

void RoutineCommand::Execute() { m_watching = MainThread::Instance()->StartRoutine(RunToCompletion()); }
Routine RoutineCommand::RunToCompletion()
{
    m_begun = true;
    runningRoutine = MainThread::Instance()->StartRoutine(createRoutine());
    co_await runningRoutine;
    Complete();
}
void RoutineCommand::SkipToEnd()
{
    const Ptr<Command> self = Self<Command>(this); // its routines may be all that holds it
    CancelDelay();
    if (onSkipToEnd) {
        Stop();
        onSkipToEnd();
    } else if (!m_begun) {
        Execute();
    }
    m_watching.Stop(); // a routine that goes on must not complete the next run
    Complete();
}
void RoutineCommand::Stop()
{
    CancelDelay();
    m_watching.Stop();
    runningRoutine.Stop();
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
    waitToFinishRoutine = MainThread::Instance()->StartRoutine(WaitToFinish());
}
Routine AnimatorCommand_R44::WaitToFinish()
{
    co_await Seconds(mClipLength);
    waitToFinishRoutine = nullptr;
    Leave(true);
    Complete();
}
void AnimatorCommand_R44::Leave(bool finished)
{
    CancelDelay();
    if (waitToFinishRoutine) waitToFinishRoutine.Stop();
    waitToFinishRoutine = nullptr;
    if (!mConfig.controller) return;
    mConfig.controller->SetComponentEnabled(false);
    if (finished && mConfig.disableOnFinish) mConfig.controller->GetObject().SetActive(false);
}
void AnimatorCommand_R44::SkipToEnd()
{
    Leave(true);
    Complete();
}
void AnimatorCommand_R44::Stop() { Leave(false); }

void UITweenCommand::Execute()
{
    if (tween) tween->PlayWithCallback(Bind(this, [](UITweenCommand& self) { self.Complete(); }));
    else Complete();
}
void UITweenCommand::SkipToEnd()
{
    CancelDelay();
    if (tween) {
        tween->Play();
        tween->ForceEnd();
    }
    Complete();
}
void UITweenCommand::Stop()
{
    CancelDelay();
    if (tween) tween->StopAndReset();
}

// ---- Commands of commands

void ConditionalCommand::Execute()
{
    activeCommand = condition() ? onPassCommand : onFailCommand;
    if (activeCommand) Run(activeCommand);
    else Complete();
}
void ConditionalCommand::OnSubcommandComplete(Command&)
{
    activeCommand = nullptr;
    Complete();
}
void ConditionalCommand::SkipToEnd()
{
    if (const Ptr<Command> active = activeCommand) return active->SkipToEnd(); // its end completes this one
    if (Ptr<Command> chosen = condition() ? onPassCommand : onFailCommand) chosen->SkipToEnd();
    Complete();
}
void ConditionalCommand::Stop()
{
    if (!activeCommand) return;
    Detach(*activeCommand);
    activeCommand->Stop();
}

void SerialCommand::Execute()
{
    completeCount = 0;
    if (commands.empty()) Complete();
    else Run(commands[0]);
}
void SerialCommand::OnSubcommandComplete(Command&)
{
    if (++completeCount == commands.Count()) Complete();
    else Run(commands[size_t(completeCount)]);
}
void SerialCommand::SkipToEnd()
{
    CancelDelay();
    for (const Ptr<Command>& command : commands) {
        Detach(*command);
        command->SkipToEnd();
    }
    Complete();
}
void SerialCommand::Stop()
{
    if (!InProgress()) return;
    CancelDelay();
    if (completeCount >= commands.Count()) return;
    Detach(*commands[size_t(completeCount)]);
    commands[size_t(completeCount)]->Stop();
}
void SerialCommand::SkipToLastCommand()
{
    CancelDelay();
    if (completeCount >= commands.Count()) return;
    Detach(*commands[size_t(completeCount)]);
    for (; completeCount < commands.Count() - 1; ++completeCount) commands[size_t(completeCount)]->SkipToEnd();
    Run(commands.back());
}

void ParallelCommand::Execute()
{
    completeCount = 0;
    if (commands.empty()) return Complete();
    for (const Ptr<Command>& command : commands) Run(command);
}
void ParallelCommand::OnSubcommandComplete(Command&)
{
    if (++completeCount == commands.Count()) Complete();
}
void ParallelCommand::SkipToEnd()
{
    CancelDelay();
    for (const Ptr<Command>& command : commands) {
        Detach(*command);
        command->SkipToEnd();
    }
    Complete();
}
void ParallelCommand::Stop()
{
    if (!InProgress()) return;
    CancelDelay();
    for (const Ptr<Command>& command : commands) {
        Detach(*command);
        command->Stop();
    }
}

}
