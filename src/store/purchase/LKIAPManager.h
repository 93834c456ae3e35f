#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/system/Services.h"

class OffersData;
class StoreData;
class TFServerOp;
class ZQXIAPProduct;
enum class BILLING_PERIOD : int;

// Purchases. For real money the platform's store takes the payment, then the game server checks its proof and credits it. A payment
// that was not credited, because the game, the server or the connection failed, is handed in again until it is. As long as one is open,
// nobody pays for its product again, and what sells the product says so in place of the price. Other currencies go to the server alone.
class LKIAPManager : public SpindleSingleton<LKIAPManager> {
    COMPONENT(LKIAPManager, SpindleSingleton<LKIAPManager>)
public:
    using TransactionResultType = PurchaseResult;
    using Products = List<Ptr<ZQXIAPProduct>>;

    void Init(); // may be called again at any time: credits what was paid

    // ---- Products

    // Without ids: all that the store can show. onReceivedProductData follows, maybe before this returns; false when there is no store.
    bool GetAllProductData(List<std::string> productIds = {}, bool useLoadingVisual = true);
    void GetProductInfoWithCallback(const std::string& productId, Callback<const Ptr<ZQXIAPProduct>&> done);
    static Ptr<ZQXIAPProduct> GetProductDetail(std::string_view productId); // none for one that is unknown, or not asked for yet
    Event<const Products&, const std::string&> onReceivedProductData;       // all that are known by now; an error text

    // ---- Real money. One purchase at a time, of which one onPurchaseRequestComplete tells.

    void PurchaseProduct(const std::string& productId, const std::string& packageId, const std::string& offerId); // empty: no offer
    void PurchaseSubscription(std::string_view groupId, BILLING_PERIOD period);
    void CompletePendingPurchases(); // onIncompletePurchasesCompleteCallback follows if there are any
    bool IsBusy() const { return isBuyAProduct; }
    // When the server has credited the purchase, ICMultiplayerEvent::onPurchaseCredited comes first, then these two in this order.
    Event<bool> onCurrencyRewarded; // true: of the purchase just made
    Event<TransactionResultType> onPurchaseRequestComplete;
    Event<bool> onIncompletePurchasesCompleteCallback;
    bool isBuyAProduct = false; // one is under way
    std::string offerSubPrice;  // of the subscription that is offered; empty until known

    // ---- Other currencies

    // onCompletePurchaseAlternativeOfferCallback follows, unless the player is told what is missing.
    void PurchaseAltOffer(const Ptr<OffersData>& offer);
    Event<bool> onCompletePurchaseAlternativeOfferCallback;
    std::string currentAltOfferID; // whose answer is awaited
    bool vipStatusBeforePurchaseOffer = false;

    // Offers what has it. `action` runs once the player has enough, `closeAction` when it is closed.
    static void ShowNotEnoughCurrency(std::string_view currencyID, Callback<> action = nullptr, Callback<> closeAction = nullptr);

private:
    Products KnownProducts() const;
    void OnProducts(const List<PurchaseStore::Product>& products);
    std::optional<PurchaseStore::Purchase> FindOpenPayment(std::string_view productId) const;
    void ShowOpenPayments(); // on the products
    void Pay(const std::string& productId, const std::string& note);
    Routine TellThatItWaits();
    void AskWhetherToPayAgain(const PurchaseStore::Purchase& refused);
    void PayAgain(const PurchaseStore::Purchase& refused);
    void AwaitCredit(const PurchaseStore::Purchase& purchase);
    void Credit(const PurchaseStore::Purchase& purchase);
    Routine CreditAgain(PurchaseStore::Purchase purchase);
    void OnCreditAnswered(const PurchaseStore::Purchase& purchase, bool isCredited);
    void EndPurchase(TransactionResultType result);
    Routine ShowRingUntilCredited();
    static void Report(const PurchaseStore::Purchase& purchase, const std::string& error); // empty: it succeeded
    void OnAltOfferAnswered(bool success);

    Map<std::string, Ptr<ZQXIAPProduct>> m_products;
    Map<std::string, Ptr<TFServerOp>> m_crediting; // by transaction: receipts that are handed in until the server has decided
    List<std::string> m_refused;                   // transactions that it did not take; each start asks again
    std::string m_awaited;                         // the one for which the player waits
    double m_awaitedUntil = 0;                     // by Clock::Real
};
