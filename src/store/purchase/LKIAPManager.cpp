#include "store/purchase/LKIAPManager.h"

#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "net/SQSettings.h"
#include "store/offers/OffersDataManager.h"
#include "store/StoreEvents.h"
#include "ui/popups/ToastController.h"

DESCRIBE(LKIAPManager) {}

void LKIAPManager::PurchaseProduct(const std::string& productId, const std::string& packageId, const std::string& offerId)
{
    if (isBuyAProduct) return;
    isBuyAProduct = true;
    const auto onPaid = [packageId, offerId](LKIAPManager& self, PurchaseResult result, PurchaseStore::Purchase purchase) {
        if (result != PurchaseResult::Succeeded) return self.EndPurchase(result);
        self.Credit(purchase, packageId, offerId, Bind(&self, &LKIAPManager::OnPurchaseAnswered));
    };
    Services::Get().purchases.Buy(productId, Bind(this, onPaid));
}

void LKIAPManager::OnPurchaseAnswered(bool isCredited)
{
    if (isCredited) onCurrencyRewarded(true);
    EndPurchase(isCredited ? PurchaseResult::Succeeded : PurchaseResult::Failure);
}

void LKIAPManager::EndPurchase(TransactionResultType result)
{
    isBuyAProduct = false;
    onPurchaseRequestComplete(result);
}

// Package and offer were forgotten with the run that bought them, so the server finds the package by its product.
void LKIAPManager::CompletePendingPurchases()
{
    if (isBuyAProduct || m_crediting > 0) return;
    const List<PurchaseStore::Purchase> pending = Services::Get().purchases.Uncredited();
    m_crediting = pending.Count();
    for (const PurchaseStore::Purchase& purchase : pending) Credit(purchase, "", "", Bind(this, &LKIAPManager::OnPendingPurchaseAnswered));
}

void LKIAPManager::OnPendingPurchaseAnswered(bool isCredited)
{
    m_crediting--;
    if (isCredited) onCurrencyRewarded(false);
    onIncompletePurchasesCompleteCallback(isCredited);
}

void LKIAPManager::Credit(
    const PurchaseStore::Purchase& purchase, const std::string& packageId, const std::string& offerId, Callback<bool> done)
{
    const Multiplayer::PayloadFields fields = {{"product_id", purchase.productId}, {"package_id", packageId}, {"offer_id", offerId},
        {"transaction_id", purchase.transactionId}, {"receipt", purchase.receipt}};
    const auto onReply = [transaction = purchase.transactionId, done](bool success, const Value&) {
        if (success) Services::Get().purchases.MarkCredited(transaction);
        done(success);
    };
    Multiplayer::Post(SQSettings::PURCHASE_PATH(), fields, onReply)->IfLost([done](bool) { done(false); })->Execute();
}

// {"package_id", "offer_id", "transaction_id"}
static void ProcessPurchaseCredited(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    const Value& credit = data.Current();
    if (const std::string offer = credit["offer_id"].Text(); !offer.empty()) OffersDataManager::Instance().DecrementStock(offer);
    ICMultiplayerEvent::onPurchaseCredited(credit["package_id"].Text(), credit["offer_id"].Text(), credit["transaction_id"].Text());
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::PURCHASE_CREDITED, ProcessPurchaseCredited); });

void LKIAPManager::ShowNotEnoughCurrency(std::string_view currencyID)
{
    NOT_BUILT(); // the offers that have it
    const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(currencyID);
    ToastController::ShowInformationalToast(
        ZQXLocalization::FillTag("!!GACHA_NOT_ENOUGH_CURRENCY", "<currency>", currency ? currency->CurrencyName() : ""));
}
