#include "core/commands/RevealCommand.h"

namespace Commands {

// ---- One reveal

void RevealCommand::Add(Ptr<Command> command, bool isNextSkipPoint)
{
    if (InProgress()) return;
    commands.Add(std::move(command));
    skipPoints.Add(isNextSkipPoint);
}

void RevealCommand::SkipToNext()
{
    if (!InProgress() || completeCount >= StepCount()) return;
    const Ptr<Command> keptAlive = Outermost();
    for (; completeCount < StepCount(); ++completeCount) {
        const Ptr<Command> step = Step(completeCount);
        Detach(*step); // its end is told below, once
        step->SkipToEnd();
        if (skipPoints[size_t(completeCount)]) return OnSubcommandComplete(*step);
    }
    Complete();
}

// ---- All of them

RevealFlow::RevealFlow(List<Ptr<RevealCommand>> reveals) : GroupOf(std::move(reveals))
{
    for (const Ptr<RevealCommand>& reveal : commands) m_given.Add(reveal.get());
}

void RevealFlow::InsertCommand(int index, Ptr<RevealCommand> reveal)
{
    commands.insert(commands.begin() + index, std::move(reveal));
    if (completeCount >= index) ++completeCount;
}

void RevealFlow::OnSubcommandComplete(Command& reveal)
{
    if (m_given.Contains(&reveal)) onCommandComplete(reveal);
    GroupOf::OnSubcommandComplete(reveal);
}

void RevealFlow::onCommandComplete(const Command& reveal)
{
    if (&reveal == commands.front().get() && showSkipAllButton.HasListeners()) return showSkipAllButton();
    if (commands.size() >= 2 && &reveal == commands[commands.size() - 2].get()) AnnounceSummary();
}

void RevealFlow::SkipToNextInCurrentReveal()
{
    if (completeCount < StepCount()) Ptr<RevealCommand>(commands[size_t(completeCount)])->SkipToNext();
}

void RevealFlow::SkipToSummary()
{
    if (HasReachedSummary()) return;
    const Ptr<Command> keptAlive = Outermost();
    // The list grows meanwhile: a reveal whose template is loaded on demand inserts its steps behind itself.
    for (; completeCount < StepCount() - 1; ++completeCount) {
        const Ptr<RevealCommand> reveal = commands[size_t(completeCount)];
        Detach(*reveal);
        reveal->SkipToEnd();
    }
    Run(commands.back());
    AnnounceSummary();
}

}
