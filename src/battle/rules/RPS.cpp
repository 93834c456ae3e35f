#include "battle/rules/RPS.h"
#include "engine/core/NotBuilt.h"

BATCH_TABLE(52, RPSDataManager, "db_RPS.json", TableFormat::OldJson)
COLUMNS(RPSData)
{
    COLUMN("ID", ID)
    COLUMN("StrongAgainst", StrongAgainst)
    COLUMN("DamageBonusPercent", DamageBonusPercent)
}
float RPSDataManager::GetRPSBonus(std::string_view classID)
{
    Ptr<RPSData> row = GetData(classID);
    return row ? row->DamageBonusPercent : 0;
}

bool RPS::IsStrongAgainst(const Ptr<WrestlerItem>& wrestler, const Ptr<WrestlerItem>& opponent)
{
    NOT_BUILT();
    return false;
}
