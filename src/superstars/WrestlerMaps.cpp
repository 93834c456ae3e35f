#include "superstars/WrestlerMaps.h"
#include "data/FlatTable.h"
#include "data/tables/SSGroupMapLTS_generated.h"
#include "data/tables/SSGroupMapSTL_generated.h"
#include "data/tables/WrestlerMapLTS_generated.h"
#include "data/tables/WrestlerMapSTL_generated.h"

FLAT_TABLE(1, WrestlerMappingLTSDataManager, "db_WrestlerMapLTS.bin", WrestlerMapLTSFlatBuffer, ID)
FLAT_TABLE(0, WrestlerMappingSTLDataManager, "db_WrestlerMapSTL.bin", WrestlerMapSTLFlatBuffer, ID)
FLAT_TABLE(0, SSGroupMappingLTSDataManager, "db_SSGroupMapLTS.bin", SSGroupMapLTSFlatBuffer, ID)
FLAT_TABLE(0, SSGroupMappingSTLDataManager, "db_SSGroupMapSTL.bin", SSGroupMapSTLFlatBuffer, ID)

void MappedID::Populate(const WrestlerMapLTSFlatBufferDataRaw& raw) { otherID = View(raw.Short()); }
void MappedID::Populate(const WrestlerMapSTLFlatBufferDataRaw& raw) { otherID = View(raw.Long()); }
void MappedID::Populate(const SSGroupMapLTSFlatBufferDataRaw& raw) { otherID = View(raw.Short()); }
void MappedID::Populate(const SSGroupMapSTLFlatBufferDataRaw& raw) { otherID = View(raw.Long()); }

std::string_view IDMap::Translate(std::string_view id)
{
    Ptr<MappedID> row = GetData(id);
    return row ? row->otherID : id;
}
