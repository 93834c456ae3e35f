#include "core/commands/WaitForEventCommand.h"

namespace Commands {

WaitForEventCommand::WaitForEventCommand(Subscription subscribe, Subscription unsubscribe)
    : subscribe(std::move(subscribe)), unsubscribe(std::move(unsubscribe))
{
}

// All listeners made here are equal, so a new one removes the one that was added.
Callback<> WaitForEventCommand::MakeListener()
{
    return Bind(this, [keptAlive = Outermost()](WaitForEventCommand& self) { self.SkipToEnd(); });
}

void WaitForEventCommand::Execute() { subscribe(MakeListener()); }

void WaitForEventCommand::SkipToEnd()
{
    const Ptr<Command> keptAlive = Outermost();
    Stop();
    Complete();
}

void WaitForEventCommand::Stop() { unsubscribe(MakeListener()); }

}
