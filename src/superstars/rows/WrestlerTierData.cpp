#include "superstars/rows/WrestlerTierData.h"
#include "data/FlatTable.h"
#include "data/tables/WrestlerTier_generated.h"

FLAT_TABLE(0, WrestlerTierDataManager, "db_WrestlerTier.bin", WrestlerTierFlatBuffer, ID)

int WrestlerTierData::Priority() const { return raw->A0(); }
std::string_view WrestlerTierData::Name() const { return View(raw->A1()); }
int WrestlerTierData::ConversionRate() const { return raw->A2(); }
int WrestlerTierData::RateLevelPoster() const { return raw->A3(); }
