// ContextualUpsellTile_R45: what its buttons do.
#include "analytics/ProposalContext.h"
#include "analytics/TrackUIData_R49.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/offers/ProposalReports.h"
#include "store/offers/StockCheck.h"
#include "store/purchase/LKIAPManager.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/upsell/ContextualUpsellTile_R45.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

void ContextualUpsellTile_R45::ShakeButtonBuy(Callback<> then) { PlayTween(shakeTween, std::move(then)); }

void ContextualUpsellTile_R45::OnTappedPurchaseOffer()
{
    if (!_offer) return;
    if (!_offer->IsPassSubsRequirement())
        return ShakeButtonBuy(Bind(this, [](ContextualUpsellTile_R45& self) {
            OfferRequirement::ExplainMissingSubscription(*self._offer, Bind(&self, &ContextualUpsellTile_R45::OnClickOfferSubscribe));
        }));
    if (!_offer->IsPassVipRequirement())
        return ShakeButtonBuy(Bind(this, [](ContextualUpsellTile_R45& self) {
            UIManager::Instance()->QueuePush(
                "frontEnd_vip_info_popup", New<ScreenInfo>(ScreenInfo{{"vip_level", self._offer->VipReq}}), /*showOnTop=*/true);
        }));
    if (const Ref<ContextualUpsellPopupController_R45>& popup = UpsellData->ParentUpsellPopup) {
        popup->SetOfferID_R56(_offer->ID);
        popup->SetOfferID_R57(_offer->ID);
    }
    if (_offer->OfferType == OfferTypeEnum::AlternativeCurrency) {
        OffersTriggerPointDataManager::SurfaceAfterPurchase(_offer->ID, "Upsell");
        return ExecuteOnClickOffersBuy();
    }
    if (!LKIAPManager::Instance()->GetAllProductData()) return OfferRequirement::TellThereAreNoProducts();
    OffersTriggerPointDataManager::SurfaceAfterPurchase(_offer->ID, "Upsell");
    // The list may show another offer in this tile before the answer comes.
    CheckStock(_offer->ID, Bind(this, [offer = _offer](ContextualUpsellTile_R45& self, bool isInStock) {
        if (isInStock && self._offer == offer) self.ExecuteOnClickOffersBuy();
    }));
}

void ContextualUpsellTile_R45::ExecuteOnClickOffersBuy()
{
    ProposalReports::Offer(*_offer, ProposalActionType::accept, tileIndex);
    _purchaseCallback(_offerInfo);
}

// ---- Subscriptions

void ContextualUpsellTile_R45::OnClickOfferSubscribe()
{
    const std::string lacking = _offer->GetSubsNotPass();
    const std::string group = lacking.empty() ? PlayerVipInfoManager::Instance()->GetSubsGroupLTVTargeting(false) : lacking;
    const Callback<bool> done = Bind(this, &ContextualUpsellTile_R45::OnPurchaseSubscriptionCompleted);
    UIManager::Instance()->QueuePush("frontEnd_subs_offer_details_r32",
        New<ScreenInfo>(ScreenInfo{{"sub_group_id", group}, {"purchase_action", done}}), /*showOnTop=*/true);
}

void ContextualUpsellTile_R45::OnPurchaseSubscriptionCompleted(bool success)
{
    if (success && UpsellData->ParentUpsellPopup) UpsellData->ParentUpsellPopup->PopulateData(true);
}

// ---- More and less

void ContextualUpsellTile_R45::OnTappedExpandView()
{
    const Ref<ContextualUpsellPopupController_R45> popup = UpsellData ? UpsellData->ParentUpsellPopup : nullptr;
    if (!_offer || !popup) return;
    if (popup->openFromShardPopup()) SendAnalyticsForShards_R56(true);
    popup->UpdateExpandView(tileIndex, !isExpand);
}

void ContextualUpsellTile_R45::SendAnalyticsForShards_R56(bool isClickView)
{
    LKAnalyticsManager::TrackUI({.screenId = "Pop_Convert_Shards",
                                    .screenName = "ShardConversionPopup",
                                    .screenType = "screen",
                                    .category = isClickView ? "offer_view_more" : "offer_impression",
                                    .interactionType = isClickView ? "tap" : "load",
                                    .interactionObject = isClickView ? "view_more_button" : "",
                                    .screenContent = _offer ? _offer->ID : "",
                                    .flowName = "overshard_sink"},
        true);
}
