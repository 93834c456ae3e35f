#pragma once
#include "store/offers/OfferDisplayData.h"
#include "store/offers/SidebarLinkData.h"

#include <unordered_set>

class ActiveOfferInfo;
class CurrencyData;
class RewardEntry;
class StoreData;
class TokenData;
class ZQXIAPProduct;
struct ProposalContext;
enum class ProposalActionType : int;

ENUM(OfferTypeEnum, None = -1, Standard, CashContract, HardCurrency, AlternativeCurrency, StepUp) // what pays for it

// One offer as the server describes it: what it costs, what it brings, when and to whom it is shown, and what the player has done
// with it. Whether it runs is worked out whenever somebody asks. Offers may hold others, and bags.
class OffersData {
public:
    using OptionalTime = std::optional<DateTime>;
    using ActiveOffers = Map<std::string, Ptr<ActiveOfferInfo>>; // by the id of the offer or the bag

    void Populate(const Record& record);

    // ---- What it is

    std::string ID, hardCurrencyPackageID; // the package that money buys
    std::string advertisementPath, EventCarouselID, VipPromotionID, StoreItemImage, version;
    Value segment;
    OfferTypeEnum OfferType = OfferTypeEnum::Standard;
    CombinationType CombinType = CombinationType::Banner;
    bool IsNested = false; // opens a popup of its children
    List<std::string> OfferList;
    std::string OfferDisplayID, OfferSectionID;
    int OfferWeight = 0, SectionWeight = -1; // the highest stands first; the latter is set by who sorts
    int HighlightOfferCount = 0, DiscountPercentage = 0;
    bool IsCashOffer = false, IsCoinOffer = false; // always on offer
    bool ShowStock = false, Featured = false, ShowInStore = true;
    bool mAutoClickBuyButton = false;
    std::string ParentID; // the offer that holds this one

    std::string Title() const;
    std::string StoreItemName() const { return Title(); }
    std::string StoreItemTagline() const;
    std::string StoreItemDescription() const;
    std::string Description() const;
    Ptr<OfferDisplayData> StoreOfferDisplayData() const;
    Ptr<OffersData> OfferParent() const;
    bool IsCombo() const { return CombinType == CombinationType::Combo; }
    bool HoldsOthers() const { return IsNested || IsCombo(); }
    bool IsComboThree() const; // has a tile for a row of three
    bool IsOfferListContainsID(std::string_view id) const { return OfferList.Contains(id); }

    // ---- What it brings and costs

    List<Ptr<RewardEntry>> bonuses, gifts;
    std::string AlternativeCostID; // a currency or a token
    int AlternativeCostAmount = 0;

    Ptr<CurrencyData> AltCurrency() const;
    Ptr<TokenData> AltToken() const;
    std::string GetFeaturedItem() const;
    int AmountOf(std::string_view itemID) const; // among its rewards, without what its package brings
    bool IsEnoughCurrency() const;
    bool IsFreeOffer(Ptr<StoreData> package = nullptr) const;
    struct Price {
        std::string now, before; // without a discount the latter is empty
    };
    Price GetOfferPrice(const Ptr<ZQXIAPProduct>& product) const;
    static int PriceBefore(int price, int discount); // discount in percent

    // ---- Who may buy it

    int VipReq = 0;
    List<std::string> ListSubsReq; // subscriptions, all of them
    bool HaveSubsReq() const { return !ListSubsReq.empty(); }
    bool IsPassVipRequirement() const;
    bool IsPassSubsRequirement() const { return GetSubsNotPass().empty(); }
    bool IsPassSubsAndVipRequirement() const { return IsPassSubsRequirement() && IsPassVipRequirement(); }
    std::string GetSubsNotPass() const; // the first that the player lacks

    // ---- What the player has done with it

    bool NewOffer = false; // never tapped
    OptionalTime OfferInteractedDate, OfferLastPurchaseDate;
    uint32_t mPlayerSeenTimer = 0; // Unix seconds; 0: not seen
    int lastResetStockTime = 0;

    bool PlayerSeen() const;
    void SetPlayerSeen(bool seen);
    bool IsOfferInteracted() const { return OfferInteractedDate.has_value(); }
    void SetInteractedTime(); // starts its timer, once
    void SetLastPurchasedTime();
    void SetOfferClicked() { NewOffer = false; }

    int stockQuantity = 0, StockMax = 0;
    int Stock() const { return HoldsOthers() ? 1 : stockQuantity; }
    bool HasStock() const { return Stock() > 0; }
    void DecrementStock() { stockQuantity = HoldsOthers() ? 0 : std::max(0, stockQuantity - 1); }

    int OriginPriority = 0; // the lowest stands first
    int Priority() const;   // later once the player has seen it

    // ---- When it runs. OfferActivity.cpp

    OptionalTime StartDate, EndDate; // of the schedule that runs now, if it has any
    bool MagnetOffer = false;        // goes on after its end for as long as the player's timer runs
    int DurationInMin = 0;           // of that timer, which starts when the player first sees the offer
    int OneTimeOfferDuration = 0;    // minutes; 0: no offer that comes but once
    bool LimitedTimeOffer() const { return DurationInMin > 0; }

    void UpdateSchedule();
    bool IsActive();
    bool IsActive_R37(); // also when it is sold out
    bool IsActiveInStore(const ActiveOffers* shown = nullptr);
    bool IsOfferStart(bool updateSchedule);
    bool IsFullyActive();
    bool IsPersistent();                               // without any end
    static bool IsInSegment(const std::string& offer); // the server lets this player have it
    static bool IsSegmentKnown();
    bool IsInSCSOffers() const;
    bool IsSectionActive() const;
    bool IsAnyChildActive(const ActiveOffers* shown = nullptr) const;
    bool IsAnyChildStart(const ActiveOffers* shown = nullptr) const;
    bool GetStartEndTime(OptionalTime& start, OptionalTime& end);
    OptionalTime GetExpirationTime();
    int64_t GetTimeLeftInSec();                  // negative once it is over, 0 without an end
    int64_t GetSecondsOnOffer();                 // the same, or until the time after a new league has run out
    static bool ShowsTimer(int64_t secondsLeft); // long waits are not counted down

    void SendAnalytics(const ProposalContext& context, int index, ProposalActionType action);

private:
    void ReadRewards(const Record& record);
    void ReadPlayerHistory(const Record& record);
    bool IsWindowOpen() const;
    bool IsTimerRunning() const;
    OptionalTime TimerEnd() const;
    bool IsActiveByTimes();
    // Whether any child passes; what is no offer is a bag among those `shown`.
    template <class O, class B>
    bool AnyChild(const ActiveOffers* shown, O offerPasses, B bagPasses) const;

    std::string m_name, m_tagline, m_description; // text keys
    List<SidebarLinkData::Schedule> m_schedules;
    bool m_wasScheduled = true; // one ran when last asked
    OptionalTime m_lastRun;     // when that had begun
};
