#include "pvp/VersusShopBagItem_R36.h"

#include "engine/core/NotBuilt.h"

Ptr<VersusBagItemData> VersusShopBagItem_R36::ShopItemData()
{
    if (!mShopItemData) NOT_BUILT(); // the table of the bags
    return mShopItemData;
}
