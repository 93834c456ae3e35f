#include "store/SubscriptionData.h"
#include "engine/core/NotBuilt.h"

TABLE(SubscriptionPrivilegesDataManager, "db_SubsPrivileges.json", TableFormat::OldJson)
COLUMNS(SubscriptionPrivilegeData) { NOT_BUILT(); }

BATCH_TABLE(75, SubscriptionGroupDataManager, "db_SubsGroup.json", TableFormat::OldJson)
COLUMNS(SubscriptionGroupData) { NOT_BUILT(); }
