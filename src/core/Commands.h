#pragma once
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

class Animator;
class UITweenController;

// Presentations of many steps: each step is a command that runs for as long as it needs and then says so.
//
//     auto reveal = New<Commands::SerialCommand>(List<Ptr<Commands::Command>>{
//         New<Commands::UITweenCommand>(showTween),
//         New<Commands::WaitCommand>(0.5f),
//         New<Commands::ActionCommand>(Bind(this, &BagScreen::ShowPrize))});
//     reveal->onComplete += Bind(this, &BagScreen::OnRevealed);
//     reveal->Start();
namespace Commands {

class Command : public Shared {
public:
    void Start(); // again only after it has completed
    virtual void SkipToEnd();
    virtual void Stop(); // it never completes then, and stays in progress for good
    bool InProgress() const { return inProgress; }

    Event<Ptr<Command>> onComplete;

protected:
    explicit Command(float seconds = 0) : seconds(seconds) {}
    virtual void Execute() = 0; // after the delay
    void Complete();
    void CancelDelay();

    // A command that runs others hears of their end after their listeners; it lives as long as they run,
    // or until the game is reloaded.
    void Run(const Ptr<Command>& subcommand);
    static Ptr<Command> Detach(const Command& subcommand); // answers the group that has waited for it
    virtual void OnSubcommandComplete(Command& subcommand) {}

private:
    Routine Delay();

    const float seconds; // of game time, before it begins
    bool inProgress = false;
    RoutineHandle waitRoutine;
};

class ActionCommand : public Command {
public:
    explicit ActionCommand(Callback<> action) : ActionCommand(0, std::move(action)) {}
    ActionCommand(float seconds, Callback<> action) : Command(seconds), action(std::move(action)) {}

private:
    void Execute() override;
    Callback<> action;
};

class WaitCommand : public Command {
public:
    explicit WaitCommand(float seconds) : Command(seconds) {}

private:
    void Execute() override { Complete(); }
};

// Waits for something outside to call back.
class WaitForEventCommand : public Command {
public:
    using Subscription = Callback<const Callback<>&>;
    WaitForEventCommand(Subscription subscribe, Subscription unsubscribe)
        : subscribe(std::move(subscribe)), unsubscribe(std::move(unsubscribe))
    {
    }
    void SkipToEnd() override;
    void Stop() override;

private:
    void Execute() override;
    void OnEvent();
    Subscription subscribe, unsubscribe;
};

class ConditionalCommand : public Command {
public:
    ConditionalCommand(Function<bool> condition, Ptr<Command> onPassCommand, Ptr<Command> onFailCommand = nullptr)
        : condition(std::move(condition)), onPassCommand(std::move(onPassCommand)), onFailCommand(std::move(onFailCommand))
    {
    }
    void SkipToEnd() override;
    void Stop() override;

private:
    void Execute() override;
    void OnSubcommandComplete(Command& subcommand) override;
    Function<bool> condition;
    Ptr<Command> onPassCommand, onFailCommand, activeCommand;
};

// One after the other.
class SerialCommand : public Command {
public:
    explicit SerialCommand(List<Ptr<Command>> commands) : SerialCommand(0, std::move(commands)) {}
    SerialCommand(float seconds, List<Ptr<Command>> commands) : Command(seconds), commands(std::move(commands)) {}
    void SkipToEnd() override; // the effects of those that have finished happen again
    void Stop() override;
    void SkipToLastCommand(); // which then runs as usual

protected:
    void Execute() override;
    void OnSubcommandComplete(Command& subcommand) override;
    List<Ptr<Command>> commands;

private:
    int completeCount = 0; // also the place of the one that runs
};

// All together.
class ParallelCommand : public Command {
public:
    explicit ParallelCommand(List<Ptr<Command>> commands) : ParallelCommand(0, std::move(commands)) {}
    ParallelCommand(float seconds, List<Ptr<Command>> commands) : Command(seconds), commands(std::move(commands)) {}
    void SkipToEnd() override;
    void Stop() override;

private:
    void Execute() override;
    void OnSubcommandComplete(Command& subcommand) override;
    List<Ptr<Command>> commands;
    int completeCount = 0;
};

class RoutineCommand : public Command {
public:
    explicit RoutineCommand(Function<Routine> createRoutine, Callback<> onSkipToEnd = nullptr)
        : RoutineCommand(0, std::move(createRoutine), std::move(onSkipToEnd))
    {
    }
    RoutineCommand(float seconds, Function<Routine> createRoutine, Callback<> onSkipToEnd = nullptr)
        : Command(seconds), createRoutine(std::move(createRoutine)), onSkipToEnd(std::move(onSkipToEnd))
    {
    }
    void SkipToEnd() override; // stops the routine only if there is something to do in its place
    void Stop() override;

private:
    void Execute() override;
    Routine RunToCompletion();
    Function<Routine> createRoutine;
    Callback<> onSkipToEnd;
    RoutineHandle runningRoutine;
    RoutineHandle m_watching; // completes the command when that one ends
    bool m_begun = false;
};

struct AnimatorCommandConfig {
    Ref<Animator> controller;
    std::string stateName, clipName; // the length of the clip is the length of the command
    int layerIndex = 0;
    bool enableOnStart = false, disableOnFinish = false;
    float GetClipLength() const;
};

class AnimatorCommand_R44 : public Command {
public:
    explicit AnimatorCommand_R44(AnimatorCommandConfig config) : AnimatorCommand_R44(0, std::move(config)) {}
    AnimatorCommand_R44(float seconds, AnimatorCommandConfig config);
    void SkipToEnd() override;
    void Stop() override;

private:
    void Execute() override;
    Routine WaitToFinish();
    void Leave(bool finished);
    AnimatorCommandConfig mConfig;
    float mClipLength = 0;
    RoutineHandle waitToFinishRoutine;
};

class UITweenCommand : public Command {
public:
    explicit UITweenCommand(const Ref<UITweenController>& tween) : UITweenCommand(0, tween) {}
    UITweenCommand(float seconds, const Ref<UITweenController>& tween) : Command(seconds), tween(tween) {}
    void SkipToEnd() override;
    void Stop() override;

private:
    void Execute() override;
    Ref<UITweenController> tween;
};

}
