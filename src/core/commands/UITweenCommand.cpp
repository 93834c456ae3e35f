#include "core/commands/UITweenCommand.h"

#include "ui/tweens/UITweenController.h"

namespace Commands {

void UITweenCommand::Execute()
{
    if (!tween) return Complete();
    tween->PlayWithCallback(Bind(this, [keptAlive = Outermost()](UITweenCommand& self) { self.Complete(); }));
}

void UITweenCommand::SkipToEnd()
{
    const Ptr<Command> keptAlive = Outermost();
    CancelDelay();
    if (tween) {
        tween->Play();
        tween->ForceEnd();
    }
    Complete();
}

void UITweenCommand::Stop()
{
    CancelDelay();
    if (tween) tween->StopAndReset();
}

}
