#pragma once
#include <string>

class OffersData;
class StoreData;
enum class ProposalActionType : int;

// Tells the reports what becomes of what the store proposes. `order`: its place in the list, -1 for one that stands alone.
struct ProposalReports {
    static void Offer(OffersData& offer, ProposalActionType action, int order, const std::string& transactionId = {});
    static void Cash(const StoreData& package, ProposalActionType action, int order, const std::string& transactionId = {});
    static void Conversion(const StoreData& package, ProposalActionType action, int order, bool withTexts = false);
    // By the names in the event of a credited purchase.
    static void Credited(const std::string& packageId, const std::string& offerId, const std::string& transactionId, int order);
};
