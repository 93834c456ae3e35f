#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Content.h"

#include <random>

// Loot, offers, flags and the purse.
namespace {

constexpr int kNotEnough = -2090;

size_t Roll(size_t count)
{
    static std::mt19937 random{std::random_device{}()};
    return random() % count;
}

// One item out of a weight table; a pool gives one of its posters.
Value Draw(Call& call, const std::string& table)
{
    ValueList drops;
    for (const Value& row : call.content.Table("GachaWeights").List())
        for (const Value& segment : row["Segment"].List())
            if (segment["itemlist"].List().Contains(Value(table))) drops.push_back(row);
    Value drop = drops[Roll(drops.size())];
    std::string item = drop["ItemID"].Text();
    int64_t amount = drop["Amount"].To<int64_t>();
    for (const Value& pool : call.content.Table("GachaPoolsV2").List())
        if (pool["id"].Text() == item) item = pool["drops"][int(Roll(pool["drops"].size()))]["Poster"].Text();
    call.Give(item, amount);
    bool poster = item.starts_with("Poster_");
    const Value* balance = call.player[poster ? "posters" : "currencies"].Find(item);
    return ValueMap{{"item_id", item}, {"amount", amount}, {"drop_level", drop["DropLevel"]},
        {"balance", balance ? *balance : Value(amount)}, {"poster_usage", poster ? 0 : 3}, {"converted_to", ""},
        {"converted_to_amount", 0}};
}

void GachaDetails(Call& call)
{
    ValueList events;
    for (const Value& event : call.content.Table("GachaEvents").List())
        events.push_back(ValueMap{
            {"ID", event["ID"]}, {"New", 0}, {"Available", 1}, {"Value", 0}, {"Timestamp", 0}, {"Claimed", 0}, {"Rewards", ValueList{}}});
    call.Send(6005, events);
}

void OpenGacha(Call& call)
{
    // A repeated id is a request whose answer was lost: the same answer again, and no second price.
    std::string id = call.Text("request_id");
    if (const Value* last = call.player.Find("last_pull"); last && !id.empty() && (*last)["id"].Text() == id)
        return void(call.messages = (*last)["messages"].List());
    Value event = call.content.Row("GachaEvents", call.Text("event_type_id"));
    int64_t amount = std::max<int64_t>(1, call.Int("amount"));
    if (!event || !call.Pay(event["Currency"].Text(), event["Cost"].To<int64_t>() * amount)) return call.Refuse(6000, kNotEnough);
    ValueList rewards;
    for (int64_t pull = 0; pull < amount; ++pull) rewards.push_back(Json::Write(Draw(call, event["WeightsTable"].Text())));
    call.Send(6000, rewards);
    call.player.Set("last_pull", ValueMap{{"id", id}, {"messages", call.messages}});
}

// Leftovers of past events turn into what their rows name.
void Recycle(Call& call)
{
    ValueList exchanges;
    const Value ids = call.Json("c_ids"), purse = call.player["currencies"];
    for (const Value& id : ids.List()) {
        const Value row = call.content.Row("Currency", id.Text());
        if (!row || !row.Contains("CanRecycle") || !purse.Contains(id.Text())) continue;
        const int64_t handedIn = purse[id.Text()].To<int64_t>(), earned = handedIn > 0 ? row["rAmount"].To<int64_t>() : 0;
        call.Pay(id.Text(), handedIn);
        call.Give(row["rID"].Text(), earned);
        exchanges.push_back(ValueList{id, row["rID"], handedIn, 0, earned, purse[row["rID"].Text()]});
    }
    call.Send(3091, exchanges);
}

// Packages that are paid with the game's own money.
void Convert(Call& call)
{
    Value package = call.content.Row("StoreData", call.Text("package_id"));
    if (!package || package["Convert_Currency_From"].Text() == "USD" ||
        !call.Pay(package["Convert_Currency_From"].Text(), package["CurrencyCountFrom"].To<int64_t>()))
        return call.Refuse(3012, kNotEnough);
    call.Give(package["Convert_Currency_To"].Text(), package["CurrencyCountTo"].To<int64_t>());
    call.Send(3012, 0, package["PackageID"], NewId());
}

Value Offers(const Call& call)
{
    ValueList offers;
    const Value& bought = call.player["offers_bought"];
    if (!bought.Contains("Offer_Breakfast"))
        offers.push_back(ValueMap{{"OffersID", "Offer_Breakfast"}, {"Gifts", ValueMap{}}, {"Bonus1", "HardCurrency:10"},
            {"StoreItemName", "!!GACHAEVENTS_GACHA_VILLAGE_NAME"}, {"OfferType", "AlternativeCurrency"},
            {"AlternativeCostID", "SoftCurrency"}, {"AlternativeCostAmount", 1000}, {"OfferSectionID", "Section_Deals"},
            {"CombinationType", "Banner"}, {"StockQuantity", 1}, {"StockMax", 1}, {"EndDate", "2040-01-01 00:00:00"}, {"SeenTime", 0},
            {"PlayerSeenTime", 0}, {"IsClicked", false}});
    return offers;
}

void BuyOffer(Call& call)
{
    ValueList offers = Offers(call).List();
    if (offers.empty() || offers[0]["OffersID"].Text() != call.Text("offer_id")) return call.Refuse(7054, -27001);
    if (!call.Pay("SoftCurrency", 1000)) return call.Refuse(7054, kNotEnough);
    call.Give("HardCurrency", 10);
    call.player["offers_bought"].Set("Offer_Breakfast", 1);
    call.Send(3011, ValueList{"SoftCurrency", call.player["currencies"]["SoftCurrency"]});
    call.Send(7054, ValueMap{{"HardCurrency", 10}}, ValueList{});
}

void BuyFlag(Call& call)
{
    Value flag = call.content.Row("Flags", call.Text("flag_id"));
    if (!flag || !call.Pay(flag["Currency"][0].Text(), flag["Cost"][0].To<int64_t>())) return call.Refuse(600, kNotEnough);
    call.player["flags"].Set(flag["ID"].Text(), ValueMap{{"Level", call.Int("level")}});
    call.Send(600, ValueMap{{"flag_id", flag["ID"]}, {"level", call.Int("level")}, {"STime", -1}, {"ETime", -1}});
}

void BuyFlagSlot(Call& call)
{
    Value slot = call.content.Row("FlagSlots", call.Text("slot_id"));
    if (!slot || !call.Pay(slot["Currency"][0].Text(), slot["Cost"][0].To<int64_t>())) return call.Refuse(604, kNotEnough);
    call.player["flag_slots"].List().push_back(ValueMap{{"slot_id", slot["ID"]}, {"equip", ""}});
    call.Send(604, ValueMap{{"slot_id", slot["ID"]}});
}

template <const char* kPurse, int kType>
void SendPurse(Call& call)
{
    call.Send(kType, Json::Write(call.player[kPurse]));
}
constexpr char kCurrencies[] = "currencies", kTokens[] = "tokens", kPosters[] = "posters";

// Each payment counts once. The receipts of the test store name their transaction.
void CreditPurchase(Call& call)
{
    const std::string transaction = call.Text("transaction_id");
    if (!call.player.Contains("credited")) call.player.Set("credited", ValueMap());
    if (transaction.empty() || call.Text("receipt") != "test-" + transaction) return call.Refuse(25090, -1);
    if (!call.player["credited"].Contains(transaction)) call.Give("HardCurrency", 500);
    call.player["credited"].Set(transaction, true);
    call.Send(
        25090, ValueMap{{"package_id", call.Text("package_id")}, {"offer_id", call.Text("offer_id")}, {"transaction_id", transaction}});
}

void GetMomentPosters(Call& call) { call.Send(57001, call.player["moments"], call.player["active_moments"]); }

void UnlockMomentPoster(Call& call)
{
    const Value state = ValueMap{{"Xp", 0}, {"Level", 1}, {"Rarity", 1}};
    call.player["moments"].Map().Set(call.Text("PosterId"), state);
    call.Send(57002, ValueMap{{call.Text("PosterId"), state}});
}

void ActivateMomentPoster(Call& call)
{
    ValueList& active = call.player["active_moments"].List();
    if (!active.Contains(Value(call.Text("PosterId")))) active.push_back(call.Text("PosterId"));
    call.Send(57005);
}

void LevelUpMomentPoster(Call& call)
{
    const Value* state = call.player["moments"].Find(call.Text("PosterId"));
    if (!state) return call.Refuse(57004, kNotEnough);
    const int before = (*state)["Level"].To<int>();
    state->Map().Set("Level", before + 1);
    call.Send(57004, ValueMap{{call.Text("PosterId"), *state}}, before, 0);
}

const Answer kAnswers[] = {
    {"POST lk_gacha/r7/get_gacha_details/", GachaDetails},
    {"POST lk_gacha/r7/open_gacha/", OpenGacha},
    {"POST lk_userdata/convert_user_currency/", Convert},
    {"POST lk_userdata/r21/currency/recycle/", Recycle},
    {"POST lk_inventory/purchase_item/", "[3085, 0]"},
    {"POST lk_inventory/get_all_currency_regen_timers/", [](Call& call) { call.Send(3084, ValueMap{{"HealthPack", NowSeconds()}}); }},
    {"POST lk_userdata/get_all_user_currency/", SendPurse<kCurrencies, 3016>},
    {"POST lk_userdata/get_all_user_tokens/", SendPurse<kTokens, 3070>},
    {"POST lk_userdata/get_all_user_posters/", SendPurse<kPosters, 3026>},
    {"POST lk_userdata/get_all_user_color_tp/", [](Call& call) { call.Send(3028, call.player["colors"]); }},
    {"POST lk_userdata/get_user_xp/", [](Call& call) { call.Send(3050, call.player["rank_xp"]); }},
    {"POST offers/r37/get_offers/", [](Call& call) { call.Send(7050, Offers(call)); }},
    {"POST offers/store_offer_state/", "[7051, 0]"},
    {"POST offers/reset_offer_state/", "[7052, 0]"},
    {"POST offers/check_stock/", "[7053, 0]"},
    {"POST offers/update_player_seentime/", "[7055, 0]"},
    {"POST offers/get_offer_sbl/", R"([7058, 0, {"offer_sbl": []}])"},
    {"POST offers/purchase/", BuyOffer},
    {"POST ic_billing/credit_purchase/", CreditPurchase},
    {"POST ic_billing/get_price_in_usd_package/", R"([28501, 0, {"amount_usd": 499}])"},
    {"POST lk_cashcontract/get_player_contract_info/", "[3300, 0, [], {}]"},
    {"POST lk_userdata/get_player_state_r43/",
        [](Call& call) { call.Send(20001, ValueMap{{"flags", call.player["flags"]}, {"slots", call.player["flag_slots"]}}); }},
    {"POST flag/purchase/", BuyFlag},
    {"POST flag/purchase_slot/", BuyFlagSlot},
    {"POST flag/upgrade/",
        [](Call& call) { call.Send(601, ValueMap{{"flag_id", call.Text("flag_id")}, {"level", call.Int("to_level")}}); }},
    {"POST flag/equip/",
        [](Call& call) { call.Send(602, ValueMap{{"flag_id", call.Text("flag_id")}, {"slot_id", call.Text("slot_id")}}); }},
    {"POST flag/unequip/", [](Call& call) { call.Send(603, ValueMap{{"slot_id", call.Text("slot_id")}}); }},
    {"POST lk_mp/get_moment_posters/", GetMomentPosters},
    {"POST lk_mp/unlock_poster/", UnlockMomentPoster},
    {"POST lk_mp/update_seen_poster/", ActivateMomentPoster},
    {"POST lk_mp/level_up", LevelUpMomentPoster},
    {"POST lk_sbg/get_active_events/", "[13000, 0, []]"},
};

} // namespace

extern const Answers kItemAnswers = kAnswers;
