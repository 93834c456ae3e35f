#include "store/screen/StoreOfferTile.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(StoreOfferTile) {}

void StoreOfferTile::SetupGrabBag(StoreOfferCallback, int, const Ptr<GrabBagInfo>&) { NOT_BUILT(); }
void StoreOfferTile::HideLimitCount() { NOT_BUILT(); }
