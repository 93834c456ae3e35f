#include "battle/results/PostMatchRevealCommand.h"

void PostMatchRevealCommand::Add(Ptr<Commands::Command> command, bool isNextSkipPoint)
{
    if (InProgress()) return;
    commands.Add(std::move(command));
    skipPoints.Add(isNextSkipPoint);
}

void PostMatchRevealCommand::SkipToNext()
{
    if (!InProgress() || completeCount >= StepCount()) return;
    const Ptr<Command> keptAlive = Outermost();
    for (; completeCount < StepCount(); ++completeCount) {
        const Ptr<Command> step = Step(completeCount);
        Detach(*step); // its end is told below, once
        step->SkipToEnd();
        if (skipPoints[size_t(completeCount)]) return OnSubcommandComplete(*step);
    }
    Complete();
}
