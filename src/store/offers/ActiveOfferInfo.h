#pragma once
#include "engine/core/Callback.h"
#include "store/offers/OffersData.h"

class GrabBagInfo;
class OfferSectionData;

// Something that the store sells now, be it an offer or a bag.
class ActiveOfferInfo {
public:
    using ActiveOffers = OffersData::ActiveOffers;
    explicit ActiveOfferInfo(Ptr<OffersData> offer, Ptr<StoreData> package = nullptr); // counts as seen, once it was
    explicit ActiveOfferInfo(Ptr<GrabBagInfo> bag);
    // With the package and the product that an offer for money needs; none without such a package.
    static Ptr<ActiveOfferInfo> WithProduct(const Ptr<OffersData>& offer);

    const std::string& ID() const;
    bool IsGrabBag() const { return bool(bagInfo); }
    bool IsNested() const { return offerData && offerData->IsNested; }
    bool IsInComboOrNested() const { return !ParentID().empty(); }
    bool IsMatch(std::string_view id) const; // it is that one, or opens it
    Ptr<OffersData> OfferParent() const;
    int Stock() const;
    bool IsFreeOffer() const;
    bool ShowConfirmModal() const; // not for a single gift
    OffersData::Price GetPrice() const;
    OffersData::OptionalTime EndDate() const;
    Ptr<OfferSectionData> SectionData() const;
    Ptr<OfferDisplayData> Display() const;
    std::string GetStoreTileTemplateName() const;

    bool IsActive(const ActiveOffers* shown = nullptr) const;
    bool IsAnyChildActive(const ActiveOffers* shown) const;
    void TrackProposalLoacAction(int row) const;

    Ptr<OffersData> offerData;
    Ptr<GrabBagInfo> bagInfo;
    Ptr<StoreData> storeData;   // the package that money buys
    Ptr<ZQXIAPProduct> product; // none until the platform's store has answered
    CombinationType CombinType = CombinationType::Banner;
    int weight = 0;                // the highest stands first
    bool PlayerSeen_Cache = false; // as it was when the screen was filled

private:
    const std::string& ParentID() const;
};

using StoreOfferCallback = Callback<const Ptr<ActiveOfferInfo>&>; // the player wants this one
