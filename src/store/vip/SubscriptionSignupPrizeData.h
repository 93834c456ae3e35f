#pragma once
#include "data/DataManager.h"

struct SubscriptionSignupPrizeItemData {
    std::string ID;
    int Value = 0;
};

// What a first subscription brings for a while.
class SubscriptionSignupPrizeData {
public:
    void Populate(const Record& record);

    std::string ID, Start, End, LeanplumCondition;
    List<SubscriptionSignupPrizeItemData> ListFeaturedItems, ListItems;
};
class SubscriptionSignupPrizeDataManager : public DataManager<SubscriptionSignupPrizeData> {
    TABLE_MANAGER(SubscriptionSignupPrizeDataManager)
};
