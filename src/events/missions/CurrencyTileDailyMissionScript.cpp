#include "events/missions/CurrencyTileDailyMissionScript.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(CurrencyTileDailyMissionScript) {}

void CurrencyTileDailyMissionScript::Populate(const Ptr<RewardEntry>&) { NOT_BUILT(); }
void CurrencyTileDailyMissionScript::OnClickDefault(Ref<CurrencyTileDailyMissionScript>) { NOT_BUILT(); }
