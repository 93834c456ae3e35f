#include "store/screen/StoreOfferTileR37.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(StoreOfferTileR37) {}

void StoreOfferTileR37::Populate(const Ptr<StoreRowData>&, StoreOfferCallback, StoreRowOptions) { NOT_BUILT(); }
void StoreOfferTileR37::HideTimer() { NOT_BUILT(); }
void StoreOfferTileR37::HideLimitCount() { NOT_BUILT(); }
