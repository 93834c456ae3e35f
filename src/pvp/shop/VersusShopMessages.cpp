// What the server says about the shop of the tourneys.
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"
#include "pvp/shop/VersusShopBagItem_R36.h"
#include "pvp/VersusEvents.h"

using Type = ICMPMessageType;

namespace {
struct Shop {
    uint32_t lastRefresh = 0;
    List<Ptr<VersusShopBagItem_R36>> items;
};
}

static Shop ReadShop(const Value& record)
{
    Shop shop{.lastRefresh = TFUtils::LoadUint(record, "last_refresh_time", 0u)};
    if (const Value* items = record.Find("items"); items && items->IsList())
        for (const Value& item : items->List())
            Guarded("an offer of the versus shop", [&] {
                if (const Ptr<VersusShopBagItem_R36> offer = VersusShopBagItem_R36::Parse(item)) shop.items.Add(offer);
            });
    return shop;
}

static void ProcessGetShopData(MessageCursor data)
{
    const Shop shop = ReadShop(data.Current());
    ICMultiplayerEvent::onGetShopDataSuccess(shop.lastRefresh, shop.items);
}

static void ProcessRefreshShop(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return ICMultiplayerEvent::onRefreshShopFailure(ICMultiplayer::CodeOf(type));
    const Shop shop = ReadShop(data.Current());
    ICMultiplayerEvent::onRefreshShopSuccess(shop.lastRefresh, shop.items);
}

// Other things may have come since the shop was opened.
static constexpr RefusalText kBuyRefusals[] = {
    {int(LarkspurErrorCode::CANNOTEXCEEDLIMIT), "!!ERROR", "!!OFFER_OUT_OF_STOCK"},
    {0, "!!ERROR", "!!OFFER_NOT_FOUND"},
};

static void ProcessBuyVersusItem(Type type, MessageCursor data)
{
    if (IsRefused(type, kBuyRefusals)) return ICMultiplayerEvent::onBuyVersusItemFailure();
    const Value& record = data.Current();
    const std::string id = TFUtils::LoadString(record, "id", "");
    if (!id.empty()) ICMultiplayerEvent::onBuyVersusItemSuccess(id, TFUtils::LoadInt(record, "purchased", 0));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_SHOP_DATA, Granted(ProcessGetShopData));
    hub.On(Type::REFRESH_SHOP, ProcessRefreshShop);
    hub.On(Type::BUY_VERSUS_ITEM, ProcessBuyVersusItem);
});
