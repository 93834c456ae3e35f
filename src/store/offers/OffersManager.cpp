#include "store/offers/OffersManager.h"
#include "engine/core/NotBuilt.h"

// Start-up asks for the offers before the front end is loaded.
DESCRIBE(OffersManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void OffersManager::UpdateOffers(Callback<bool, const Value&> done)
{
    NOT_BUILT();
    done(false, Value());
}
