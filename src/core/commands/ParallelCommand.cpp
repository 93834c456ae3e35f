#include "core/commands/ParallelCommand.h"

namespace Commands {

void ParallelGroup::Execute()
{
    completeCount = 0;
    if (StepCount() == 0) return Complete();
    for (int i = 0; i < StepCount(); ++i) Run(Step(i));
}

void ParallelGroup::OnSubcommandComplete(Command&)
{
    if (++completeCount == StepCount()) Complete();
}

void ParallelGroup::Stop()
{
    if (!InProgress()) return;
    CancelDelay();
    for (int i = 0; i < StepCount(); ++i) {
        Detach(*Step(i));
        Step(i)->Stop();
    }
}

}
