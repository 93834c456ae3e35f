#pragma once
#include "engine/core/Event.h"
#include "engine/core/Routine.h"

namespace Commands {

// One step of a presentation: it runs for as long as it needs and then says so. Groups put steps together.
//
//     auto reveal = New<Commands::SerialCommand>(List<Ptr<Commands::Command>>{
//         New<Commands::UITweenCommand>(showTween),
//         New<Commands::WaitCommand>(0.5f),
//         New<Commands::ActionCommand>(Bind(this, &BagScreen::ShowPrize))});
//     reveal->onComplete += Bind(this, &BagScreen::OnRevealed);
//     reveal->Start();
class Command : public Shared {
public:
    void Start(); // ignored while it is in progress
    virtual void SkipToEnd();
    virtual void Stop(); // it does not complete, and stays in progress
    bool InProgress() const { return inProgress; }

    Event<Ptr<Command>> onComplete;

protected:
    explicit Command(float seconds = 0) : seconds(seconds) {}
    virtual void Execute() = 0; // runs after the delay
    void Complete();
    void CancelDelay();

    // Groups own their steps, and a step does not own its group. So whatever a step waits for holds the outermost group:
    // the presentation lives while it can go on, and is freed with a routine or callback that is dropped.
    // Code that ends a wait early holds it meanwhile.
    Ptr<Command> Outermost();

    // For commands that run others. They hear of a step's end after the step's own listeners.
    void Run(const Ptr<Command>& subcommand);
    static void Detach(Command& subcommand);
    virtual void OnSubcommandComplete(Command& subcommand) {}

private:
    Routine Delay(Ptr<Command> keptAlive);

    const float seconds; // the delay, in game time
    bool inProgress = false;
    RoutineHandle waitRoutine;
    Weak<Command> m_group; // the one that waits for this step
};

}
