#pragma once
#include "data/DataManager.h"

class RewardEntry;

// A bag of the versus shop, whose contents are known in advance.
class VersusBagItemData {
public:
    void Populate(const Record& record);

    bool IsMultiple() const { return Items.size() > 1; }

    std::string ID;
    std::string DisplayName, Description;                      // text keys
    std::string BackgroundTexture, BagTextureOpen, BagTexture; // paths; may be empty
    int Price = 0;                                             // versus coins
    int PurchasableLimit = 0;                                  // 0: sold out
    List<Ptr<RewardEntry>> Items;
    bool IsFeature = false;
};

class VersusShopBagListDataManager_R36 : public DataManager<VersusBagItemData> {
    TABLE_MANAGER(VersusShopBagListDataManager_R36)
};

// One offer of that shop.
class VersusShopBagItem_R36 {
public:
    static Ptr<VersusShopBagItem_R36> Parse(const Value& record); // none without an id or a bag
    Ptr<VersusBagItemData> ShopItemData();                        // none for a bag that the table lacks
    bool IsPurchased() { return !ShopItemData() || PurchasedCount >= ShopItemData()->PurchasableLimit; } // as often as it may be

    std::string ID, BagID;
    int PurchasedCount = 0;
    Ptr<VersusBagItemData> mShopItemData; // once it has been asked for
};
