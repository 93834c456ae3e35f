#pragma once
#include <string>

// What a payment has brought, or why it has brought nothing yet. It is told beside the credit: by then the player may have left the
// screen in which he paid, or have started the game again.
namespace PurchaseNews {

void TellCredited(const std::string& packageId, const std::string& offerId); // empty: no offer
void TellFailed(bool isPaid);

}
