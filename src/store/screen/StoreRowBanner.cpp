#include "store/screen/StoreRowBanner.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(StoreRowBanner) {}

void StoreRowBanner::SetSmallSize(float) { NOT_BUILT(); }
