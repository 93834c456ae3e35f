#include "pvp/shop/VersusShopBagModalTile_R36.h"

#include "items/tiles/RewardTileScript.h"

DESCRIBE(VersusShopBagModalTile_R36)
{
    TEMPLATE("Prefabs/Versus/BagReward");
    FIELDS(rewardTile)
}

void VersusShopBagModalTile_R36::Populate(const Ptr<RewardEntry>& reward) { rewardTile->Populate(reward); }
