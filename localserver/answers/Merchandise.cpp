#include "localserver/Merchandise.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

namespace {

constexpr const char *kVan = "1", *kEvent = "2"; // rows of restocks
constexpr int64_t kThingsOfVan = 4, kThingsOfEvent = 2;
constexpr size_t kRoom = 50;
constexpr const char *kOwn = "user_store", *kOfEvents = "user_lo_store";

Value RowOf(const Call& call, const Value& thing) { return call.content.Row("MerchItems", thing["id"].To<std::string>()); }

Value ShelvesOf(Call& call)
{
    if (!call.player.Contains("merchandise"))
        call.player.Set(
            "merchandise", ValueMap{{kOwn, ValueList{}}, {"faction_store", ValueList{}}, {kOfEvents, ValueList{}}, {"last_view_store", 0}});
    return call.player["merchandise"];
}

void TakeAwayOld(const Call& call, const Value& shelves, const char* shelf)
{
    ValueList kept;
    for (const Value& thing : shelves[shelf].List()) {
        const Value row = RowOf(call, thing);
        if (row && AmountIn(thing, "add_time") + AmountIn(row, "ExpireAfterRestockSeconds") >= NowSeconds()) kept.push_back(thing);
    }
    if (kept.size() < shelves[shelf].List().size()) shelves.Set(shelf, kept);
}

int64_t DrawThing(const Value& restock)
{
    const List<std::string> ids = Split(restock["Items"].Text(), ','), weights = Split(restock["Weights"].Text(), ',');
    int all = 0;
    for (const std::string& weight : weights) all += std::stoi(weight);
    int drawn = Random::Below(all);
    size_t place = 0;
    while (place + 1 < ids.size() && drawn >= std::stoi(weights[place])) drawn -= std::stoi(weights[place++]);
    return std::stoll(ids[place]);
}

// False when it is full.
bool PutOn(Call& call, const char* shelf, int64_t id)
{
    const Value shelves = ShelvesOf(call);
    ValueList stock = shelves[shelf].List();
    if (stock.size() >= kRoom) return false;
    stock.push_back(ValueMap{{"id", id}, {"quantity", 1}, {"add_time", NowSeconds()}});
    shelves.Set(shelf, stock);
    return true;
}

List<int64_t> Fill(Call& call, const char* shelf, const std::string& row, int64_t things)
{
    List<int64_t> ids;
    const Value restock = call.content.Row("MerchRestock", row);
    while (restock && ids.Count() < things) {
        const int64_t id = DrawThing(restock);
        if (!PutOn(call, shelf, id)) break;
        ids.Add(id);
    }
    return ids;
}

// Once in each period.
bool IsDue(const Value& shelves, const char* what, int64_t period)
{
    const int64_t number = NowSeconds() / period;
    if (AmountIn(shelves, what) == number) return false;
    shelves.Set(what, number);
    return true;
}

// ---- Requests

// The game counts places as the server does, but may not have noticed yet that something was taken away.
int FindThing(const ValueList& stock, int64_t place, int64_t id)
{
    const auto isIt = [&](size_t i) { return i < stock.size() && AmountIn(stock[i], "id") == id; };
    if (place >= 0 && isIt(size_t(place))) return int(place);
    for (size_t i = 0; i < stock.size(); ++i)
        if (isIt(i)) return int(i);
    return -1;
}

void Buy(Call& call, const char* shelf, Message answer)
{
    if (call.player["faction"].IsNull()) return call.Refuse(answer, Refusal::SYNDICATENOTFOUND);
    const Value shelves = MerchandiseOf(call);
    ValueList stock = shelves[shelf].List();
    const int place = FindThing(stock, call.Int("item_index"), call.Int("item_id"));
    if (place < 0) return call.Refuse(answer, Refusal::FACTION_SHOP_ITEM_OUT_OF_STOCK);
    const Value row = RowOf(call, stock[size_t(place)]);
    if (!call.Pay("R47_FactionCurrency", AmountIn(row, "PriceInFactionCredits")) &&
        !call.Pay("HardCurrency", AmountIn(row, "AlternateCurrencyPrice")))
        return call.Refuse(answer, Refusal::ADVANCED_SHOP_NOT_ENOUGH_CURRENCY);
    stock.erase(stock.begin() + place);
    shelves.Set(shelf, stock);

    // The game opens a bag at once; should that fail, the player still has what opens it.
    const std::string item = row["MerchItemID"].Text();
    if (const Value bag = call.content.Row("GrabBags", item)) call.Give(Portion(bag["BagCost"].Text()).item, AmountIn(row, "Quantity"));
    else GivePrize(call, {item, AmountIn(row, "Quantity")});

    if (answer == Message::BUY_LIVE_OPS_ITEM) return call.Send(answer, ValueMap{{kOfEvents, stock}});
    call.Send(answer);
    call.Send(Message::UPDATE_USER_STORE, ValueMap{{"items", stock}});
}

void Look(Call& call)
{
    ShelvesOf(call).Set("last_view_store", NowSeconds());
    call.Send(Message::UPDATE_LAST_VIEW_STORE_TIME, ValueMap{{"last_view_store", NowSeconds()}});
}

const Answer kAnswers[] = {
    {"POST lk_enterprise/buy_user_item/", [](Call& call) { Buy(call, kOwn, Message::BUY_PERSONAL_ITEM); }},
    {"POST lk_enterprise/buy_user_lo_item/", [](Call& call) { Buy(call, kOfEvents, Message::BUY_LIVE_OPS_ITEM); }},
    {"POST lk_enterprise/update_last_view_store/", Look},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);

List<int64_t> Restock(Call& call, const std::string& row, int64_t things) { return Fill(call, kOwn, row, things); }

void StockForLevel(Call& call, int64_t level)
{
    const Value row = call.content.Row("FactionPerks", std::to_string(level));
    if (!row || !row.Contains("RewardID")) return;
    const List<std::string> ids = Split(row["RewardID"].Text(), ','), amounts = Split(row["RewardQuantity"].Text(), ',');
    for (size_t i = 0; i < ids.size() && i < amounts.size(); ++i)
        for (int64_t left = std::stoll(amounts[i]); left > 0 && PutOn(call, kOwn, std::stoll(ids[i])); --left) {}
    call.Send(Message::UPDATE_USER_STORE, ValueMap{{"items", MerchandiseOf(call)[kOwn]}});
}

void TellOfVan(Call& call)
{
    if (call.player["faction"].IsNull() || AmountIn(ShelvesOf(call), "day") == NowSeconds() / kSecondsPerDay) return;
    call.Send(Message::UPDATE_USER_STORE, ValueMap{{"items", MerchandiseOf(call)[kOwn]}});
}

Value MerchandiseOf(Call& call)
{
    const Value shelves = ShelvesOf(call);
    for (const char* shelf : {kOwn, kOfEvents}) TakeAwayOld(call, shelves, shelf);
    if (IsDue(shelves, "day", kSecondsPerDay)) Fill(call, kOwn, kVan, kThingsOfVan);
    if (IsDue(shelves, "week", 7 * kSecondsPerDay)) Fill(call, kOfEvents, kEvent, kThingsOfEvent);
    return shelves;
}
