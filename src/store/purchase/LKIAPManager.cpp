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
#include "items/RewardEntry.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "net/SQSettings.h"
#include "net/TFServerOp.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/OpenPayments.h"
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

// The desktop's stand-in for a store sells what the table names, at its prices.
static void StockTheShelves(PurchaseStore& store)
{
    if (!store.products.empty()) return;
    for (const Ptr<StoreData>& package : StoreDataManager::Instance().GetDatabase()) {
        if (package->ProductID().empty()) continue;
        PurchaseStore::Product product{package->ProductID(), package->Name(), package->Description()};
        product.priceText = StoreData::PriceText(package->PriceInUSD());
        product.price = package->PriceInUSD() / 100.0;
        if (package->HasIntroductory) product.introductoryPriceText = StoreData::PriceText(package->IntroductoryPrice);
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
        const Ptr<ZQXIAPProduct> fresh = New<ZQXIAPProduct>(product, package ? package->PriceInUSD() : 0);
        const Ptr<ZQXIAPProduct> known = m_products.Get(product.id);
        if (!known) m_products.Set(product.id, fresh);
        else known->Update(*fresh); // screens hold it
    }
    ShowOpenPayments();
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
    const std::optional<PurchaseStore::Purchase> open = FindOpenPayment(productId);
    if (!open) Pay(productId, NoteOf(packageId, offerId));
    else if (open->waits) StartRoutine(TellThatItWaits());
    else AwaitCredit(*open);
}

// ---- Payments that have brought nothing yet

// A month and a year of one membership.
static bool BringTheSame(std::string_view productId, std::string_view other)
{
    const std::string group = StoreDataManager::Instance().GetSubsGroupId(productId);
    return !group.empty() && group == StoreDataManager::Instance().GetSubsGroupId(other);
}

// That of the product itself, or one of the same membership that still waits: agreed to, both would be paid.
std::optional<PurchaseStore::Purchase> LKIAPManager::FindOpenPayment(std::string_view productId) const
{
    std::optional<PurchaseStore::Purchase> own, other;
    for (const PurchaseStore::Purchase& purchase : Services::Get().purchases.Noted()) {
        if (purchase.productId == productId) own = purchase;
        else if (purchase.waits && BringTheSame(purchase.productId, productId)) other = purchase;
    }
    return own ? own : other;
}

void LKIAPManager::ShowOpenPayments()
{
    bool hasChanged = false;
    for (const auto& [id, product] : m_products) {
        const std::optional<PurchaseStore::Purchase> open = FindOpenPayment(id);
        hasChanged |= product->SetOpenPayment(open ? ZQXLocalization::Get(open->waits ? "!!PRICE_WAITS" : "!!PRICE_PAID") : "");
    }
    if (hasChanged) OpenPayments::changed();
}

// In a later frame, as all answers to a purchase.
Routine LKIAPManager::TellThatItWaits()
{
    co_await NextFrame();
    Toast("!!STORE_PAYMENT_WAITS");
    EndPurchase(PurchaseResult::Canceled);
}

// The server has refused the receipt more than once. Whoever closes the question has decided nothing.
void LKIAPManager::AskWhetherToPayAgain(const PurchaseStore::Purchase& refused)
{
    if (!SimplePopupController::HasInstance()) return;
    const auto ask = [refused](LKIAPManager& self) {
        const List<std::string> bought = Split(refused.note, '\n');
        if (self.FindOpenPayment(refused.productId)) self.PurchaseProduct(refused.productId, bought.front(), bought.back());
    };
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!PURCHASE_REFUSED"),
        ZQXLocalization::Get("!!PURCHASE_REFUSED_WORDS"), Bind(this, ask),
        Bind(this, [refused](LKIAPManager& self) { self.PayAgain(refused); }), ZQXLocalization::Get("!!PURCHASE_ASK_AGAIN"),
        ZQXLocalization::Get("!!PURCHASE_PAY_AGAIN"), SimplePopupController::PopupPriority::Normal, /*showClose=*/true);
}

// Unless it has come while the question stood there, or is being handed in again.
void LKIAPManager::PayAgain(const PurchaseStore::Purchase& refused)
{
    const std::optional<PurchaseStore::Purchase> open = FindOpenPayment(refused.productId);
    if (!open || open->transactionId != refused.transactionId || std::exchange(isBuyAProduct, true)) return;
    if (m_crediting.Contains(refused.transactionId)) AwaitCredit(refused);
    else Pay(refused.productId, refused.note);
}

void LKIAPManager::Pay(const std::string& productId, const std::string& note)
{
    Services::Get().purchases.onAgreed = Bind(this, &LKIAPManager::CompletePendingPurchases);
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

static PaymentFunnel::Step StepOf(PurchaseResult result)
{
    using Step = PaymentFunnel::Step;
    if (result == PurchaseResult::Succeeded) return Step::PurchaseSuccess;
    return result == PurchaseResult::Canceled ? Step::PurchaseCancel : Step::PurchaseFailed;
}

void LKIAPManager::EndPurchase(TransactionResultType result)
{
    isBuyAProduct = false;
    m_awaited.clear();
    ICMultiplayer::Instance()->isRenewSubscription = false;
    PaymentFunnel::SetStep(StepOf(result));
    ShowOpenPayments();
    onPurchaseRequestComplete(result);
    R34MainMenuManager::CheckOffers();
    for (const PurchaseStore::Purchase& purchase : Services::Get().purchases.Uncredited()) // somebody may have agreed meanwhile
        if (!m_refused.Contains(purchase.transactionId)) Credit(purchase);
}

void LKIAPManager::CompletePendingPurchases()
{
    if (isBuyAProduct) return;
    for (const PurchaseStore::Purchase& purchase : Services::Get().purchases.Uncredited()) Credit(purchase);
    ShowOpenPayments();
}

// Goes on until the server has decided, whatever gets lost or fails on the way.
void LKIAPManager::Credit(const PurchaseStore::Purchase& purchase)
{
    if (m_crediting.Contains(purchase.transactionId)) return;
    const List<std::string> bought = Split(purchase.note, '\n');
    const Multiplayer::PayloadFields fields = {{"product_id", purchase.productId}, {"package_id", bought.front()},
        {"offer_id", bought.back()}, {"transaction_id", purchase.transactionId}, {"receipt", purchase.receipt}};
    const auto onReply = [purchase](LKIAPManager& self, bool success, const Value&) {
        const Ptr<TFServerOp> request = self.m_crediting.Get(purchase.transactionId);
        if (success || !request || request->Succeeded()) self.OnCreditAnswered(purchase, success);
        else self.StartRoutine(self.CreditAgain(purchase)); // the server is in trouble, and has decided nothing
    };
    const auto onLost = [purchase](LKIAPManager& self, bool) { self.StartRoutine(self.CreditAgain(purchase)); };
    const Ptr<TFServerOp> request = Multiplayer::Post(SQSettings::PURCHASE_PATH(), fields, Bind(this, onReply))->IfLost(Bind(this, onLost));
    m_crediting.Set(purchase.transactionId, request);
    request->Execute();
}

Routine LKIAPManager::CreditAgain(PurchaseStore::Purchase purchase)
{
    const auto isAwaited = [this, id = purchase.transactionId] { return m_awaited == id; };
    if (isAwaited() && Clock::Real() > m_awaitedUntil) {
        PurchaseNews::TellFailed(/*isPaid=*/true);
        EndPurchase(PurchaseResult::Failure);
    }
    co_await Until([isAwaited, lost = Clock::Real()] { return Clock::Real() > lost + (isAwaited() ? kPauseAwaited : kPauseElse); });
    m_crediting.Remove(purchase.transactionId);
    Credit(purchase);
}

void LKIAPManager::OnCreditAnswered(const PurchaseStore::Purchase& purchase, bool isCredited)
{
    m_crediting.Remove(purchase.transactionId);
    const bool isAwaited = m_awaited == purchase.transactionId, wasRefused = m_refused.Contains(purchase.transactionId);
    if (isCredited) Guarded("a note of a purchase", [&] { Services::Get().purchases.MarkCredited(purchase.transactionId); });
    else if (!wasRefused) m_refused.Add(purchase.transactionId);
    ShowOpenPayments();
    Report(purchase, isCredited ? "" : "not credited");
    const List<std::string> bought = Split(purchase.note, '\n');
    if (isCredited) Guarded("news of a purchase", [&] { PurchaseNews::TellCredited(bought.front(), bought.back()); });
    if (isCredited) onCurrencyRewarded(isAwaited);
    if (!isAwaited) return onIncompletePurchasesCompleteCallback(isCredited);
    EndPurchase(isCredited ? PurchaseResult::Succeeded : PurchaseResult::Failure);
    if (isCredited) return;
    if (wasRefused) AskWhetherToPayAgain(purchase);
    else PurchaseNews::TellFailed(/*isPaid=*/true);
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
