#pragma once
#include "data/DataManager.h"

// What subscribers get, as long as there is only one subscription.
class SubscriptionsData {
public:
    void Populate(const Record& record);
    std::string GetLogData() const;

    std::string ID;
    int HealthBoost = 0, VipPointBoost = 0; // percent
    int AutoClearTicketAmount = 0;
};
class SubscriptionsDataManager : public DataManager<SubscriptionsData> {
    TABLE_MANAGER(SubscriptionsDataManager)
public:
    Ptr<SubscriptionsData> GetSubscriptionData(); // none when there are several
};
