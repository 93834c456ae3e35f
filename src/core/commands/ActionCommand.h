#pragma once
#include "core/commands/Command.h"

namespace Commands {

// Calls an action and completes at once. Skipping it calls the action, too.
class ActionCommand : public Command {
public:
    explicit ActionCommand(Callback<> action) : ActionCommand(0, std::move(action)) {}
    ActionCommand(float seconds, Callback<> action) : Command(seconds), action(std::move(action)) {}

private:
    void Execute() override
    {
        action();
        Complete();
    }

    Callback<> action;
};

}
