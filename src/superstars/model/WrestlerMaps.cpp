/*
 * Ties four id tables, long to short and short to long for superstars and for groups, to their
 * binary files and supplies the getters through which IDMap::Translate reads the other id once
 * GetData has found the row.
 */
#include "superstars/model/WrestlerMaps.h"
#include "data/FlatTable.h"
#include "data/tables/SSGroupMapLTS_generated.h"
#include "data/tables/SSGroupMapSTL_generated.h"
#include "data/tables/WrestlerMapLTS_generated.h"
#include "data/tables/WrestlerMapSTL_generated.h"

FLAT_TABLE(1, WrestlerMappingLTSDataManager, "db_WrestlerMapLTS.bin", WrestlerMapLTSFlatBuffer, ID)
FLAT_TABLE(0, WrestlerMappingSTLDataManager, "db_WrestlerMapSTL.bin", WrestlerMapSTLFlatBuffer, ID)
FLAT_TABLE(0, SSGroupMappingLTSDataManager, "db_SSGroupMapLTS.bin", SSGroupMapLTSFlatBuffer, ID)
FLAT_TABLE(0, SSGroupMappingSTLDataManager, "db_SSGroupMapSTL.bin", SSGroupMapSTLFlatBuffer, ID)

std::string_view WrestlerMappingLTSData::ShortKey() const { return View(raw->Short()); }
// A view, not a copy; GetLongKey makes a string of it before handing it on.
std::string_view WrestlerMappingSTLData::LongKey() const { return View(raw->Long()); }
std::string_view SSGroupMappingLTSData::ShortKey() const { return View(raw->Short()); }
std::string_view SSGroupMappingSTLData::LongKey() const { return View(raw->Long()); }
