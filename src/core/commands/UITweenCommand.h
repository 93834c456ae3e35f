#pragma once
#include "core/commands/Command.h"

class UITweenController;

namespace Commands {

// Plays a group of tweens with its sounds. Without the group it completes at once.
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
