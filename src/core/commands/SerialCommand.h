#pragma once
#include "core/commands/CommandGroup.h"

namespace Commands {

// Runs its steps one after the other; `completeCount` is the index of the one that is running.
class SerialGroup : public CommandGroup {
public:
    void Stop() override;
    void SkipToLastCommand(); // the last one then runs as usual

protected:
    using CommandGroup::CommandGroup;
    void Execute() override;
    void OnSubcommandComplete(Command& subcommand) override;

private:
    void RunNext();
};

template <class T>
using GenericSerialCommand = GroupOf<SerialGroup, T>;

class SerialCommand : public GenericSerialCommand<Command> {
public:
    using GroupOf::GroupOf;
};

}
