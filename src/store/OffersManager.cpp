#include "store/OffersManager.h"

DESCRIBE(OffersManager)
{
    SCENE("FrontEndScene");
}

void OffersManager::UpdateOffers(Callback<bool, const Value&> done) { done(false, Value()); }
