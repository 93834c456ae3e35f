#pragma once
#include "engine/scene/Component.h"

// The belt of the superstar whom the hub shows, with its runes.
class RosterSuperStarBeltController : public Component {
    COMPONENT(RosterSuperStarBeltController, Component)
public:
    void Populate();
};
