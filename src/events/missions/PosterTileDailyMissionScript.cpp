#include "events/missions/PosterTileDailyMissionScript.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PosterTileDailyMissionScript) {}

void PosterTileDailyMissionScript::Populate(const Ptr<RewardEntry>&) { NOT_BUILT(); }
void PosterTileDailyMissionScript::PopulateShard(const Ptr<RewardEntry>&) { NOT_BUILT(); }
