#include "events/DailyMissionTiles.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PosterTileDailyMissionScript) {}
DESCRIBE(TokenTileDailyMissionScript) {}
DESCRIBE(CurrencyTileDailyMissionScript) {}

void PosterTileDailyMissionScript::Populate(const Ptr<RewardEntry>&) { NOT_BUILT(); }
void PosterTileDailyMissionScript::PopulateShard(const Ptr<RewardEntry>&) { NOT_BUILT(); }
void TokenTileDailyMissionScript::Populate(const Ptr<TokenData>&, int) { NOT_BUILT(); }
void TokenTileDailyMissionScript::ShowItemPopup(Ref<TokenTileDailyMissionScript>) { NOT_BUILT(); }
void CurrencyTileDailyMissionScript::Populate(const Ptr<RewardEntry>&) { NOT_BUILT(); }
void CurrencyTileDailyMissionScript::OnClickDefault(Ref<CurrencyTileDailyMissionScript>) { NOT_BUILT(); }
