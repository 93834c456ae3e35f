#pragma once
#include "data/DataManager.h"

class GrabBagData;

// A reward that subscribers get at fixed times.
class SubscriptionScheduledRewardData {
public:
    void Populate(const Record& record);
    std::string RewardCurrency() const; // buys the bag that it is

    std::string ID, Schedule;      // "daily"; the server goes by it
    std::string Name, Description; // text keys
    Map<std::string, std::string> Rewards;
    bool IsVisible = false; // in lists
};
class SubscriptionScheduledRewardDataManager : public DataManager<SubscriptionScheduledRewardData> {
    TABLE_MANAGER(SubscriptionScheduledRewardDataManager)
};

// "Coins:5,Cash:1" as ids and amounts; without what lacks either.
Map<std::string, std::string> ReadPairs(std::string_view cell);
