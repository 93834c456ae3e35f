#pragma once
#include "core/commands/SerialCommand.h"

namespace Commands {

// How one reveal is played, step by step. A tap leads behind the next step that is a stop.
class RevealCommand : public SerialCommand {
public:
    RevealCommand() : SerialCommand(List<Ptr<Command>>()) {}

    // Ignored once it runs.
    void Add(Ptr<Command> command, bool isNextSkipPoint = false);
    void SkipToNext();
    bool IsEmpty() const { return commands.empty(); }

private:
    List<bool> skipPoints; // one for each step
};

// Plays reveals one after the other; the last one is the summary. Reveals may be added while it runs.
class RevealFlow : public GenericSerialCommand<RevealCommand> {
public:
    explicit RevealFlow(List<Ptr<RevealCommand>> reveals);

    int GetCompleteCount() const { return completeCount; } // the index of the reveal that runs
    int GetNumberOfCommands() const { return StepCount(); }
    void InsertCommand(int index, Ptr<RevealCommand> reveal);
    void SkipToNextInCurrentReveal();
    void SkipToSummary();
    bool HasReachedSummary() const { return completeCount >= StepCount() - 1; }

    Event<> showSkipAllButton;  // the opening is over
    Event<> showSummaryButtons; // the summary comes

protected:
    virtual void AnnounceSummary() { showSummaryButtons(); }

private:
    void OnSubcommandComplete(Command& reveal) override;
    void onCommandComplete(const Command& reveal);

    List<const Command*> m_given; // not those that were inserted later
};

}
