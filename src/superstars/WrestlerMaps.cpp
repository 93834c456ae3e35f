#include "superstars/WrestlerMaps.h"
#include "data/FlatTable.h"
#include "data/tables/WrestlerMapLTS_generated.h"

FLAT_TABLE(1, WrestlerMappingLTSDataManager, "db_WrestlerMapLTS.bin", WrestlerMapLTSFlatBuffer, ID)

std::string_view WrestlerMapLTSData::ShortKey() const { return View(raw->Short()); }
std::string WrestlerMappingLTSDataManager::GetShortKey(std::string_view id)
{
    Ptr<WrestlerMapLTSData> row = GetData(id);
    return std::string(row ? row->ShortKey() : id);
}
