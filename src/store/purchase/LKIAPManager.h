#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/system/Services.h"

// Purchases for real money. The platform's store takes the payment, the game server checks its proof and credits it. A payment
// that was not credited, because the game or the connection ended, is handed in again later.
class LKIAPManager : public SpindleSingleton<LKIAPManager> {
    COMPONENT(LKIAPManager, SpindleSingleton<LKIAPManager>)
public:
    using TransactionResultType = PurchaseResult;

    void Init() { CompletePendingPurchases(); } // may be called again at any time
    // One onPurchaseRequestComplete follows. `offerId`: empty for a plain package.
    void PurchaseProduct(const std::string& productId, const std::string& packageId, const std::string& offerId);
    void CompletePendingPurchases(); // onIncompletePurchasesCompleteCallback follows if there are any
    bool IsBusy() const { return isBuyAProduct; }
    static void ShowNotEnoughCurrency(std::string_view currencyID); // offers it

    bool isBuyAProduct = false; // one is under way

    // When the server has credited the purchase, ICMultiplayerEvent::onPurchaseCredited comes first, then these two in this order.
    Event<bool> onCurrencyRewarded; // true: of the purchase just made
    Event<TransactionResultType> onPurchaseRequestComplete;
    Event<bool> onIncompletePurchasesCompleteCallback;

private:
    void Credit(const PurchaseStore::Purchase& purchase, const std::string& packageId, const std::string& offerId, Callback<bool> done);
    void OnPurchaseAnswered(bool isCredited);
    void OnPendingPurchaseAnswered(bool isCredited);
    void EndPurchase(TransactionResultType result);

    int m_crediting = 0; // payments of earlier runs that are on their way to the server
};
