#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class RBEMilestoneEntry;

// Milestones that were claimed may bring offers to the home.
void OfferForMilestones(const List<Ptr<RBEMilestoneEntry>>& claimed);
