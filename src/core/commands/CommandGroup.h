#pragma once
#include "core/commands/Command.h"

namespace Commands {

// What serial and parallel groups have in common, whatever the class of their steps.
class CommandGroup : public Command {
public:
    void SkipToEnd() override; // skips every step, so the effects of the finished ones happen again

protected:
    using Command::Command;
    virtual int StepCount() const = 0;
    virtual Ptr<Command> Step(int index) const = 0;

    int completeCount = 0;
};

// Gives a kind of group its list of steps, which are of class T.
template <class Group, class T>
class GroupOf : public Group {
public:
    explicit GroupOf(List<Ptr<T>> commands) : GroupOf(0, std::move(commands)) {}
    GroupOf(float seconds, List<Ptr<T>> commands) : Group(seconds), commands(std::move(commands)) {}

protected:
    int StepCount() const override { return commands.Count(); }
    Ptr<Command> Step(int index) const override { return commands[size_t(index)]; }

    List<Ptr<T>> commands;
};

}
