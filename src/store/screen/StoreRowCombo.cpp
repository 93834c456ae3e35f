#include "store/screen/StoreRowCombo.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(StoreRowCombo) {}

void StoreRowCombo::Populate(const Ptr<StoreRowData>&, StoreOfferCallback, StoreRowOptions) { NOT_BUILT(); }
void StoreRowCombo::SetSmallSize(float) { NOT_BUILT(); }
void StoreRowCombo::HideTimer() { NOT_BUILT(); }
void StoreRowCombo::HideLimitCount() { NOT_BUILT(); }
