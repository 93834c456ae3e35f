#include "store/StoreReports.h"

#include "engine/core/NotBuilt.h"

void LKAnalyticsManager::TrackProposal_Gold(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackProposal_Cash(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackProposal_Offer(const OffersData& offer, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, int64_t whole, int64_t left, const std::string& transactionId)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackPayment(const Payment&) { NOT_BUILT(); }
void LKAnalyticsManager::TrackCashContractClaim(const std::string&, int64_t, int64_t, int, int) { NOT_BUILT(); }
void LKAnalyticsManager::TrackVipProgression(int level, int points) { NOT_BUILT(); }
