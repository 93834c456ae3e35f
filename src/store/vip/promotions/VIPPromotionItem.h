#pragma once
#include "engine/core/List.h"

class LimitedTimeEventItem;

// What runs now and is advertised to VIPs: each has an active row in VIPPromotionData.
struct VIPPromotionItem {
    using Items = List<Ptr<LimitedTimeEventItem>>;
    static Items GetLimitedTimeEventList();
    static Items& SortVIPPromotionItem(Items& items);
};
