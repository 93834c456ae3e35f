#pragma once
#include "data/DataManager.h"

// A pack of the store, sold for money or for another currency.
class StoreData {
public:
    std::string ID, CurrencyConvertTo; // the currency that it brings
    int CurrencyCountFrom = 0, CurrencyCountTo = 0;
    std::string ProductID_Google, SubsGroupID;
    bool HasIntroductory = false;
    float IntroductoryPrice = 0;         // 0: the first time is free
    std::string UpsellText, Description; // text keys
    void Populate(const Record& record);
};
class StoreDataManager : public DataManager<StoreData> {
    TABLE_MANAGER(StoreDataManager)
public:
    std::string GetSubsGroupId(std::string_view productId); // empty for what is no subscription
    bool IsSubsGroupHasFreeTrial(std::string_view groupId);
};
