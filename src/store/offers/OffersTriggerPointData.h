#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

struct OffersTriggerPointItem {
    std::string SideBarLinkID, Condition; // a number
};

// What players have to do before offers come.
class OffersTriggerPointData {
public:
    const List<OffersTriggerPointItem>& Items() const { return items; }

    std::string ID;
    List<OffersTriggerPointItem> items;
};

class OffersTriggerPointDataManager {
public:
    static OffersTriggerPointDataManager& Instance()
    {
        static OffersTriggerPointDataManager instance;
        return instance;
    }
    Ptr<OffersTriggerPointData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
};
