#include "engine/core/DateTime.h"
#include "engine/core/Hash.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/BossScouts.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <cmath>

// Shops whose shelves change: by the clock, and for cash. Each thing lies there once.
namespace {

constexpr size_t kOrdinaryThings = 6, kFeaturedThings = 3; // three rows of tiles
constexpr Refusal kTooPoor = Refusal::ADVANCED_SHOP_NOT_ENOUGH_CURRENCY;

struct Shelf {
    Value shop, state; // state: {"period", "refreshes", "bought": {"pool/item": 1}}
    int64_t secondsLeft = 0;
    bool isOther = false; // than the one that the player has seen
};

// A shop's state begins anew with each of its periods.
Shelf ShelfOf(Call& call, const Value& shop)
{
    const int64_t interval = AmountIn(shop, "AutomaticRefreshInterval"), period = NowSeconds() / interval;
    if (!call.player.Contains("shops")) call.player.Set("shops", ValueMap());
    const Value shops = call.player["shops"];
    const std::string id = shop["ID"].Text();
    const bool isOther = shops.Contains(id) && AmountIn(shops[id], "period") != period;
    if (isOther || !shops.Contains(id)) shops.Set(id, ValueMap{{"period", period}, {"refreshes", 0}, {"bought", ValueMap()}});
    return {shop, shops[id], interval - NowSeconds() % interval, isOther};
}

// None when the player may not enter it.
Value FindShop(const Call& call, const std::string& type)
{
    const bool isOfFaction = type != "Battle";
    if (isOfFaction && call.player["faction"].IsNull()) return {};
    for (const Value& shop : call.content.Table("AdvancedShops").List()) {
        const bool isBattleShop = shop["Type"].Text() == "Standard" || shop["Type"].Text() == "Premium";
        if (isOfFaction ? shop["Type"].Text() == type : isBattleShop && shop["CurrencyID"].Text() == call.Text("event_currency_id"))
            return shop;
    }
    return {};
}

// The same things for the whole period, in an order that nobody can foresee.
List<std::string> ThingsOf(const Value& pool, const Shelf& shelf)
{
    List<std::string> ids;
    for (const Value& id : pool["PoolItemIDs"].List()) ids.Add(id.Text());
    const std::string salt = std::to_string(AmountIn(shelf.state, "period")) + "/" + std::to_string(AmountIn(shelf.state, "refreshes"));
    std::ranges::sort(ids, {}, [&](const std::string& id) { return Md5(id + salt); });
    ids.resize(std::min(ids.size(), pool["Type"].Text() == "Featured" ? kFeaturedThings : kOrdinaryThings));
    return ids;
}

// Each time it costs more.
int64_t CostOfRefresh(const Shelf& shelf)
{
    const double growth = shelf.shop["ManualRefreshEscalRate"].To<double>();
    return int64_t(double(AmountIn(shelf.shop, "ManualRefreshCost")) * std::pow(growth, AmountIn(shelf.state, "refreshes")));
}
int64_t RefreshesLeft(const Shelf& shelf) { return AmountIn(shelf.shop, "ManualRefreshCap") - AmountIn(shelf.state, "refreshes"); }

// What a faction does against its boss makes its shops cheaper.
int64_t PriceOf(const Call& call, const Shelf& shelf, const Value& thing)
{
    const bool isOfFaction = shelf.shop["Type"].Text().starts_with("Faction");
    const double share = isOfFaction ? std::max(1 - BossBenefit(call, "FactionShopDiscount"), 0.) : 1;
    return std::llround(double(AmountIn(thing, "Price")) * share);
}

void Show(Call& call, Message answer, const Shelf& shelf)
{
    ValueList items, prices, pools, left;
    for (const Value& poolID : shelf.shop["ItemPoolIDs"].List())
        for (const std::string& id : ThingsOf(call.content.Row("AdvancedShopItemPools", poolID.Text()), shelf)) {
            items.push_back(id);
            prices.push_back(PriceOf(call, shelf, call.content.Row("AdvancedShopPoolItems", id)));
            pools.push_back(poolID);
            left.push_back(1 - AmountIn(shelf.state["bought"], poolID.Text() + "/" + id));
        }
    ValueMap reply = {{"shop_id", shelf.shop["ID"]}, {"automatic_refresh_in", shelf.secondsLeft}, {"cost_to_refresh", CostOfRefresh(shelf)},
        {"manual_refresh_left", RefreshesLeft(shelf)}, {"items", items}, {"prices", prices}, {"pools", pools}, {"item_quantity", left}};
    const bool isOfFaction = shelf.shop["Type"].Text() == "FactionShop";
    reply.Set(isOfFaction ? "next_faction_shop_refresh_timestamp" : "next_battle_shop_refresh_timestamp", NowSeconds() + shelf.secondsLeft);
    call.Send(answer, reply);
}

void Open(Call& call, const std::string& type, Message answer)
{
    const Value shop = FindShop(call, type);
    if (!shop) return call.Refuse(answer, Refusal::FACTION_SHOP_USER_SHOP_DATA_NOT_FOUND);
    Show(call, answer, ShelfOf(call, shop));
}

void Refresh(Call& call, const std::string& type, Message answer)
{
    const Value shop = FindShop(call, type);
    if (!shop || shop["ID"].Text() != call.Text("shop_id")) return call.Refuse(answer, Refusal::FACTION_SHOP_NOT_FOUND);
    const Shelf shelf = ShelfOf(call, shop);
    if (shelf.isOther) return Show(call, answer, shelf); // new things have just come by themselves
    if (RefreshesLeft(shelf) < 1) return call.Refuse(answer, Refusal::FACTION_SHOP_NO_REFRESH_LEFT);
    if (!call.Pay("HardCurrency", CostOfRefresh(shelf))) return call.Refuse(answer, kTooPoor);
    AddTo(shelf.state, "refreshes", 1);
    shelf.state.Set("bought", ValueMap());
    Show(call, answer, shelf);
}

void Buy(Call& call, const std::string& type, Message answer)
{
    const Value shop = FindShop(call, type);
    if (!shop || shop["ID"].Text() != call.Text("shop_id")) return call.Refuse(answer, Refusal::FACTION_SHOP_NOT_FOUND);
    const Shelf shelf = ShelfOf(call, shop);
    const std::string pool = call.Text("pool_id"), item = call.Text("item_id"), place = pool + "/" + item;
    const Value row = call.content.Row("AdvancedShopPoolItems", item), poolRow = call.content.Row("AdvancedShopItemPools", pool);
    if (!row || !poolRow || !ThingsOf(poolRow, shelf).Contains(item)) return call.Refuse(answer, Refusal::FACTION_SHOP_NEED_RESET);
    if (AmountIn(shelf.state["bought"], place) > 0) return call.Refuse(answer, Refusal::FACTION_SHOP_ITEM_OUT_OF_STOCK);
    if (!call.Pay(shop["CurrencyID"].Text(), PriceOf(call, shelf, row))) return call.Refuse(answer, kTooPoor);
    AddTo(shelf.state["bought"], place, 1);
    GivePrize(call, {row["RewardID"].Text(), row["Quantity"].To<int64_t>()});
    call.Send(answer, ValueMap{{"item_id", item}, {"pool_id", pool}});
}

const Answer kAnswers[] = {
    {"POST ic_syndicate/get_battle_shop/", [](Call& call) { Open(call, "Battle", Message::GET_BATTLE_SHOP); }},
    {"POST ic_syndicate/get_faction_shop/", [](Call& call) { Open(call, "FactionShop", Message::GET_FACTION_SHOP); }},
    {"POST ic_syndicate/get_faction_boss_shop/", [](Call& call) { Open(call, "FactionBossShop", Message::GET_FACTION_BOSS_SHOP); }},
    {"POST ic_syndicate/refresh_battle_shop/", [](Call& call) { Refresh(call, "Battle", Message::REFRESH_BATTLE_SHOP); }},
    {"POST ic_syndicate/refresh_faction_shop/", [](Call& call) { Refresh(call, "FactionShop", Message::REFRESH_FACTION_SHOP); }},
    {"POST ic_syndicate/refresh_faction_boss_shop/",
        [](Call& call) { Refresh(call, "FactionBossShop", Message::REFRESH_FACTION_BOSS_SHOP); }},
    {"POST ic_syndicate/buy_item_battle_shop/", [](Call& call) { Buy(call, "Battle", Message::BUY_ITEM_BATTLE_SHOP); }},
    {"POST ic_syndicate/buy_item_faction_shop/", [](Call& call) { Buy(call, "FactionShop", Message::BUY_ITEM_FACTION_SHOP); }},
    {"POST ic_syndicate/buy_item_faction_boss_shop/",
        [](Call& call) { Buy(call, "FactionBossShop", Message::BUY_ITEM_FACTION_BOSS_SHOP); }},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
