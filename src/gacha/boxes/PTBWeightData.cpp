#include "gacha/boxes/PTBWeightData.h"

TABLE(PTBWeightDataManager, "db_PTBWeightTables.json", TableFormat::NewJson)
COLUMNS(PTBWeightData)
{
    COLUMN("TableID", ID)
    COLUMN("BoostID", BoostID)
    COLUMN("BoostWeight", BoostWeight)
}
