#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class RewardEntry;

// A bag of the versus shop, whose contents are known in advance.
class VersusBagItemData {
public:
    std::string ID, DisplayName, Description, BagTexture, BagTextureOpen;
    int Price = 0, PurchasableLimit = 0;
    List<Ptr<RewardEntry>> Items;
};

// One offer of that shop.
class VersusShopBagItem_R36 {
public:
    Ptr<VersusBagItemData> ShopItemData();
    bool IsPurchased() { return ShopItemData() && PurchasedCount >= ShopItemData()->PurchasableLimit; }

    std::string ID, BagID;
    Ptr<VersusBagItemData> mShopItemData;
    int PurchasedCount = 0;
};
