#pragma once
#include "core/commands/CommandGroup.h"

namespace Commands {

// Runs its steps together and completes with the last of them.
class ParallelGroup : public CommandGroup {
public:
    void Stop() override;

protected:
    using CommandGroup::CommandGroup;
    void Execute() override;
    void OnSubcommandComplete(Command& subcommand) override;
};

template <class T>
using GenericParallelCommand = GroupOf<ParallelGroup, T>;

class ParallelCommand : public GenericParallelCommand<Command> {
public:
    using GroupOf::GroupOf;
};

}
