#pragma once
#include "data/DataManager.h"

class SSGroupData;
class SubscriptionPrivilegeData;
class SubscriptionScheduledRewardData;
class Text;

// A subscription that players can buy.
class SubscriptionGroupData {
public:
    void Populate(const Record& record);
    void SetPremiumContents(const List<Ref<Text>>& labels) const; // hides what stands around those that it has no line for
    List<Ptr<SubscriptionPrivilegeData>> PrivilegeDatas() const;  // all that exist
    List<Ptr<SubscriptionScheduledRewardData>> ScheduleRewardDatas() const;
    Ptr<SSGroupData> JQVSGroupData() const; // of the superstar who comes with it, if one does

    std::string ID, Name; // a text key
    List<std::string> PremiumContentKeys;
    Map<std::string, std::string> SignUpRewards; // amounts
    List<std::string> ScheduledRewardIds, PrivilegeIds;
    std::string IconTextureMain, IconTextureSignUp;
    std::string IconTexture2nd; // on the tiles of its superstars
    std::string HomeScreenSideBarBackground, CarouselID;
    std::string RejoinExplainationText; // a text key, for those who have left
};
class SubscriptionGroupDataManager : public DataManager<SubscriptionGroupData> {
    TABLE_MANAGER(SubscriptionGroupDataManager)
};
