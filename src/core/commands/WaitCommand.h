#pragma once
#include "core/commands/Command.h"

namespace Commands {

// Lets game time pass.
class WaitCommand : public Command {
public:
    explicit WaitCommand(float seconds) : Command(seconds) {}

private:
    void Execute() override { Complete(); }
};

}
