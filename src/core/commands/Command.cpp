#include "core/commands/Command.h"

#include "core/MainThread.h"

namespace Commands {

void Command::Start()
{
    if (inProgress) return;
    inProgress = true;
    const Ptr<Command> keptAlive = Outermost();
    if (seconds > 0) waitRoutine = MainThread::Instance()->StartRoutine(Delay(keptAlive));
    else Execute();
}

Routine Command::Delay([[maybe_unused]] Ptr<Command> keptAlive)
{
    co_await Seconds(seconds);
    waitRoutine = nullptr;
    Execute();
}

void Command::CancelDelay() { std::exchange(waitRoutine, nullptr).Stop(); }

void Command::SkipToEnd()
{
    const Ptr<Command> keptAlive = Outermost();
    CancelDelay();
    Execute();
}

void Command::Stop() { CancelDelay(); }

void Command::Complete()
{
    if (!inProgress) return;
    inProgress = false; // a listener may start it again
    const Ptr<Command> keptAlive = Outermost();
    const Ptr<Command> group = std::exchange(m_group, {}).Lock();
    onComplete(Self(this));
    if (group) group->OnSubcommandComplete(*this);
}

Ptr<Command> Command::Outermost()
{
    const Ptr<Command> group = m_group.Lock();
    return group ? group->Outermost() : Self(this);
}

void Command::Run(const Ptr<Command>& subcommand)
{
    subcommand->m_group = Self(this);
    subcommand->Start();
}

void Command::Detach(Command& subcommand) { subcommand.m_group = {}; }

}
