#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <string>

class OffersData;
class StoreData;
struct ProposalContext;
enum class ProposalActionType : int;

// Offers, payments, contracts and VIP.
namespace LKAnalyticsManager {
void TrackVipProgression(int level, int points);
struct Payment {
    bool success = false;
    Ptr<StoreData> package;
    std::string productId, error, paymentId, transactionId;
    bool isLimitedTimeOffer = false, isFreeTrial = false;
    std::string specialId; // of a bundle
    Value subscription;    // what the server knows of it
};
void TrackPayment(const Payment& payment); // for real money, once it is over
void TrackCashContractClaim(const std::string& package, int64_t secondsWaiting, int64_t secondsToNext, int bagsClaimed, int bagsInAll);
// Packages for the game's own money, and for real money.
void TrackProposal_Gold(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId);
void TrackProposal_Cash(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId);
void TrackProposalGauntletBlitzTicket( // for all the tickets that a fight card still asks for
    const StoreData& package, int missingTickets, const ProposalContext& context, ProposalActionType action);
void SendOfferContentsDataTrack(const List<Ptr<OffersData>>& offers); // how many are left of each
// Seconds: how long the offer runs in all, and from now on.
void TrackProposal_Offer(const OffersData& offer, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, int64_t whole, int64_t left, const std::string& transactionId = {});
} // namespace LKAnalyticsManager
