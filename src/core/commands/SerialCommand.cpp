#include "core/commands/SerialCommand.h"

namespace Commands {

void SerialGroup::Execute()
{
    completeCount = 0;
    RunNext();
}

void SerialGroup::OnSubcommandComplete(Command&)
{
    ++completeCount;
    RunNext();
}

void SerialGroup::RunNext()
{
    if (completeCount < StepCount()) Run(Step(completeCount));
    else Complete();
}

void SerialGroup::Stop()
{
    if (!InProgress()) return;
    CancelDelay();
    if (completeCount >= StepCount()) return;
    Detach(*Step(completeCount));
    Step(completeCount)->Stop();
}

void SerialGroup::SkipToLastCommand()
{
    const Ptr<Command> keptAlive = Outermost();
    CancelDelay();
    if (completeCount >= StepCount()) return;
    Detach(*Step(completeCount));
    for (; completeCount < StepCount() - 1; ++completeCount) Step(completeCount)->SkipToEnd();
    RunNext();
}

}
