// NotEnoughCurrencyPopupController: what fits best to what is missing.
#include "engine/core/Sort.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OffersManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/shortage/NotEnoughCurrencyPopupController.h"

using Offers = NotEnoughCurrencyPopupController::Offers;

template <class F>
static Offers Only(Offers offers, F passes)
{
    offers.RemoveIf([&](const Ptr<OffersData>& offer) { return !passes(*offer); });
    return offers;
}

int64_t NotEnoughCurrencyPopupController::GetTotalOfCurrencyInOffer(const OffersData& offer, bool isGold)
{
    const int64_t total = offer.AmountOf(isGold ? "SoftCurrency" : "HardCurrency");
    if (isGold || offer.OfferType == OfferTypeEnum::AlternativeCurrency) return total;
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer.hardCurrencyPackageID);
    return package ? total + package->CurrencyCountTo : total;
}

// Of those in order of size.
template <class T, class F>
static Ptr<T> SmallestThatSuffices(List<Ptr<T>> all, int64_t missing, F amountOf)
{
    if (all.empty()) return nullptr;
    StableSort(all, [&](const Ptr<T>& a, const Ptr<T>& b) { return amountOf(*a) < amountOf(*b); });
    const Ptr<T> found = all.Find([&](const Ptr<T>& one) { return amountOf(*one) >= missing; });
    return found ? found : all.back();
}

Ptr<ActiveOfferInfo> NotEnoughCurrencyPopupController::SetCashTile(int64_t missing)
{
    List<Ptr<StoreData>> packages;
    const Offers offers = Only(OffersDataManager::Instance().GetDatabase(), [](const OffersData& offer) { return offer.IsCashOffer; });
    for (const Ptr<OffersData>& offer : offers)
        if (const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID)) packages.Add(package);
    const Ptr<StoreData> best = SmallestThatSuffices(packages, missing, [](const StoreData& package) { return package.CurrencyCountTo; });
    if (!best) return nullptr;
    const Ptr<ActiveOfferInfo> info =
        ActiveOfferInfo::WithProduct(offers.Find([&](const Ptr<OffersData>& offer) { return offer->hardCurrencyPackageID == best->ID; }));
    return info && info->product ? info : nullptr;
}

Ptr<ActiveOfferInfo> NotEnoughCurrencyPopupController::SetGoldTile(int64_t missing)
{
    const Ptr<OffersData> best =
        SmallestThatSuffices(Only(OffersDataManager::Instance().GetDatabase(), [](const OffersData& offer) { return offer.IsCoinOffer; }),
            missing, [](const OffersData& offer) { return GetTotalOfCurrencyInOffer(offer, true); });
    return best ? New<ActiveOfferInfo>(best) : nullptr;
}

Ptr<ActiveOfferInfo> NotEnoughCurrencyPopupController::InitOffer(int64_t missing, bool isGold, int price)
{
    const Offers candidates = Only(OffersManager::SegmentOffers(),
        [](OffersData& offer) { return offer.IsActive() && !offer.HoldsOthers() && !offer.IsCashOffer && !offer.IsCoinOffer; });
    const auto totalOf = [isGold](const OffersData& offer) { return GetTotalOfCurrencyInOffer(offer, isGold); };
    const Ptr<OffersData> closest = SmallestThatSuffices(candidates, missing, totalOf);
    if (!closest) return nullptr;
    const int64_t total = totalOf(*closest);
    return ActiveOfferInfo::WithProduct(
        GetPriorityOffer(Only(candidates, [&](const OffersData& offer) { return totalOf(offer) == total; }), price));
}

// The cheapest that costs at least as much as the package; the one that brings most when all are cheaper.
Ptr<OffersData> NotEnoughCurrencyPopupController::GetPriorityOffer(const Offers& offers, int price)
{
    const auto costOf = [](const OffersData& offer) {
        const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer.hardCurrencyPackageID);
        return package ? package->PriceInUSD() : -1;
    };
    const auto best = [](Offers all, auto isBetter) {
        StableSort(all, [&](const Ptr<OffersData>& a, const Ptr<OffersData>& b) { return isBetter(*a, *b); });
        return all.front();
    };
    const Offers forMoney = Only(offers, [&](const OffersData& offer) {
        return offer.OfferType != OfferTypeEnum::AlternativeCurrency && costOf(offer) >= 0; // a package that has gone sells nothing
    });
    if (forMoney.empty())
        return best(offers, [](const OffersData& a, const OffersData& b) { return a.AlternativeCostAmount < b.AlternativeCostAmount; });
    const Offers dear = Only(forMoney, [&](const OffersData& offer) { return costOf(offer) >= price; });
    if (!dear.empty()) return best(dear, [&](const OffersData& a, const OffersData& b) { return costOf(a) < costOf(b); });
    const auto rewardsOf = [](const OffersData& offer) { return offer.bonuses.size() + offer.gifts.size(); };
    return best(forMoney, [&](const OffersData& a, const OffersData& b) { return rewardsOf(a) > rewardsOf(b); });
}
