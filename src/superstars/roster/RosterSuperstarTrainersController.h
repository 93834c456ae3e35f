#pragma once
#include "engine/scene/Component.h"

// The entourage of a superstar.
class RosterSuperstarTrainersController : public Component {
    COMPONENT(RosterSuperstarTrainersController, Component)
public:
    bool AnyTrainerUnset();
};
