#include "store/offers/OffersManager.h"

#include "analytics/StartupCompleteTracker.h"
#include "app/profile/SCSManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Reset.h"
#include "engine/core/Sort.h"
#include "engine/system/Clock.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OfferSectionData.h"
#include "store/purchase/StoreData.h"
#include "store/StoreRequests.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/ShardData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"

// Start-up asks for the offers before the front end is loaded.
DESCRIBE(OffersManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// ---- The request of the start

static bool s_isCalledOfferRequest = false;
static const OnReload s_reset([] { s_isCalledOfferRequest = false; });

void OffersManager::UpdateOffers(Callback<bool, const Value&> done) { StartRoutine(RequestOffers(std::move(done))); }

Routine OffersManager::RequestOffers(Callback<bool, const Value&> done)
{
    constexpr float kPause = 0.3f;
    if (!SpindleStartUpScene::HasInstance()) co_await Seconds(kPause);
    if (!SpindleStartUpScene::HasInstance() || !SpindleStartUpScene::Instance()->ShouldForceUpdateOffers) co_return;
    if (std::exchange(s_isCalledOfferRequest, true)) co_return;
    while (ICMultiplayer::HasInstance() && ICMultiplayer::Instance()->IsBlocked()) co_await Seconds(kPause);
    while (!SpindleStartUpScene::IsReadyAndPreloadSceneDone() || !TutorialController::HasInstance()) co_await Seconds(kPause);
    s_isCalledOfferRequest = false;
    if (!TutorialController::IsFTUEComplete()) co_return;
    co_await Until([] { return StartupCompleteTracker::HasTrackedStartupComplete; });
    co_await Seconds(kPause);
    co_await WaitForSegment(); // a device that has not met this player yet does not know which of them are his
    Multiplayer::GetOffers(done)->Execute();
}

// ---- One offer

OfferTileStatus OffersManager::GetOfferTileStatus(const Ptr<ActiveOfferInfo>& offer)
{
    if (!offer) return OfferTileStatus::Empty;
    if (offer->IsNested()) return OfferTileStatus::Nested;
    if (offer->offerData && offer->offerData->OfferType != OfferTypeEnum::AlternativeCurrency && !offer->product)
        return OfferTileStatus::Empty;
    const bool hasStock = offer->Stock() > 0;
    if (offer->IsFreeOffer()) return hasStock ? OfferTileStatus::Free : OfferTileStatus::Claimed;
    return hasStock ? OfferTileStatus::Normal : OfferTileStatus::Purchased;
}

bool OffersManager::IsAvailableOffer(const Ptr<ActiveOfferInfo>& offer)
{
    if (!offer || !offer->IsActive() || offer->Stock() <= 0) return false;
    const OfferTileStatus status = GetOfferTileStatus(offer);
    return status == OfferTileStatus::Normal || status == OfferTileStatus::Free;
}

// ---- What is sought

UpsellTargetItem::UpsellTargetItem(ItemType type, std::string id, bool exactly)
    : itemType(type), itemID(std::move(id)), findExactlyPoster(type != ItemType::Poster || exactly)
{
    if (type == ItemType::Currency) {
        currencyData = CurrencyDataManager::Instance().GetData(itemID);
        if (!currencyData) tokenData = TokenDataManager::Instance().GetData(itemID);
    }
    if (type == ItemType::Shards) shardData = ShardDataManager::GetShardData(itemID);
    if (type == ItemType::Poster)
        posterData =
            findExactlyPoster ? PosterDataManager::Instance().GetData(itemID) : PosterDataManager::Instance().GetPosterData().front();
}

bool UpsellTargetItem::IsGivenBy(const RewardEntry& reward) const
{
    if (!reward.ItemRewarded) return false;
    const Ptr<WrestlerData> recruit = reward.GetRecruit();
    const std::string group = recruit ? std::string(recruit->SSGroup()->ID) : "";
    if (reward.ItemRewarded->GetItemID() == itemID) return itemType != ItemType::Poster || findExactlyPoster;
    if (itemType == ItemType::Shards) return recruit && shardData && shardData->ssGroup && group == shardData->ssGroup->ID;
    return itemType == ItemType::Poster && !findExactlyPoster && recruit && group == itemID;
}

int OffersManager::GetTotalOfItemInOffer(const OffersData& offer, const UpsellTargetItem& target)
{
    int total = 0;
    for (const List<Ptr<RewardEntry>>* rewards : {&offer.bonuses, &offer.gifts})
        for (const Ptr<RewardEntry>& reward : *rewards)
            if (target.IsGivenBy(*reward)) total += reward->Amount;
    const Ptr<StoreData> package = target.itemType == UpsellTargetItem::ItemType::Currency
                                       ? StoreDataManager::Instance().GetData(offer.hardCurrencyPackageID)
                                       : nullptr;
    return package && package->CurrencyConvertTo == target.itemID ? total + package->CurrencyCountTo : total;
}

// ---- Who has it

OffersManager::Offers OffersManager::SegmentOffers()
{
    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    if (!session || !session->SCSUserAttributes || session->SCSUserAttributes->OfferIDs.empty()) return {};
    Offers offers = OffersDataManager::Instance().GetOfferList(session->SCSUserAttributes->OfferIDs, false);
    offers.RemoveIf([](const Ptr<OffersData>& offer) { // some are only for those who have just moved up
        const bool isForMoving = offer->OneTimeOfferDuration > 0;
        return isForMoving && (!OffersDataManager::IsOneTimeOfferOfLeague(*offer) || offer->GetSecondsOnOffer() <= 0);
    });
    return offers;
}

Routine OffersManager::WaitForSegment()
{
    constexpr double kLongestWait = 5;
    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    if (!session || !session->SCSUserAttributes || !session->SCSUserAttributes->OfferIDs.empty()) co_return;
    const Ptr<bool> isAnswered = New<bool>(false);
    SCSManager::UpdateSegmenDataImmediately([isAnswered](bool, const Value&) { *isAnswered = true; });
    const double end = Clock::Real() + kLongestWait;
    co_await Until([isAnswered, end] { return *isAnswered || Clock::Real() > end; });
}

// The offers of coins and of cash stand for whatever the store sells of them.
static bool IsAlwaysThere(const OffersData& offer, std::string_view currency)
{
    return (offer.IsCoinOffer && currency == "SoftCurrency") || (offer.IsCashOffer && currency == "HardCurrency");
}

static bool Sells(const Ptr<OffersData>& offer, const UpsellTargetItem& target)
{
    return OffersManager::GetTotalOfItemInOffer(*offer, target) >= 1 &&
           OffersManager::IsAvailableOffer(ActiveOfferInfo::WithProduct(offer));
}

OffersManager::Upsell OffersManager::GetAvailableUpsellOffer(const Ptr<CurrencyData>& currency, bool includeAlternative)
{
    Upsell offered;
    if (!currency) return offered;
    const Ptr<CurrencyData> other = includeAlternative ? currency->AlternateCurrency() : nullptr;
    const auto sells = [](const Ptr<OffersData>& offer, const std::string& id) {
        return IsAlwaysThere(*offer, id) || Sells(offer, UpsellTargetItem(UpsellTargetItem::ItemType::Currency, id));
    };
    for (const Ptr<OffersData>& offer : SegmentOffers()) {
        offered.main = offered.main || sells(offer, currency->ID);
        offered.alternative = offered.alternative || (other && sells(offer, other->ID));
    }
    return offered;
}

OffersManager::Offers OffersManager::GetListOffersInUpsell(
    const UpsellTargetItem& target, bool includeAlternative, const List<std::string>& sought)
{
    if (target.IsMissing()) return {};
    const Ptr<CurrencyData> other = target.currencyData && includeAlternative ? target.currencyData->AlternateCurrency() : nullptr;
    const std::optional<UpsellTargetItem> replacement =
        other ? std::optional(UpsellTargetItem(UpsellTargetItem::ItemType::Currency, other->ID)) : std::nullopt;
    const auto has = [&](const Ptr<OffersData>& offer) {
        if (target.currencyData && IsAlwaysThere(*offer, target.itemID)) return true;
        if (replacement && IsAlwaysThere(*offer, replacement->itemID)) return true;
        return Sells(offer, target) || (replacement && GetTotalOfItemInOffer(*offer, target) == 0 && Sells(offer, *replacement));
    };
    Offers found;
    for (const Ptr<OffersData>& offer : SegmentOffers()) {
        if (sought.Contains(offer->AlternativeCostID) || !has(offer)) continue;
        offer->SectionWeight = GetOfferSectionWeight(*offer);
        found.Add(offer);
    }
    SortOfferList(found);
    return found;
}

Ptr<OffersData> OffersManager::BestOfferWith(std::string_view itemID)
{
    struct Worth {
        int amount;
        bool isForMoney;
        int price;
        auto operator<=>(const Worth&) const = default;
    };
    Ptr<OffersData> best;
    Worth highest{};
    for (const Ptr<OffersData>& offer : SegmentOffers()) {
        const bool isForMoney = offer->OfferType != OfferTypeEnum::AlternativeCurrency;
        const Ptr<StoreData> package = isForMoney ? StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID) : nullptr;
        if (!offer->IsActive() || (isForMoney && !package)) continue;
        const Worth worth{offer->AmountOf(itemID), isForMoney, package ? package->PriceInUSD() : offer->AlternativeCostAmount};
        if (worth.amount < 1 || worth <= highest) continue;
        best = offer;
        highest = worth;
    }
    return best;
}

// ---- Their order

void OffersManager::SortOfferList(Offers& offers)
{
    StableSort(offers, [](const Ptr<OffersData>& a, const Ptr<OffersData>& b) {
        return std::pair(a->SectionWeight, a->OfferWeight) > std::pair(b->SectionWeight, b->OfferWeight);
    });
}

static Ptr<OffersData> HolderOf(const OffersData& offer, bool isCombo)
{
    return OffersDataManager::Instance().Find(
        [&](const OffersData& other) { return (isCombo ? other.IsCombo() : other.IsNested) && other.IsOfferListContainsID(offer.ID); });
}
static int WeightOfSection(const std::string& id)
{
    const Ptr<OfferSectionData> section = id.empty() ? nullptr : OfferSectionDataManager::Instance().GetData(id);
    return section ? section->Weight : -1;
}

int OffersManager::GetOfferSectionWeight(const OffersData& offer)
{
    if (!offer.OfferSectionID.empty() && OfferSectionDataManager::Instance().ContainsKey(offer.OfferSectionID))
        return WeightOfSection(offer.OfferSectionID);
    if (const Ptr<OffersData> combo = HolderOf(offer, true)) return WeightOfSection(combo->OfferSectionID);
    const Ptr<OffersData> nested = HolderOf(offer, false);
    if (!nested) return -1;
    if (!nested->OfferSectionID.empty()) return WeightOfSection(nested->OfferSectionID);
    const Ptr<OffersData> combo = HolderOf(*nested, true);
    return combo ? WeightOfSection(combo->OfferSectionID) : -1;
}
