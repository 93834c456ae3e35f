#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Enums.h"

#include <optional>

class RewardEntry;

// Something that was in a grab bag.
class GrabBagOpenData {
public:
    explicit GrabBagOpenData(const Value& record, bool keepRecord = false);

    std::string bagID;
    int remainingStock = 0;
    bool isToken = false;
    std::string itemID;
    int amount = 0;
    PosterUsageType posterUsage = PosterUsageType::New;
    int balance = 0;
    std::string convertedToItemID; // the player got this in its place
    int convertedToAmount = 0;
    Value dataCache; // the record, if it was to be kept
};

// What it means for the player: one reward, with what it was converted into.
Ptr<RewardEntry> GrabBagOpenDataToRewardEntry(const GrabBagOpenData& opened);

// A grab bag on sale.
class GrabBagPurchasableData {
public:
    explicit GrabBagPurchasableData(const Value& record);

    std::string bagID;
    int remainingStock = 0;
    bool isToken = false;
    std::optional<DateTime> StartDate, EndDate;
};
