#pragma once
#include "core/commands/Command.h"

namespace Commands {

// Waits for an event outside the presentation.
class WaitForEventCommand : public Command {
public:
    using Subscription = Callback<const Callback<>&>; // adds the listener to the event, or removes it

    WaitForEventCommand(Subscription subscribe, Subscription unsubscribe);
    void SkipToEnd() override;
    void Stop() override;

private:
    void Execute() override;
    Callback<> MakeListener();

    Subscription subscribe, unsubscribe;
};

}
