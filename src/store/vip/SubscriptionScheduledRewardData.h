#pragma once
#include <string>

// A reward that subscribers get at fixed times.
class SubscriptionScheduledRewardData {
public:
    std::string ID;
};
