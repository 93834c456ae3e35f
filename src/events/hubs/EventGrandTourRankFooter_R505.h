#pragma once
#include "engine/scene/Component.h"

class Chapter_R46;

// The player's place in the qualification of a grand tour.
class EventGrandTourRankFooter_R505 : public Component {
    COMPONENT(EventGrandTourRankFooter_R505, Component)
public:
    void Populate(const Ptr<Chapter_R46>& qualificationRound);
};
