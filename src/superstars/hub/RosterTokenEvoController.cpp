#include "superstars/hub/RosterTokenEvoController.h"

#include "superstars/model/ShardDataManager.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(RosterTokenEvoController) {}

bool RosterTokenEvoController::IsEvoRequiredTokenMeet(std::string_view wrestlerID, bool includeShards)
{
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(wrestlerID);
    EvoTableDataManager& table = EvoTableDataManager::Instance();
    if (!row || !table.GetEvoRequiredTokenInfo(row->EvoParameter()).IsOwned()) return false;
    const Ptr<EvoTableData> step = includeShards ? table.GetData(row->EvoParameter()) : nullptr;
    return !step || step->ShardAmount <= 0 || (row->SSGroup() && ShardDataManager::GetShardAmount(*row->SSGroup()) >= step->ShardAmount);
}
