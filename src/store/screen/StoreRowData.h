#pragma once
#include "store/offers/ActiveOfferInfo.h"

// One row of the store.
class StoreRowData {
public:
    explicit StoreRowData(Ptr<ActiveOfferInfo> lead) : offerInfo(std::move(lead)) {}
    void UpdateOfferInfoList(Ptr<ActiveOfferInfo> member) { offersInfoForFakeCombo.Add(std::move(member)); }

    Ptr<ActiveOfferInfo> offerInfo;
    List<Ptr<ActiveOfferInfo>> offersInfoForFakeCombo; // all that share it; empty for one alone
};

struct StoreRowOptions {
    bool fillsEmpty = false;
    bool isFromStore = true;
};
