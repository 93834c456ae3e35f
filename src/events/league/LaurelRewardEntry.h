#pragma once
#include <string>

// What a rank of a laurel event gives.
struct LaurelRewardEntry {
    std::string itemID;
    int quantity = 0;
};
