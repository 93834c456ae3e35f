#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"

class FightCard;

namespace Jump {

Routine ToFightCard(Ptr<FightCard> card); // to its line-up, and on to its map if a match can be fought there

} // namespace Jump
