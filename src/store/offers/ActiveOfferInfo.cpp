#include "store/offers/ActiveOfferInfo.h"

#include "analytics/ProposalContext.h"
#include "app/assets/HoldCount.h"
#include "app/profile/SCSUserAttributes.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OfferSectionData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/StoreReports.h"

ActiveOfferInfo::ActiveOfferInfo(Ptr<OffersData> offer, Ptr<StoreData> package)
    : offerData(std::move(offer)),
      storeData(std::move(package)),
      CombinType(offerData->CombinType),
      weight(offerData->OfferWeight),
      PlayerSeen_Cache(offerData->PlayerSeen())
{
    if (PlayerSeen_Cache) OffersDataManager::Instance().UpdateOfferSeen(*offerData, true);
}

ActiveOfferInfo::ActiveOfferInfo(Ptr<GrabBagInfo> bag)
    : bagInfo(std::move(bag)), CombinType(bagInfo->data()->CombinType()), weight(bagInfo->data()->OfferWeight), PlayerSeen_Cache(true)
{
}

Ptr<ActiveOfferInfo> ActiveOfferInfo::WithProduct(const Ptr<OffersData>& offer)
{
    if (offer->OfferType == OfferTypeEnum::AlternativeCurrency) return New<ActiveOfferInfo>(offer);
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
    if (!package) return nullptr;
    const Ptr<ActiveOfferInfo> info = New<ActiveOfferInfo>(offer, package);
    info->product = LKIAPManager::GetProductDetail(package->ProductID());
    return info;
}

const std::string& ActiveOfferInfo::ID() const { return offerData ? offerData->ID : bagInfo->data()->ID; }
const std::string& ActiveOfferInfo::ParentID() const { return offerData ? offerData->ParentID : bagInfo->data()->OfferParentID; }
bool ActiveOfferInfo::IsMatch(std::string_view id) const { return ID() == id || (IsNested() && offerData->IsOfferListContainsID(id)); }
Ptr<OffersData> ActiveOfferInfo::OfferParent() const
{
    return ParentID().empty() ? nullptr : OffersDataManager::Instance().GetData(ParentID());
}

int ActiveOfferInfo::Stock() const { return offerData ? offerData->Stock() : bagInfo->availableCount(); }

bool ActiveOfferInfo::IsFreeOffer() const
{
    if (bagInfo) return bagInfo->data()->Cost() == 0;
    return !offerData->HoldsOthers() && offerData->IsFreeOffer(storeData);
}

bool ActiveOfferInfo::ShowConfirmModal() const
{
    return !offerData || !IsFreeOffer() || !offerData->IsPassSubsAndVipRequirement() ||
           offerData->gifts.Count() + offerData->bonuses.Count() > 0;
}

OffersData::Price ActiveOfferInfo::GetPrice() const
{
    if (offerData) return offerData->GetOfferPrice(product);
    const int cost = bagInfo->data()->Cost(), before = OffersData::PriceBefore(cost, bagInfo->data()->DiscountPercentage);
    return {ZQXLocalization::GetFormattedNumber(cost), before > 0 ? ZQXLocalization::GetFormattedNumber(before) : ""};
}

OffersData::OptionalTime ActiveOfferInfo::EndDate() const
{
    if (bagInfo) return bagInfo->unclaimedCount() <= 0 ? bagInfo->data()->EndTime : std::nullopt;
    if (offerData->LimitedTimeOffer() && offerData->OfferInteractedDate)
        return *offerData->OfferInteractedDate + Duration::FromMinutes(offerData->DurationInMin);
    return offerData->EndDate;
}

Ptr<OfferSectionData> ActiveOfferInfo::SectionData() const
{
    const std::string& section = offerData ? offerData->OfferSectionID : bagInfo->data()->OfferSectionId;
    return section.empty() ? nullptr : OfferSectionDataManager::Instance().GetData(section);
}
Ptr<OfferDisplayData> ActiveOfferInfo::Display() const
{
    return offerData ? offerData->StoreOfferDisplayData() : bagInfo->data()->StoreOfferDisplayData();
}

std::string ActiveOfferInfo::GetStoreTileTemplateName() const
{
    switch (CombinType) {
    case CombinationType::Banner: return "frontEnd_store_v2_row_banner";
    case CombinationType::Single3: return "frontEnd_store_v2_row_combo_three";
    case CombinationType::Single2: return "frontEnd_store_v2_row_combo_two";
    case CombinationType::BigBanner: return "frontEnd_store_v2_row_big_banner";
    case CombinationType::Combo:
        return offerData && offerData->IsComboThree() ? "frontEnd_store_v2_row_combo_three" : "frontEnd_store_v2_row_combo_two";
    }
    return "";
}

// ---- Whether it is there

bool ActiveOfferInfo::IsActive(const ActiveOffers* shown) const
{
    if (offerData) return offerData->HoldsOthers() ? IsAnyChildActive(shown) : offerData->IsActiveInStore(shown);
    if (!IsInComboOrNested()) return bagInfo->timeLeft() >= 0;
    const OffersData::OptionalTime start = bagInfo->data()->StartTime;
    return !start || *start <= TFUtils::ServerTimeUtc();
}

bool ActiveOfferInfo::IsAnyChildActive(const ActiveOffers* shown) const
{
    static int s_depth = 0; // the server's lists could lead back to themselves
    if (s_depth >= 8 || !shown || !offerData || !offerData->IsInSCSOffers()) return false;
    const HoldCount deeper(s_depth);
    return offerData->OfferList.Any([&](const std::string& id) {
        const Ptr<ActiveOfferInfo> child = shown->Get(id);
        return child && child->IsActive(shown);
    });
}

void ActiveOfferInfo::TrackProposalLoacAction(int row) const
{
    if (!offerData) return;
    int64_t whole = -1, left = -1;
    SCSUserAttributes::GetOfferTimes(offerData->StartDate, offerData->EndDate, whole, left);
    LKAnalyticsManager::TrackProposal_Offer(
        *offerData, {ProposalLocationType::store, ProposalContext::descStore}, ProposalActionType::load, row, "", "", whole, left);
}
