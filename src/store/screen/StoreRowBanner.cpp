#include "store/screen/StoreRowBanner.h"

#include "store/screen/SmallRow.h"
#include "store/screen/StoreOfferTileR37.h"

DESCRIBE(StoreRowBanner) {}

void StoreRowBanner::SetSmallSize(float scale) { ShrinkRow(GetObject(), GetComponent<StoreOfferTileR37>()->mainGroup, scale); }
