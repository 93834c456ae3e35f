/*
 * Finds a superstar's gender through the group of its table row; a missing group also gives
 * Universal.
 */
#include "pvp/LKWrestlerData.h"

#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

GenderType LKWrestlerData::GenderOf(std::string_view superstarId)
{
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(superstarId, true);
    return row && row->SSGroup() ? row->SSGroup()->Gender() : GenderType::Universal;
}
