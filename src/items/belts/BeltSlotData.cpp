#include "items/belts/BeltSlotData.h"

TABLE(BeltSlotDataManager_R39, "db_BeltSlots.json", TableFormat::Csv)
COLUMNS(BeltSlotData)
{
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    COLUMN("Texture", Texture)

    int type = 0;
    COLUMN("Type", type, int(BeltSlotType::Buff))
    Type = BeltSlotType(type);
}
