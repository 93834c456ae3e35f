#pragma once
#include "battle/results/PostMatchRevealCommand.h"
#include "engine/scene/Component.h"

class PostMatchController_r16;

// One thing that the panel after a match shows: the outcome, a reward, the summary. It sits in the panel's templates, one of each
// class, and must be active there; what it shows lies below it, switched off.
class PostMatchReveal : public Component {
    COMPONENT(PostMatchReveal, Component)
public:
    // A new presentation each time; an empty one when there is nothing to show. Its steps may run twice: who skips a group
    // skips those that have run as well.
    virtual Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) = 0;
};
