#include "store/OffersManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(OffersManager)
{
    SCENE("FrontEndScene");
}

void OffersManager::UpdateOffers(Callback<bool, const Value&> done)
{
    NOT_BUILT();
    done(false, Value());
}
