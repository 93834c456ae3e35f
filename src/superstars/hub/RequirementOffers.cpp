// RosterSuperstarTokensRequirementController: the offer that brings most of what is missing, and its purchase.
#include "analytics/PaymentFunnel.h"
#include "app/home/MainMenuController.h"
#include "store/offers/OffersManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/PopupRow.h"
#include "store/screen/StoreConfirmModals.h"
#include "superstars/hub/RosterSuperstarTokensRequirementController.h"
#include "ui/TemplateParts.h"

using Screen = RosterSuperstarTokensRequirementController;

void Screen::PopulateOfferUpsell(const std::string& itemID)
{
    Empty(Upsell_Tile_Root);
    Switch(Upsell_Tile_Root, false);
    if (LKIAPManager::HasInstance()) LKIAPManager::Instance()->Init();
    const Ptr<OffersData> offer = OffersManager::BestOfferWith(itemID);
    const Ptr<ActiveOfferInfo> info = offer ? ActiveOfferInfo::WithProduct(offer) : nullptr;
    PaymentFunnel::SetStepNECLoaded(info ? offer->ID : "null");
    if (!info) return;
    if (!PopupRow::Add(Upsell_Tile_Root, New<StoreRowData>(info), Bind(this, &Screen::OnClickOfferTileCallback), {.scale = 0.8f})) return;
    Switch(Upsell_Tile_Root, true);
}

// ---- Buying it. The tile itself has refused what is sold out, over, or without a product.

void Screen::OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& info)
{
    const Ptr<OffersData>& offer = info->offerData;
    if (!offer || offer->IsNested || (info->storeData && offer->IsCashOffer)) return;
    PaymentFunnel::SetStep(PaymentFunnel::Step::OfferTap, offer);
    const auto confirmed = Bind(this, &Screen::OfferConfirmModalCallback);
    if (info->IsFreeOffer() && offer->gifts.Count() + offer->bonuses.Count() <= 1) OfferConfirmModalCallback(true, offer);
    else if (offer->OfferType == OfferTypeEnum::CashContract) MainMenuController::Instance()->OpenContractBuyScreen(offer, confirmed);
    else StoreConfirmModals::Instance()->Show(confirmed, offer, info->product);
}

void Screen::OfferConfirmModalCallback(bool isConfirmed, const Ptr<OffersData>& offer)
{
    if (!isConfirmed || !offer || !offer->IsPassSubsAndVipRequirement()) return;
    const bool isForMoney = offer->OfferType != OfferTypeEnum::AlternativeCurrency;
    const Ptr<StoreData> package = isForMoney ? StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID) : nullptr;
    if (isForMoney && !package) return;
    PaymentFunnel::ignoreStep = PaymentFunnel::Step::CloseNECPopup; // it closes because of the purchase
    Close();
    if (package) LKIAPManager::Instance()->PurchaseProduct(package->ProductID(), package->ID, offer->ID);
    else LKIAPManager::Instance()->PurchaseAltOffer(offer);
}
