#include "core/commands/RoutineCommand.h"

#include "core/MainThread.h"

namespace Commands {

RoutineCommand::RoutineCommand(Function<Routine> createRoutine, Callback<> onSkipToEnd)
    : RoutineCommand(0, std::move(createRoutine), std::move(onSkipToEnd))
{
}

RoutineCommand::RoutineCommand(float seconds, Function<Routine> createRoutine, Callback<> onSkipToEnd)
    : Command(seconds), createRoutine(std::move(createRoutine)), onSkipToEnd(std::move(onSkipToEnd))
{
}

void RoutineCommand::Execute() { m_watching = MainThread::Instance()->StartRoutine(RunToCompletion(Outermost())); }

Routine RoutineCommand::RunToCompletion([[maybe_unused]] Ptr<Command> keptAlive)
{
    m_hasBegun = true;
    runningRoutine = MainThread::Instance()->StartRoutine(createRoutine());
    co_await runningRoutine;
    Complete();
}

void RoutineCommand::SkipToEnd()
{
    const Ptr<Command> keptAlive = Outermost();
    CancelDelay();
    if (onSkipToEnd) {
        Stop();
        onSkipToEnd();
    } else if (!m_hasBegun) {
        Execute();
    }
    m_watching.Stop(); // a routine that goes on must not complete the next run
    Complete();
}

void RoutineCommand::Stop()
{
    CancelDelay();
    m_watching.Stop();
    runningRoutine.Stop();
}

}
