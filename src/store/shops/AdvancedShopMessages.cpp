// What the server says of the shops whose shelves change.
#include "core/TFUtils.h"
#include "items/belts/GrantedEquipment.h"
#include "net/ICMultiplayer.h"
#include "store/shops/AdvancedShopData_r47.h"
#include "store/shops/AdvancedShopEvents.h"

using Type = ICMPMessageType;
using Family = AdvancedShopFamily;

static void ProcessGetShop(Family family, int code, const Value& reply)
{
    if (code < 0) return ICMultiplayerEvent::onGetAdvancedShopDataFailure(family, code);
    ICMultiplayerEvent::onGetAdvancedShopDataSuccess(
        family, TFUtils::LoadInt(reply, "automatic_refresh_in", 0), reply, TFUtils::LoadInt(reply, "cost_to_refresh", 0));
}

static void ProcessRefreshShop(Family family, int code, const Value& reply)
{
    if (code < 0) return ICMultiplayerEvent::onRefreshAdvancedShopFailure(family, code);
    ICMultiplayerEvent::onRefreshAdvancedShopSuccess(
        family, TFUtils::LoadInt(reply, "automatic_refresh_in", 0), reply, TFUtils::LoadInt(reply, "cost_to_refresh", 0));
}

static void ProcessBuyItem(Family family, int code, const Value& reply)
{
    if (code < 0) return ICMultiplayerEvent::onBuyItemAdvancedShopFailure(family, code);
    if (family != Family::Battle) GrantBeltsAndRunes(TFUtils::TryLoadDict(reply, "belt_rune_data"));
    ICMultiplayerEvent::onBuyItemAdvancedShopSuccess(
        family, TFUtils::LoadString(reply, "item_id", ""), TFUtils::LoadString(reply, "pool_id", ""));
}

static constexpr struct {
    Type type;
    Family family;
    void (*process)(Family family, int code, const Value& reply);
} kMessages[] = {
    {Type::GET_FACTION_SHOP, Family::Faction, ProcessGetShop},
    {Type::GET_FACTION_BOSS_SHOP, Family::FactionBoss, ProcessGetShop},
    {Type::GET_BATTLE_SHOP, Family::Battle, ProcessGetShop},
    {Type::REFRESH_FACTION_SHOP, Family::Faction, ProcessRefreshShop},
    {Type::REFRESH_FACTION_BOSS_SHOP, Family::FactionBoss, ProcessRefreshShop},
    {Type::REFRESH_BATTLE_SHOP, Family::Battle, ProcessRefreshShop},
    {Type::BUY_ITEM_FACTION_SHOP, Family::Faction, ProcessBuyItem},
    {Type::BUY_ITEM_FACTION_BOSS_SHOP, Family::FactionBoss, ProcessBuyItem},
    {Type::BUY_ITEM_BATTLE_SHOP, Family::Battle, ProcessBuyItem},
};

static void ProcessShopMessage(Type type, MessageCursor data)
{
    for (const auto& message : kMessages)
        if (message.type == type) message.process(message.family, ICMultiplayer::CodeOf(type), data.Current());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    for (const auto& message : kMessages) hub.On(message.type, ProcessShopMessage);
});
