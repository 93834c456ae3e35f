#include "store/purchase/PackOffer.h"

#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"

List<PackOffer> PackOffer::ForSale(const List<Ptr<ZQXIAPProduct>>& products)
{
    StoreDataManager& packages = StoreDataManager::Instance();
    const List<Ptr<StoreData>> active = packages.GetActiveDataForCurrencyStore(TFUtils::ServerTimeUtc());
    List<PackOffer> offers;
    for (const Ptr<ZQXIAPProduct>& product : products) {
        const Ptr<StoreData> package = product ? packages.GetDataByProductID(product->productId) : nullptr;
        if (!package || !active.Contains(package)) continue;
        PackOffer& offer = offers.emplace_back();
        offer.packageID = package->ID;
        offer.packageImageFilename = package->PackageImage;
        offer.productID = product->productId;
        offer.packageName = product->title;
        offer.formattedPrice = product->priceFormatted;
        offer.mPriceInUSD = package->PriceInUSD();
        offer.currencyCount = package->CurrencyCountTo;
        offer.itemData = product;
        if (package->StartDate && package->Duration >= 0) offer.saleEndDate = package->StartDate->AddDays(package->Duration);
        const Ptr<StoreData> replaced = packages.GetData(package->ReplacePackageID);
        if (!replaced) continue;
        offer.saleCount = package->CurrencyCountTo;
        offer.currencyCount = replaced->CurrencyCountTo;
        offer.replacedPrice = replaced->PriceInUSD();
        for (const Ptr<ZQXIAPProduct>& other : products)
            if (other && other->productId == replaced->ProductID()) offer.formattedReplacedPrice = other->Price();
        offer.sale = offer.currencyCount < offer.saleCount;
        offer.discount = !offer.sale && offer.mPriceInUSD < offer.replacedPrice;
    }
    return offers;
}

int64_t PackOffer::SecondsLeft() const
{
    return saleEndDate ? std::max<int64_t>(0, int64_t((*saleEndDate - TFUtils::ServerTimeUtc()).TotalSeconds())) : 0;
}

std::string PackOffer::TimeLeftText() const
{
    if (!saleEndDate) return "";
    const int64_t left = SecondsLeft();
    return Format("{0}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60);
}
