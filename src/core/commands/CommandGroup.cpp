#include "core/commands/CommandGroup.h"

namespace Commands {

void CommandGroup::SkipToEnd()
{
    const Ptr<Command> keptAlive = Outermost();
    CancelDelay();
    for (int i = 0; i < StepCount(); ++i) {
        Detach(*Step(i));
        Step(i)->SkipToEnd();
    }
    Complete();
}

}
