#include "superstars/rows/EntourageSlotData.h"

BATCH_TABLE(22, EntourageSlotDataManager, "db_EntourageSlot.json", TableFormat::NewJson)
COLUMNS(EntourageSlotData)
{
    int kind = 0;
    COLUMN("ID", ID)
    COLUMN("et", kind)
    COLUMN("us", UnlockStar)
    UnlockTier = record.Member("ut", WrestlerTier::Bronze);
    EntourageType = EntourageKind(kind);
}

BATCH_TABLE(23, EntourageSlotSetDataManager, "db_EntourageSlotSet.json", TableFormat::NewJson)
COLUMNS(EntourageSlotSetData)
{
    COLUMN("ID", ID)
    const Value slots = record.Find("es");
    for (int i = 0; slots.IsList() && i < slots.Count(); ++i) entourageSlots.Add(slots[i].To<std::string>());
}
