#pragma once
#include "data/DataManager.h"

// A subscription that players can buy.
class SubscriptionGroupData {
public:
    std::string ID, Name; // a text key
    std::string HomeScreenSideBarBackground, CarouselID;
    std::string IconTexture2nd; // on the tiles of its superstars
    List<std::string> PrivilegeIds;
    void Populate(const Record& record);
};
class SubscriptionGroupDataManager : public DataManager<SubscriptionGroupData> {
    TABLE_MANAGER(SubscriptionGroupDataManager)
};
