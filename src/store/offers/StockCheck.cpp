#include "store/offers/StockCheck.h"

#include "net/RequestBuilder.h"
#include "store/StoreRequests.h"

void CheckStock(const std::string& offerId, Callback<bool> done)
{
    const Ptr<TFServerOp> request = Multiplayer::CheckIAPOffer(offerId, [done](bool isInStock, const Value&) { done(isInStock); });
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}
