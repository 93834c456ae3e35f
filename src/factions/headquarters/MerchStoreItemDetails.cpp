#include "factions/headquarters/MerchStoreItemDetails.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MerchStoreItemDetails) {}

void MerchStoreItemDetails::OnClickBuy() { NOT_BUILT(); }

void MerchStoreItemDetails::Setup() { NOT_BUILT(); }
