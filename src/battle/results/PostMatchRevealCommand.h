#pragma once
#include "core/commands/SerialCommand.h"

// How one reveal is played, step by step. A tap leads behind the next step that is a stop.
class PostMatchRevealCommand : public Commands::SerialCommand {
public:
    PostMatchRevealCommand() : SerialCommand(List<Ptr<Commands::Command>>()) {}

    // Ignored once it runs.
    void Add(Ptr<Commands::Command> command, bool isNextSkipPoint = false);
    void SkipToNext();
    bool IsEmpty() const { return commands.empty(); }

private:
    List<bool> skipPoints; // one for each step
};
