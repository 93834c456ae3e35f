#include "pvp/VersusShopBagModalTile_R36.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(VersusShopBagModalTile_R36) {}

void VersusShopBagModalTile_R36::Populate(const Ptr<RewardEntry>&) { NOT_BUILT(); }
