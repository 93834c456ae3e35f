#include "store/vip/SubscriptionGroupData.h"

#include "engine/core/Text.h"

BATCH_TABLE(75, SubscriptionGroupDataManager, "db_SubsGroup.json", TableFormat::Csv)
COLUMNS(SubscriptionGroupData)
{
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    if (std::string ids = record.Text("PrivilegeIDs"); !ids.empty()) PrivilegeIds = Split(ids, ',');
    COLUMN("Background", HomeScreenSideBarBackground)
    COLUMN("CarouselID", CarouselID)
    COLUMN("IconTexture2nd", IconTexture2nd)
}
