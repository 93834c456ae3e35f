#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "store/offers/ActiveOfferInfo.h"

class PosterData;
class ShardData;
class TokenData;

ENUM(OfferTileStatus, Normal = 0, Nested, Purchased, Free, Expired, Empty, Claimed)

// What the player lacks, and offers are sought for.
class UpsellTargetItem {
public:
    ENUM_IN_CLASS(ItemType, Currency = 0, Poster, Shards)

    // The id of a poster, or unless it has to be just that one, of the superstar's group.
    UpsellTargetItem(ItemType type, std::string id, bool findExactlyPoster = true);
    bool IsMissing() const { return !currencyData && !tokenData && !posterData && !shardData; } // no table knows it
    bool IsGivenBy(const RewardEntry& reward) const;

    ItemType itemType;
    std::string itemID;
    bool findExactlyPoster;
    Ptr<CurrencyData> currencyData;
    Ptr<TokenData> tokenData; // offers cost those, too
    Ptr<PosterData> posterData;
    Ptr<ShardData> shardData;
};

// Asks the server for the offers at the start, and finds those that hold what the player lacks.
class OffersManager : public Singleton<OffersManager> {
    COMPONENT(OffersManager, Singleton<OffersManager>)
public:
    using Offers = List<Ptr<OffersData>>;

    void UpdateOffers(Callback<bool, const Value&> done); // once in each start or reload, when it is complete

    static OfferTileStatus GetOfferTileStatus(const Ptr<ActiveOfferInfo>& offer);
    static bool IsAvailableOffer(const Ptr<ActiveOfferInfo>& offer); // can be bought now
    // Whether anything sells the currency, or the one that can replace it.
    struct Upsell {
        bool main = false, alternative = false;
    };
    static Upsell GetAvailableUpsellOffer(const Ptr<CurrencyData>& currency, bool includeAlternative);
    // In the order of their sections and weights.
    static Offers GetListOffersInUpsell(const UpsellTargetItem& target, bool includeAlternative, const List<std::string>& sought = {});
    static int GetTotalOfItemInOffer(const OffersData& offer, const UpsellTargetItem& target); // its package's currency, too
    // Of those that hold most of an item the dearest for money; without one the dearest for anything else. May be none.
    static Ptr<OffersData> BestOfferWith(std::string_view itemID);
    static void SortOfferList(Offers& offers);
    static int GetOfferSectionWeight(const OffersData& offer); // -1 without a section

    static Offers SegmentOffers();   // all that the player could buy now, but for those that only hold others
    static Routine WaitForSegment(); // the server says late which offers are the player's: asks it, if it has not

private:
    Routine RequestOffers(Callback<bool, const Value&> done);
};
