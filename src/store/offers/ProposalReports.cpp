#include "store/offers/ProposalReports.h"

#include "analytics/ProposalContext.h"
#include "app/profile/SCSUserAttributes.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/StoreData.h"
#include "store/StoreReports.h"

static const ProposalContext kStore{ProposalLocationType::store, ProposalContext::descStore};

void ProposalReports::Offer(OffersData& offer, ProposalActionType action, int order, const std::string& transactionId)
{
    int64_t whole = -1, left = -1;
    SCSUserAttributes::GetOfferTimes(
        offer.MagnetOffer ? offer.OfferInteractedDate : offer.StartDate, offer.GetExpirationTime(), whole, left);
    const bool isBought = action == ProposalActionType::complete;
    LKAnalyticsManager::TrackProposal_Offer(offer, kStore, action, order, isBought ? offer.StoreItemTagline() : "",
        isBought ? offer.StoreItemDescription() : "", whole, left, transactionId);
}

void ProposalReports::Cash(const StoreData& package, ProposalActionType action, int order, const std::string& transactionId)
{
    LKAnalyticsManager::TrackProposal_Cash(package, kStore, action, order, package.UpsellText(), package.Description(), "", transactionId);
}

void ProposalReports::Conversion(const StoreData& package, ProposalActionType action, int order, bool withTexts)
{
    LKAnalyticsManager::TrackProposal_Gold(
        package, kStore, action, order, withTexts ? package.UpsellText() : "", withTexts ? package.Description() : "", "", "");
}

void ProposalReports::Credited(const std::string& packageId, const std::string& offerId, const std::string& transactionId, int order)
{
    if (const Ptr<OffersData> offer = OffersDataManager::Instance().GetData(offerId))
        Offer(*offer, ProposalActionType::complete, order, transactionId);
    else if (const Ptr<StoreData> package = StoreDataManager::Instance().GetData(packageId))
        Cash(*package, ProposalActionType::complete, order, transactionId);
}
