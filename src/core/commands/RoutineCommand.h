#pragma once
#include "core/commands/Command.h"

namespace Commands {

// Runs a routine and completes when that has ended.
class RoutineCommand : public Command {
public:
    explicit RoutineCommand(Function<Routine> createRoutine, Callback<> onSkipToEnd = nullptr);
    RoutineCommand(float seconds, Function<Routine> createRoutine, Callback<> onSkipToEnd = nullptr);
    void SkipToEnd() override; // calls `onSkipToEnd` in place of the rest of the routine; without one the routine goes on
    void Stop() override;

private:
    void Execute() override;
    Routine RunToCompletion(Ptr<Command> keptAlive);

    Function<Routine> createRoutine;
    Callback<> onSkipToEnd;
    RoutineHandle runningRoutine;
    RoutineHandle m_watching; // completes the command when that routine ends
    bool m_hasBegun = false;
};

}
