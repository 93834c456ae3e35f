#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

// An item of the faction's store.
class FactionMerchItemData {
public:
    std::string ID, MerchItemID; // of a bag, or of another item
    int PriceInFactionCredits = 0, AlternateCurrencyPrice = 0;
};
class FactionMerchItemDataManager {
public:
    static Ptr<FactionMerchItemData> GetItemByCurrencyTokenID(std::string_view currencyID)
    {
        NOT_BUILT();
        return nullptr;
    }
};
