#include "pvp/VersusShopBagItem_R36.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(VersusShopBagModalTile_R36) {}

Ptr<VersusBagItemData> VersusShopBagItem_R36::ShopItemData()
{
    if (!mShopItemData) NOT_BUILT(); // the table of the bags
    return mShopItemData;
}

void VersusShopBagModalTile_R36::Populate(const Ptr<RewardEntry>&) { NOT_BUILT(); }
