#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class OffersData;
class RBEEventData;

// The running contests in which a superstar who could come of this brings a bonus, or whose points pay for it. Each once.
List<Ptr<RBEEventData>> ContestsOf(const List<Ptr<OffersData>>& offers);
