// StoreMain: a tap on an offer, and what becomes of the purchase.
#include "analytics/LKAdsManager.h"
#include "analytics/PaymentFunnel.h"
#include "app/home/MainMenuController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Instantiate.h"
#include "gacha/GrabBagEvents.h"
#include "gacha/GrabBagInfo.h"
#include "items/CurrencyManager.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/NestedOfferController.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StorePackOfferPopup.h"
#include "store/screen/StoreStackController.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

static Ptr<ScreenInfo> With(ScreenInfo info) { return New<ScreenInfo>(std::move(info)); }
static bool IsStacked() { return bool(UIManager::Instance()->TryGetScreen<StoreStackController>()); }

// ---- The tap

void StoreMain::OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& offer)
{
    offerClicked = offer;
    if (offer->bagInfo) return UIManager::Instance()->QueuePush("frontEnd_grabBag", With({{"grabbag", offer->bagInfo}}));
    const Ptr<OffersData>& data = offer->offerData;
    if (data->IsNested) {
        PaymentFunnel::SetStep(PaymentFunnel::Step::OfferNestedTap, data);
        return UIManager::Instance()->QueuePush("frontEnd_store_v2_nested_offer", With({{"offerData", offer}}));
    }
    PaymentFunnel::SetStep(PaymentFunnel::Step::OfferTap, data);
    if (data->IsCashOffer && offer->storeData) {
        if (offer->product) LKIAPManager::Instance()->PurchaseProduct(offer->product->productId, offer->storeData->ID, "");
        return;
    }
    if (data->OfferType == OfferTypeEnum::CashContract)
        return MainMenuController::Instance()->OpenContractBuyScreen(data, &StoreMain::OfferConfirmModalCallback);
    if (!offer->ShowConfirmModal()) return OfferConfirmModalCallback(true, data);
    const Ptr<StoreRowData> row = As<StoreRowData>(RowOfOffer(data->ID));
    StoreConfirmModals::Instance()->Show({&StoreMain::OfferConfirmModalCallback, data, offer->product, row ? row->analyticIndex : -1});
}

void StoreMain::SidebarOpenOfferModal(const std::string& offerID)
{
    const Ptr<OffersData> offer = OffersDataManager::Instance().GetData(offerID);
    if (!offer) return;
    const auto ask = [offer](const Ptr<ZQXIAPProduct>& product) {
        if (StoreConfirmModals::Instance())
            StoreConfirmModals::Instance()->Show(&StoreMain::OfferConfirmModalCallback, offer, product, true);
    };
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
    if (package) LKIAPManager::Instance()->GetProductInfoWithCallback(package->ProductID(), ask);
    else if (offer->OfferType == OfferTypeEnum::AlternativeCurrency) ask(nullptr);
}

// ---- The purchase

void StoreMain::OfferConfirmModalCallback(bool confirmed, const Ptr<OffersData>& offer)
{
    if (!confirmed || !offer || !offer->IsPassSubsAndVipRequirement()) return;
    LKIAPManager& purchases = *LKIAPManager::Instance();
    const Ref<StoreMain> store = Instance();
    if (store) store->ListenToPurchases(true);
    if (offer->OfferType == OfferTypeEnum::AlternativeCurrency) return purchases.PurchaseAltOffer(offer);
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
    if (!package) return;
    purchases.Init();
    purchases.PurchaseProduct(package->ProductID(), package->ID, offer->ID);
}

void StoreMain::ConfirmPurchaseCoin(bool confirmed, const Ptr<OffersData>& offer)
{
    const Ptr<StoreData> package = confirmed && offer ? StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID) : nullptr;
    if (!confirmed || !offer) return;
    if (!package) return OfferRequirement::TellThereAreNoProducts();
    const int64_t missing = package->CurrencyCountFrom - PlayerInfoScript::Resources().GetCurrencyAmount(package->CurrencyConvertFrom);
    if (missing > 0) return StorePackOfferPopup::ShowCashPackOffer(missing, [offer] { ConfirmPurchaseCoin(true, offer); }, nullptr);
    const auto report = [offer](bool success, const Value&) {
        PaymentFunnel::SetStep(success ? PaymentFunnel::Step::PurchaseSuccess : PaymentFunnel::Step::PurchaseFailed, offer);
    };
    CurrencyManager::ConvertCurrency(package->ID, report);
}

void StoreMain::ListenToPurchases(bool listens)
{
    if (listens == m_listens || !LKIAPManager::HasInstance()) return;
    m_listens = listens;
    LKIAPManager& purchases = *LKIAPManager::Instance();
    const auto onBagOpened = [](StoreMain& self, const auto&...) {
        self.needRefreshOfferTab = true;
        self.SetRefestNestedScreen(true);
    };
    const auto onReward = [](StoreMain& self) { self.RefreshTab(true); };
    const auto onPaidBefore = [](StoreMain& self, bool isCredited) {
        if (isCredited) self.OnPurchaseRequestComplete(PurchaseResult::Succeeded);
    };
    if (listens) {
        purchases.onPurchaseRequestComplete += Bind(this, &StoreMain::OnPurchaseRequestComplete);
        purchases.onIncompletePurchasesCompleteCallback += Bind(this, onPaidBefore);
        purchases.onCompletePurchaseAlternativeOfferCallback += Bind(this, &StoreMain::OnPurchaseAlternativeOfferCallback);
        ICMultiplayerEvent::onProcessGrabBagOpen += Bind(this, onBagOpened);
        LKAdsManager::Instance()->OnRewardsEarned += Bind(this, onReward);
    } else {
        purchases.onPurchaseRequestComplete -= Bind(this, &StoreMain::OnPurchaseRequestComplete);
        purchases.onIncompletePurchasesCompleteCallback -= Bind(this, onPaidBefore);
        purchases.onCompletePurchaseAlternativeOfferCallback -= Bind(this, &StoreMain::OnPurchaseAlternativeOfferCallback);
        ICMultiplayerEvent::onProcessGrabBagOpen -= Bind(this, onBagOpened);
        if (LKAdsManager::HasInstance()) LKAdsManager::Instance()->OnRewardsEarned -= Bind(this, onReward);
    }
}

// PurchaseNews tells what it has brought.
void StoreMain::OnPurchaseRequestComplete(PurchaseResult result)
{
    const bool showsOffers = IsStacked() && mCurrentTab != TabType::Subscription;
    if (result == PurchaseResult::Failure && showsOffers) RefreshTab(true);
    if (result != PurchaseResult::Succeeded) return;
    SetRefestNestedScreen(true);
    if (showsOffers) RefreshTab(true);
    if (MainMenuStackRoot::isTop() && MainMenuController::HasInstance()) MainMenuController::Instance()->UpdateOffers();
}

void StoreMain::OnPurchaseAlternativeOfferCallback(bool success)
{
    if (!success) return;
    SetRefestNestedScreen(true);
    if (!IsStacked()) return;
    needRefreshOfferTab = true; // the tile of a free offer shows first that it was claimed
    if (!RewardController_r25::IsCelebrating() && As<StoreStackController>(UIManager::Instance()->TopScreen())) OnFocusManually();
}

void StoreMain::SetRefestNestedScreen(bool needsRefresh)
{
    needRefreshNestedScreen = needsRefresh && UIManager::Instance()->TryGetScreen<NestedOfferController>();
}
