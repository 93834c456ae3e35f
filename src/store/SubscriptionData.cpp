#include "store/SubscriptionData.h"
#include "engine/core/Text.h"

TABLE(SubscriptionPrivilegesDataManager, "db_SubsPrivileges.json", TableFormat::Csv)
COLUMNS(SubscriptionPrivilegeData)
{
    COLUMN("ID", ID)
    COLUMN("Type", Type, SubsPrivilegeType::none)
    COLUMN("Value", Value)
}

BATCH_TABLE(75, SubscriptionGroupDataManager, "db_SubsGroup.json", TableFormat::Csv)
COLUMNS(SubscriptionGroupData)
{
    COLUMN("ID", ID)
    if (std::string ids = record.Text("PrivilegeIDs"); !ids.empty()) PrivilegeIds = Split(ids, ',');
    COLUMN("Background", HomeScreenSideBarBackground)
    COLUMN("CarouselID", CarouselID)
    COLUMN("IconTexture2nd", IconTexture2nd)
}
