#pragma once
#include "core/commands/ActionCommand.h"
#include "core/commands/ConditionalCommand.h"
#include "core/commands/ParallelCommand.h"
#include "core/commands/RoutineCommand.h"
#include "core/commands/SerialCommand.h"
#include "core/commands/UITweenCommand.h"
#include "core/commands/WaitCommand.h"

// The steps of which reveals are made, in few words:
//
//     reveal->Add(Together({Play(showTween), Play(panel.flashUpTween(), 0.3f)}));
//     reveal->Add(Wait(1), /*isNextSkipPoint=*/true);
namespace PostMatchSteps {

using Step = Ptr<Commands::Command>;

inline Step Act(Callback<> action, float after = 0) { return New<Commands::ActionCommand>(after, std::move(action)); }
inline Step Play(const Ref<UITweenController>& tween, float after = 0) { return New<Commands::UITweenCommand>(after, tween); }
inline Step Wait(float seconds) { return New<Commands::WaitCommand>(seconds); }
inline Step Together(List<Step> steps, float after = 0) { return New<Commands::ParallelCommand>(after, std::move(steps)); }
inline Step InOrder(List<Step> steps) { return New<Commands::SerialCommand>(std::move(steps)); }
inline Step When(Function<bool> condition, Step then) { return New<Commands::ConditionalCommand>(std::move(condition), std::move(then)); }
inline Step Walk(Function<Routine> routine, Callback<> skipped)
{
    return New<Commands::RoutineCommand>(std::move(routine), std::move(skipped));
}

}
