#include "store/purchase/LKIAPManager.h"

#include "analytics/PaymentFunnel.h"
#include "app/home/R34MainMenuManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "items/RewardEntry.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "net/SQSettings.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/PurchaseNews.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "store/StoreEvents.h"
#include "store/StoreReports.h"
#include "store/StoreRequests.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/VipRequests.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/ScreenReports.h"

DESCRIBE(LKIAPManager) {}

static constexpr double kPatience = 15;                     // seconds that the player waits for the goods behind the ring
static constexpr double kPauseAwaited = 1, kPauseElse = 10; // before a receipt without an answer is sent again

// ---- Products

// As the device's country writes numbers.
static std::string LocalPrice(int cents)
{
    const std::string price = StoreData::PriceText(cents);
    return Device::Facts().language == SystemLanguage::German ? ReplaceAll(price, ".", ",") : price;
}

// The desktop's stand-in for a store sells what the table names, at its prices.
static void StockTheShelves(PurchaseStore& store)
{
    if (!store.products.empty()) return;
    for (const Ptr<StoreData>& package : StoreDataManager::Instance().GetDatabase()) {
        if (package->ProductID().empty()) continue;
        PurchaseStore::Product product{package->ProductID(), package->Name(), package->Description()};
        product.priceText = LocalPrice(package->PriceInUSD());
        product.price = package->PriceInUSD() / 100.0;
        if (package->HasIntroductory) product.introductoryPriceText = LocalPrice(package->IntroductoryPrice);
        store.products.Set(product.id, product);
    }
}

bool LKIAPManager::GetAllProductData(List<std::string> productIds, bool useLoadingVisual)
{
    PurchaseStore& store = Services::Get().purchases;
    if (!store.IsAvailable()) {
        onReceivedProductData(KnownProducts(), "Billing disabled!");
        return false;
    }
    StockTheShelves(store);
    if (productIds.empty())
        for (const Ptr<StoreData>& package : StoreDataManager::Instance().GetDatabase())
            if (!package->ProductID().empty()) productIds.Add(package->ProductID());
    auto ring = useLoadingVisual ? std::make_shared<ICWaitIndicator::Hold>() : nullptr;
    store.RequestProducts(productIds, Bind(this, [ring](LKIAPManager& self, const List<PurchaseStore::Product>& found) mutable {
        ring = nullptr;
        self.OnProducts(found);
    }));
    return true;
}

LKIAPManager::Products LKIAPManager::KnownProducts() const
{
    Products products;
    for (const auto& [id, product] : m_products) products.Add(product);
    return products;
}

void LKIAPManager::OnProducts(const List<PurchaseStore::Product>& products)
{
    for (const PurchaseStore::Product& product : products) {
        const Ptr<StoreData> package = StoreDataManager::Instance().GetDataByProductID(product.id);
        m_products.Set(product.id, New<ZQXIAPProduct>(product, package ? package->PriceInUSD() : 0));
    }
    onReceivedProductData(KnownProducts(), "");
}

void LKIAPManager::GetProductInfoWithCallback(const std::string& productId, Callback<const Ptr<ZQXIAPProduct>&> done)
{
    if (const Ptr<ZQXIAPProduct> known = GetProductDetail(productId)) return done(known);
    PurchaseStore& store = Services::Get().purchases;
    StockTheShelves(store);
    store.RequestProducts({productId}, Bind(this, [productId, done](LKIAPManager& self, const List<PurchaseStore::Product>& found) {
        self.OnProducts(found);
        done(GetProductDetail(productId));
    }));
}

Ptr<ZQXIAPProduct> LKIAPManager::GetProductDetail(std::string_view productId)
{
    return HasInstance() ? Instance()->m_products.Get(productId) : nullptr;
}

// ---- Real money

void LKIAPManager::Init()
{
    Services::Get().purchases.onAgreed = Bind(this, &LKIAPManager::CompletePendingPurchases);
    CompletePendingPurchases();
}

// Package and offer travel with the payment, so that it is credited as what it was even when the game ends in between.
static std::string NoteOf(const std::string& packageId, const std::string& offerId) { return packageId + "\n" + offerId; }

static Value s_credit; // what the server has said of a payment last

void LKIAPManager::Report(const PurchaseStore::Purchase& purchase, const std::string& error)
{
    const List<std::string> bought = Split(purchase.note, '\n');
    const Ptr<OffersData> offer = OffersDataManager::Instance().GetData(bought.back());
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(bought.front());
    const bool isKnown = s_credit.IsMap() && s_credit["transaction_id"].Text() == purchase.transactionId;
    const Value* subscription = isKnown ? s_credit.Find("subscription") : nullptr;
    LKAnalyticsManager::TrackPayment({
        .success = error.empty(),
        .package = package,
        .productId = purchase.productId,
        .error = error,
        .paymentId = purchase.transactionId,
        .transactionId = purchase.transactionId,
        .isLimitedTimeOffer = offer && offer->LimitedTimeOffer(),
        .isFreeTrial = package && package->IsFreeTrialPack(),
        .specialId = bought.back(),
        .subscription = subscription ? *subscription : Value(),
    });
    if (!error.empty()) return;
    LKAnalyticsManager::TriggerInterstitialForLeanPlum("trigger.interstitial_store", "param.sku_id", bought.front());
    Multiplayer::GetPriceInUSDPackage(bought.front())->Execute(); // for onGetPriceInUsd
}

void LKIAPManager::PurchaseProduct(const std::string& productId, const std::string& packageId, const std::string& offerId)
{
    if (std::exchange(isBuyAProduct, true)) return;
    vipStatusBeforePurchaseOffer = PlayerInfoScript::Player().isVIPActive();
    List<PurchaseStore::Purchase> paid = Services::Get().purchases.Uncredited();
    paid.RemoveIf([&](const PurchaseStore::Purchase& purchase) { return purchase.productId != productId; });
    if (paid.empty()) return Pay(productId, NoteOf(packageId, offerId));
    // Nobody pays again for what has not come yet, unless the server does not take that payment, and he wants to.
    const PurchaseStore::Purchase& latest = paid.back();
    const auto ask = [latest](LKIAPManager& self) { self.AwaitCredit(latest); };
    if (!m_refused.Contains(latest.transactionId)) return ask(*this);
    const auto pay = [productId, note = NoteOf(packageId, offerId)](LKIAPManager& self) { self.Pay(productId, note); };
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!PURCHASE_REFUSED"),
        ZQXLocalization::Get("!!PURCHASE_REFUSED_WORDS"), Bind(this, pay), Bind(this, ask), ZQXLocalization::Get("!!PURCHASE_PAY_AGAIN"),
        ZQXLocalization::Get("!!PURCHASE_ASK_AGAIN"));
}

void LKIAPManager::Pay(const std::string& productId, const std::string& note)
{
    if (PurchaseStore::kIsStandIn) Toast("!!STORE_STAND_IN");
    SpindleSessionManager::useResumeAnalytics = false; // the device's payment sheet pauses the game; coming back from it is no new visit
    const auto onPaid = [](LKIAPManager& self, PurchaseResult result, PurchaseStore::Purchase purchase) {
        SpindleSessionManager::useResumeAnalytics = true;
        if (purchase.waits) Toast("!!STORE_PAYMENT_WAITS");
        if (result != PurchaseResult::Succeeded) {
            if (!purchase.waits) Report(purchase, result == PurchaseResult::Canceled ? "canceled" : "failed");
            if (!purchase.waits && result == PurchaseResult::Failure) PurchaseNews::TellFailed(/*isPaid=*/false);
            return self.EndPurchase(result);
        }
        self.AwaitCredit(purchase);
    };
    Services::Get().purchases.Buy(productId, note, Bind(this, onPaid));
}

void LKIAPManager::PurchaseSubscription(std::string_view groupId, BILLING_PERIOD period)
{
    if (isBuyAProduct) return;
    const Ptr<StoreData> package = StoreDataManager::Instance().GetSubsStoreDataToPurchase(groupId, period);
    const Ptr<PlayerSubsData> known = PlayerInfoScript::Subscriptions().GetPlayerSubsData(groupId);
    // It brings no gift to celebrate, so whoever waits for the new member hears of it by the time that was bought.
    ICMultiplayer::Instance()->isRenewSubscription = package && known && known->SubscriptionEndTime != 0 && !known->IsSubscriber();
    if (package) PurchaseProduct(package->ProductID(), package->ID, "");
    else onPurchaseRequestComplete(PurchaseResult::Failure);
}

void LKIAPManager::AwaitCredit(const PurchaseStore::Purchase& purchase)
{
    m_awaited = purchase.transactionId;
    m_awaitedUntil = Clock::Real() + kPatience;
    StartRoutine(ShowRingUntilCredited());
    Credit(purchase);
}

// What else the player does meanwhile would mix with what the purchase brings.
Routine LKIAPManager::ShowRingUntilCredited()
{
    co_await RealSeconds(0.25);
    if (!isBuyAProduct) co_return;
    const ICWaitIndicator::Hold ring;
    co_await Until([this] { return !isBuyAProduct; });
}

void LKIAPManager::OnPurchaseAnswered(bool isCredited)
{
    m_awaited.clear();
    if (isCredited) onCurrencyRewarded(true);
    else PurchaseNews::TellFailed(/*isPaid=*/true);
    EndPurchase(isCredited ? PurchaseResult::Succeeded : PurchaseResult::Failure);
}

static PaymentFunnel::Step StepOf(PurchaseResult result)
{
    using Step = PaymentFunnel::Step;
    if (result == PurchaseResult::Succeeded) return Step::PurchaseSuccess;
    return result == PurchaseResult::Canceled ? Step::PurchaseCancel : Step::PurchaseFailed;
}

void LKIAPManager::EndPurchase(TransactionResultType result)
{
    isBuyAProduct = false;
    ICMultiplayer::Instance()->isRenewSubscription = false;
    PaymentFunnel::SetStep(StepOf(result));
    onPurchaseRequestComplete(result);
    R34MainMenuManager::CheckOffers();
}

void LKIAPManager::CompletePendingPurchases()
{
    if (isBuyAProduct) return;
    for (const PurchaseStore::Purchase& purchase : Services::Get().purchases.Uncredited()) Credit(purchase);
}

// Goes on until the server has answered, whatever gets lost on the way.
void LKIAPManager::Credit(const PurchaseStore::Purchase& purchase)
{
    if (m_crediting.Contains(purchase.transactionId)) return;
    m_crediting.Add(purchase.transactionId);
    const List<std::string> bought = Split(purchase.note, '\n');
    const Multiplayer::PayloadFields fields = {{"product_id", purchase.productId}, {"package_id", bought.front()},
        {"offer_id", bought.back()}, {"transaction_id", purchase.transactionId}, {"receipt", purchase.receipt}};
    const auto onReply = [purchase](LKIAPManager& self, bool success, const Value&) { self.OnCreditAnswered(purchase, success); };
    const auto onLost = [purchase](LKIAPManager& self, bool) { self.StartRoutine(self.CreditAgain(purchase)); };
    Multiplayer::Post(SQSettings::PURCHASE_PATH(), fields, Bind(this, onReply))->IfLost(Bind(this, onLost))->Execute();
}

Routine LKIAPManager::CreditAgain(PurchaseStore::Purchase purchase)
{
    const auto isAwaited = [this, id = purchase.transactionId] { return m_awaited == id; };
    if (isAwaited() && Clock::Real() > m_awaitedUntil) OnPurchaseAnswered(false);
    co_await Until([isAwaited, lost = Clock::Real()] { return Clock::Real() > lost + (isAwaited() ? kPauseAwaited : kPauseElse); });
    m_crediting.Remove(purchase.transactionId);
    Credit(purchase);
}

void LKIAPManager::OnCreditAnswered(const PurchaseStore::Purchase& purchase, bool isCredited)
{
    m_crediting.Remove(purchase.transactionId);
    if (isCredited) Guarded("a note of a purchase", [&] { Services::Get().purchases.MarkCredited(purchase.transactionId); });
    else m_refused.Add(purchase.transactionId);
    Report(purchase, isCredited ? "" : "not credited");
    const List<std::string> bought = Split(purchase.note, '\n');
    if (isCredited) Guarded("news of a purchase", [&] { PurchaseNews::TellCredited(bought.front(), bought.back()); });
    if (m_awaited == purchase.transactionId) return OnPurchaseAnswered(isCredited);
    if (isCredited) onCurrencyRewarded(false);
    onIncompletePurchasesCompleteCallback(isCredited);
}

// {"package_id", "offer_id", "transaction_id"}, "rewards" where they are more than the package says, and of a "subscription" its dates
static void ProcessPurchaseCredited(MessageCursor data)
{
    const Value& credit = data.Current();
    s_credit = credit;
    const std::string package = credit["package_id"].Text();
    OffersDataManager& offers = OffersDataManager::Instance();
    Ptr<OffersData> offer = offers.GetData(credit["offer_id"].Text());
    if (offer) offer->DecrementStock();
    else offer = offers.GetOfferDataFromStoreDataID(package);
    if (offer) offer->SetLastPurchasedTime();
    if (const Ptr<StoreData> bought = StoreDataManager::Instance().GetData(package))
        PlayerVipInfoManager::Instance()->UpdateGrossRevenue(float(bought->PriceInUSD()) / 100, /*isGetFromServer=*/false);
    if (const Value* rewards = credit.Find("rewards")) { // for joining a subscription
        List<Ptr<RewardEntry>> entries;
        for (const auto& [id, amount] : rewards->Map()) entries.Add(New<RewardEntry>(id, amount.To<int>()));
        PlayerVipInfoManager::Instance()->AddRewardPending(std::move(entries));
        PlayerVipInfoManager::Instance()->CheckShowSubsRewards();
    }
    ICMultiplayerEvent::onPurchaseCredited(package, credit["offer_id"].Text(), credit["transaction_id"].Text());
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::PURCHASE_CREDITED, Granted(ProcessPurchaseCredited)); });

// ---- Other currencies

void LKIAPManager::PurchaseAltOffer(const Ptr<OffersData>& offer)
{
    if (!offer || offer->OfferType != OfferTypeEnum::AlternativeCurrency || !currentAltOfferID.empty()) return;
    if (!offer->IsEnoughCurrency()) return ShowNotEnoughCurrency(offer->AlternativeCostID);
    vipStatusBeforePurchaseOffer = PlayerInfoScript::Player().isVIPActive();
    currentAltOfferID = offer->ID;
    const Ptr<TFServerOp> request = Multiplayer::AltCurrencyOfferPusrchase(offer->ID, PlayerInfoScript::State().TriggerPointId,
        Bind(this, [](LKIAPManager& self, bool success, const Value&) { self.OnAltOfferAnswered(success); }));
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void LKIAPManager::OnAltOfferAnswered(bool success)
{
    currentAltOfferID.clear();
    PaymentFunnel::SetStep(success ? PaymentFunnel::Step::PurchaseSuccess : PaymentFunnel::Step::PurchaseFailed);
    onCompletePurchaseAlternativeOfferCallback(success);
    if (success) R34MainMenuManager::CheckOffers();
}

void LKIAPManager::ShowNotEnoughCurrency(std::string_view currencyID, Callback<> action, Callback<> closeAction)
{
    ContextualUpsellPopupController_R45::Open(currencyID, std::move(action), std::move(closeAction));
}
