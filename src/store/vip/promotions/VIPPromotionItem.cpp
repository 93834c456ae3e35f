#include "store/vip/promotions/VIPPromotionItem.h"

#include "app/home/LimitedTimeEventItem.h"
#include "app/home/LiveEventAdvertisementTileScript.h"
#include "store/offers/OffersData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"

// Whoever taps such an offer finds its price there.
static void AskForPrices(const VIPPromotionItem::Items& items)
{
    List<std::string> products;
    for (const Ptr<LimitedTimeEventItem>& item : items) {
        const Ptr<StoreData> package = item->offer ? StoreDataManager::Instance().GetData(item->offer->hardCurrencyPackageID) : nullptr;
        if (package && !package->ProductID().empty()) products.Add(package->ProductID());
    }
    if (!products.empty()) LKIAPManager::Instance()->GetAllProductData(products, /*useLoadingVisual=*/false);
}

VIPPromotionItem::Items VIPPromotionItem::GetLimitedTimeEventList()
{
    Items items = LiveEventAdvertisementTileScript::GetLimitedTimeEventList(AdvertisedTo::Vips);
    AskForPrices(items);
    return items;
}
VIPPromotionItem::Items& VIPPromotionItem::SortVIPPromotionItem(Items& items)
{
    return LiveEventAdvertisementTileScript::SortLimitedTimeEvent(items);
}
