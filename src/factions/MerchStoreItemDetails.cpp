#include "factions/MerchStoreItemDetails.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MerchStoreItemDetails) {}

void MerchStoreItemDetails::OnClickBuy() { NOT_BUILT(); }
