#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class LKAnalyticsTransaction;

// Shards of several superstars that were turned into those of one, until its evolution is reported.
class ShardConversionCacheData {
public:
    Ptr<WrestlerItem> wrestler;
    Ptr<LKAnalyticsTransaction> transaction;
    Map<Ptr<WrestlerItem>, int> converted;
};
