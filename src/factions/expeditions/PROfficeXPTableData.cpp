#include "factions/expeditions/PROfficeXPTableData.h"

TABLE(PROfficeXPTableDataManager, "db_PROfficeXPTable.json", TableFormat::OldJson)

COLUMNS(PROfficeXPTableData) { COLUMN("XP", XP, 0) }

int PROfficeXPTableDataManager::GetXpToReachLevel(int level) const
{
    const Ptr<PROfficeXPTableData> row = GetData(level - 1);
    return row ? row->XP : -1;
}
