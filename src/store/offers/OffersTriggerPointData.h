#pragma once
#include "data/DataManager.h"

struct OffersTriggerPointsFlatBufferDataRaw;

struct OffersTriggerPointItem {
    std::string SideBarLinkID, Condition; // whoever asks knows how to read the latter
};

// What players have to do before offers come, by the name of the occasion: "UponLogin", "PurchasingOffer".
class OffersTriggerPointData : public FlatRow<OffersTriggerPointsFlatBufferDataRaw> {
public:
    void Populate(const OffersTriggerPointsFlatBufferDataRaw& record);
    const List<OffersTriggerPointItem>& Items() const { return m_items; }

private:
    List<OffersTriggerPointItem> m_items;
};

class OffersTriggerPointDataManager : public DataManager<OffersTriggerPointData> {
    BINARY_TABLE_MANAGER(OffersTriggerPointDataManager)
public:
    // Buying one offer can bring others to the home screen. Answers whether it did; `screen` is for the reports.
    static bool SurfaceAfterPurchase(std::string_view offerId, const char* screen);
};
