#pragma once
#include "core/commands/ActionCommand.h"
#include "core/commands/ConditionalCommand.h"
#include "core/commands/ParallelCommand.h"
#include "core/commands/RoutineCommand.h"
#include "core/commands/SerialCommand.h"
#include "core/commands/UITweenCommand.h"
#include "core/commands/WaitCommand.h"

// The steps of which presentations are made, in few words:
//
//     reveal->Add(Together({Play(showTween), Play(panel.flashUpTween(), 0.3f)}));
//     reveal->Add(Wait(1), /*isNextSkipPoint=*/true);
namespace Commands::Steps {

using Step = Ptr<Command>;

inline Step Act(Callback<> action, float after = 0) { return New<ActionCommand>(after, std::move(action)); }
inline Step Play(const Ref<UITweenController>& tween, float after = 0) { return New<UITweenCommand>(after, tween); }
inline Step Wait(float seconds) { return New<WaitCommand>(seconds); }
inline Step Together(List<Step> steps, float after = 0) { return New<ParallelCommand>(after, std::move(steps)); }
inline Step InOrder(List<Step> steps) { return New<SerialCommand>(std::move(steps)); }
inline Step When(Function<bool> condition, Step then) { return New<ConditionalCommand>(std::move(condition), std::move(then)); }
inline Step Walk(Function<Routine> routine, Callback<> skipped) { return New<RoutineCommand>(std::move(routine), std::move(skipped)); }

}
