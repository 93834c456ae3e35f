#pragma once
#include "engine/scene/Component.h"

// One place in the line-up for a tournament.
class PVPOffensiveSSSlot : public Component {
    COMPONENT(PVPOffensiveSSSlot, Component)
public:
    static inline int SelectedSlot = 0; // for which the player is choosing
    int Slot = 0;
};
