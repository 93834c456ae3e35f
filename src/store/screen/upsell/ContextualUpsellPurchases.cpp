// ContextualUpsellPopupController_R45: buying, and the offers that have to be bought before.
#include "analytics/PaymentFunnel.h"
#include "app/profile/SCSManager.h"
#include "app/startup/SceneFlowManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "superstars/shards/ShardsSeekingController_R56.h"

using Popup = ContextualUpsellPopupController_R45;

void ContextualUpsellPopupController_R45::OnClickPurchaseProcess(const Ptr<ActiveOfferInfo>& offer)
{
    if (!offer || !offer->offerData || offer->IsNested()) return;
    PaymentFunnel::SetStep(PaymentFunnel::Step::OfferTap, offer->offerData);
    if (!offer->storeData || !offer->offerData->IsCashOffer) return OfferConfirmOfferModalCallback(offer);
    if (!offer->product) return;
    LKIAPManager& store = *LKIAPManager::Instance();
    StopListening();
    store.onPurchaseRequestComplete += Bind(this, &Popup::OnPurchaseCashComplete);
    store.PurchaseProduct(offer->product->productId, offer->storeData->ID, "");
}

void ContextualUpsellPopupController_R45::OfferConfirmOfferModalCallback(const Ptr<ActiveOfferInfo>& offerInfo)
{
    const Ptr<OffersData>& offer = offerInfo->offerData;
    if (!offer->IsPassSubsAndVipRequirement()) return Back();
    LKIAPManager& store = *LKIAPManager::Instance();
    if (offer->OfferType != OfferTypeEnum::AlternativeCurrency) {
        const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
        if (!package) return;
        StopListening();
        store.Init();
        store.onPurchaseRequestComplete += Bind(this, &Popup::OnPurchaseCashComplete);
        return store.PurchaseProduct(package->ProductID(), package->ID, offer->ID);
    }
    if (!offer->IsEnoughCurrency()) return ProcessNotEnoughCurrencyToAnPurchaseOffer(*offer);
    StopListening();
    store.onCompletePurchaseAlternativeOfferCallback += Bind(this, &Popup::OnPurchaseAltOfferComplete);
    store.PurchaseAltOffer(offer);
}

void ContextualUpsellPopupController_R45::StopListening()
{
    if (!LKIAPManager::HasInstance()) return;
    LKIAPManager::Instance()->onPurchaseRequestComplete -= Bind(this, &Popup::OnPurchaseCashComplete);
    LKIAPManager::Instance()->onCompletePurchaseAlternativeOfferCallback -= Bind(this, &Popup::OnPurchaseAltOfferComplete);
}

void ContextualUpsellPopupController_R45::OnPurchaseCashComplete(PurchaseResult result)
{
    StopListening();
    if (result == PurchaseResult::Succeeded) OnPurchaseSuccess();
}
void ContextualUpsellPopupController_R45::OnPurchaseAltOfferComplete(bool success)
{
    StopListening();
    if (success) OnPurchaseSuccess();
}

// What the player may buy follows from what he has bought.
void ContextualUpsellPopupController_R45::OnPurchaseSuccess()
{
    const auto onSegment = [](Popup& self, bool, const Value&) {
        if (!Ref(&self) || self.m_levels.empty()) return; // it has closed meanwhile
        self.PopulateData(true);
        if (self.shardsSeeking) self.shardsSeeking->PopulateShardIcon();
        const bool canGoOn = !SceneFlowManager::InBattleScene() && !self.IsNested();
        const Callback<> action = canGoOn ? std::exchange(self.m_levels.back().purchaseAction, nullptr) : nullptr;
        const bool isSoldOut = self.listOffersData.empty() && !self.IsEmbedded(); // an empty list would look as if he had bought nothing
        if (!action && !isSoldOut) return;
        RewardController_r25::Afterwards(Bind(&self, [action](Popup& shown) {
            if (shown.IsNested()) return shown.Back(); // he has what the other offer costs
            shown.UIScreen::Back();                    // it would cover what the action shows
            if (action) action();
        }));
    };
    SCSManager::UpdateSegmenDataImmediately(Bind(this, onSegment), true);
}

// ---- What an offer costs may have to be bought first

void ContextualUpsellPopupController_R45::ProcessNotEnoughCurrencyToAnPurchaseOffer(const OffersData& offer)
{
    const Ptr<UpsellTargetItem> price = New<UpsellTargetItem>(UpsellTargetItem::ItemType::Currency, offer.AlternativeCostID);
    ChangeLevel(Bind(this, [price](Popup& self) { self.m_levels.Add({price}); }));
}

// Out with the one list, in with the other.
void ContextualUpsellPopupController_R45::ChangeLevel(Callback<> change)
{
    const auto show = [change](Popup& self) {
        change();
        self.InitData();
        self.RunIntroWithCallback(Bind(&self, [](Popup& shown) { shown.RefreshContainerView(false); }));
    };
    if (IsEmbedded() || !RunOutroWithCallback(Bind(this, show))) show(*this);
}
