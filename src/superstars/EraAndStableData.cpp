#include "superstars/EraAndStableData.h"
#include "data/FlatTable.h"
#include "data/tables/EraAndStableGroup_generated.h"

FLAT_TABLE(19, EraAndStableDataManager, "db_EraAndStableGroup.bin", EraAndStableGroupFlatBuffer, ID)
