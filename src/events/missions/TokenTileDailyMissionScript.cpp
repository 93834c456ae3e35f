#include "events/missions/TokenTileDailyMissionScript.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(TokenTileDailyMissionScript) {}

void TokenTileDailyMissionScript::Populate(const Ptr<TokenData>&, int) { NOT_BUILT(); }
void TokenTileDailyMissionScript::ShowItemPopup(Ref<TokenTileDailyMissionScript>) { NOT_BUILT(); }
