#pragma once
#include "core/commands/Command.h"

namespace Commands {

// Runs one of two commands, chosen when its turn comes. Without `onFailCommand` a false condition completes it at once.
class ConditionalCommand : public Command {
public:
    ConditionalCommand(Function<bool> condition, Ptr<Command> onPassCommand, Ptr<Command> onFailCommand = nullptr);
    void SkipToEnd() override;
    void Stop() override;

private:
    void Execute() override;
    void OnSubcommandComplete(Command& subcommand) override;
    Ptr<Command> Choose() const { return condition() ? onPassCommand : onFailCommand; }

    Function<bool> condition;
    Ptr<Command> onPassCommand, onFailCommand, activeCommand;
};

}
