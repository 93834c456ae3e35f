#include "store/vip/SubscriptionPrivilegeData.h"

TABLE(SubscriptionPrivilegesDataManager, "db_SubsPrivileges.json", TableFormat::Csv)
COLUMNS(SubscriptionPrivilegeData)
{
    COLUMN("ID", ID)
    COLUMN("Type", Type, SubsPrivilegeType::none)
    COLUMN("Value", Value)
}
