#include "store/vip/promotions/VIPPromotionItem.h"

#include "app/home/LiveEventAdvertisementTileScript.h"

VIPPromotionItem::Items VIPPromotionItem::GetLimitedTimeEventList()
{
    return LiveEventAdvertisementTileScript::GetLimitedTimeEventList(AdvertisedTo::Vips);
}
VIPPromotionItem::Items& VIPPromotionItem::SortVIPPromotionItem(Items& items)
{
    return LiveEventAdvertisementTileScript::SortLimitedTimeEvent(items);
}
