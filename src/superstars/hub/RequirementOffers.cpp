// RosterSuperstarTokensRequirementController: the offer that brings most of what is missing, and its purchase.
#include "analytics/PaymentFunnel.h"
#include "app/home/MainMenuController.h"
#include "engine/scene/Instantiate.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreRowBanner.h"
#include "store/screen/StoreRowCombo.h"
#include "superstars/hub/RosterSuperstarTokensRequirementController.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

using Screen = RosterSuperstarTokensRequirementController;

static constexpr float kTileScale = 0.8f;

// ---- Which one

static int GetTotalOfItemInOffer(const OffersData& offer, const std::string& itemID)
{
    int total = 0;
    for (const List<Ptr<RewardEntry>>* rewards : {&offer.bonuses, &offer.gifts})
        for (const Ptr<RewardEntry>& reward : *rewards)
            if (reward->ItemRewarded && reward->ItemRewarded->GetItemID() == itemID) total += reward->Amount;
    return total;
}

template <class Worth>
static Ptr<OffersData> FirstOfHighest(const List<Ptr<OffersData>>& offers, Worth worth)
{
    Ptr<OffersData> best;
    for (const Ptr<OffersData>& offer : offers)
        if (!best || worth(*offer) > worth(*best)) best = offer;
    return best;
}

// Of those that hold most of it, the dearest for money; without one the dearest for anything else.
static Ptr<OffersData> FindBestOffer(const std::string& itemID)
{
    List<Ptr<OffersData>> forMoney, forOther;
    int most = 1;
    for (const Ptr<OffersData>& offer : OffersManager::SegmentOffers()) {
        const int total = offer->IsActive() ? GetTotalOfItemInOffer(*offer, itemID) : 0;
        if (total < most) continue;
        if (total > most) {
            forMoney.clear();
            forOther.clear();
        }
        most = total;
        const bool isForMoney = offer->OfferType != OfferTypeEnum::AlternativeCurrency;
        if (!isForMoney) forOther.Add(offer);
        else if (StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID)) forMoney.Add(offer);
    }
    if (forMoney.empty()) return FirstOfHighest(forOther, [](const OffersData& offer) { return offer.AlternativeCostAmount; });
    return FirstOfHighest(
        forMoney, [](const OffersData& offer) { return StoreDataManager::Instance().GetData(offer.hardCurrencyPackageID)->PriceInUSD(); });
}

void Screen::PopulateOfferUpsell(const std::string& itemID)
{
    Empty(Upsell_Tile_Root);
    Switch(Upsell_Tile_Root, false);
    if (LKIAPManager::HasInstance()) LKIAPManager::Instance()->Init();
    const Ptr<OffersData> offer = FindBestOffer(itemID);
    const Ptr<ActiveOfferInfo> info = offer ? ActiveOfferInfo::WithProduct(offer) : nullptr;
    PaymentFunnel::SetStepNECLoaded(info ? offer->ID : "null");
    if (!info) return;
    const Ptr<StoreRowData> row = New<StoreRowData>(info);
    const Ref<SceneObject> rowTemplate = UITemplates::GetPrefab(row->GetPrefabName());
    if (!rowTemplate) return;
    const Ref<SceneObject> made = Instantiate(rowTemplate, Upsell_Tile_Root);
    const StoreOfferCallback tapped = Bind(this, &Screen::OnClickOfferTileCallback);
    if (const Ref<StoreRowCombo> combo = made->GetComponentBelow<StoreRowCombo>(Inactive::Include)) {
        combo->Populate(row, tapped, {.fillsEmpty = true, .isFromStore = false});
        combo->SetSmallSize(kTileScale);
    } else {
        made->GetComponentBelow<StoreOfferTileR37>(Inactive::Include)->Populate(row, tapped, {.isFromStore = false});
        if (const Ref<StoreRowBanner> banner = made->GetComponentBelow<StoreRowBanner>(Inactive::Include)) banner->SetSmallSize(kTileScale);
    }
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
