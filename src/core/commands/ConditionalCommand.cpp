#include "core/commands/ConditionalCommand.h"

namespace Commands {

ConditionalCommand::ConditionalCommand(Function<bool> condition, Ptr<Command> onPassCommand, Ptr<Command> onFailCommand)
    : condition(std::move(condition)), onPassCommand(std::move(onPassCommand)), onFailCommand(std::move(onFailCommand))
{
}

void ConditionalCommand::Execute()
{
    activeCommand = Choose();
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
    const Ptr<Command> keptAlive = Outermost();
    if (activeCommand) return activeCommand->SkipToEnd(); // its end completes this one
    if (const Ptr<Command> chosen = Choose()) chosen->SkipToEnd();
    Complete();
}

void ConditionalCommand::Stop()
{
    if (activeCommand) activeCommand->Stop();
}

}
