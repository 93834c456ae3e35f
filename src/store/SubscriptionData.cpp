#include "store/SubscriptionData.h"
#include "engine/core/NotBuilt.h"

TABLE(SubscriptionPrivilegesDataManager, "db_SubsPrivileges.json", TableFormat::Csv)
COLUMNS(SubscriptionPrivilegeData) { NOT_BUILT(); }

BATCH_TABLE(75, SubscriptionGroupDataManager, "db_SubsGroup.json", TableFormat::Csv)
COLUMNS(SubscriptionGroupData) { NOT_BUILT(); }
