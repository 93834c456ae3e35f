#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class CashContractData;
class OffersData;
class StoreData;

// A cash contract that the player may buy now.
class ContractOffer {
public:
    void populateRelatedData();
    List<Ptr<OffersData>> findRelatedOffers() const; // of the store, for what the contract costs
    Ptr<OffersData> findActiveOfferData() const;     // the one that the player sees, if any
    int GetTimeLeft() const;                         // seconds; the largest number without an end

    std::string contractId;
    bool isRenewal = false;  // of the player's last contract
    uint32_t expireTime = 0; // Unix seconds; 0: no end
    Ptr<CashContractData> contractData;
    List<Ptr<StoreData>> storeData; // rows that sell the contract's currency
};

// The cash contracts that the server lets the player buy, renewals first.
class LKCashContractOffers {
public:
    void SyncData(const Value& offers); // by contract id
    bool RemoveOffersForOwnedTokens();  // all of them, if the player holds a contract's token; answers whether so
    void ClearOffers() { validOffers.clear(); }
    bool RemoveExpiredOffers();

    bool IsOfferValid(const OffersData& offer) const; // offers of other kinds always are
    Ptr<ContractOffer> GetOffer(const OffersData& offer) const;
    Ptr<ContractOffer> GetOffer(std::string_view contractId) const;
    Ptr<ContractOffer> FindRenewalOffer() const;
    Ptr<ContractOffer> FindAnyValidOffer() const;
    bool IsTrackingOffers() const { return !validOffers.empty(); }
    int GetRenewalTimeLeft() const;

    List<Ptr<ContractOffer>> validOffers;
};
