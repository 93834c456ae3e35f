#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

// Grab bags: those on sale, those of tokens, and the free one of each day.
namespace {

enum PosterUsage { kNewPoster = 0, kPosterAsPoints = 2, kNoPoster = 3 };

bool IsOfToken(const Call& call, const Value& bag)
{
    return call.content.Row("Currency", Portion(bag["BagCost"].Text()).item)["CurrencyCategory"].Text() == "BagToken";
}

// Only the bags of the store run out.
int64_t StockOf(const Call& call, const Value& bag)
{
    return bag["BagStock"].To<int64_t>() - AmountIn(call.player["bags_bought"], bag["BagID"].Text());
}

// ---- What is in a bag

Value OwnedOfGroup(const Call& call, const std::string& group)
{
    for (const Value& superstar : call.player["superstars"].List())
        if (call.content.Row("WrestlerMapLTS", superstar["ID"].Text())["Short"].Text().starts_with(group)) return superstar;
    return {};
}

// The shards of an owned superstar are kept with it. Answers the new balance.
int64_t GiveShards(Call& call, const std::string& number, int64_t amount)
{
    const std::string group = "SS_" + number;
    const Value owned = OwnedOfGroup(call, group);
    const int64_t balance = owned ? AddTo(owned, "SS_TP_Pool", amount) : AddTo(call.player["shards"], "Shard_" + number, amount);
    call.Tell("SS_TP_Pool_Stash", "SS_TP_Pool_Stash_" + group, balance, amount);
    return balance;
}

// Training posters become points at once, and so do second posters of a superstar.
void GivePoster(Call& call, const Value& poster, const Value& record)
{
    const int64_t points = poster["TPReward"].To<int64_t>();
    const std::string superstar = poster.Contains("WrestlerToUnlock") ? poster["WrestlerToUnlock"].Text() : "";
    const std::string number = superstar.empty() ? "" : superstar.substr(3, superstar.size() - 5); // "SS_" number stars tier
    record.Set("poster_usage", kPosterAsPoints);
    if (superstar.empty()) {
        const std::string pool = "TP_Color_" + poster["AbilityColor"].Text();
        record.Set("balance", AddTo(call.player["colors"], pool, points));
        call.Tell("None", pool, record["balance"].To<int64_t>(), points);
    } else if (OwnedOfGroup(call, "SS_" + number)) {
        record.Set("balance", GiveShards(call, number, points));
    } else {
        call.Give(poster["PosterID"].Text(), 1);
        record.Set("poster_usage", kNewPoster);
        record.Set("balance", call.BalanceOf(poster["PosterID"].Text()));
    }
}

Value Give(Call& call, const Portion& prize)
{
    const Value record = ValueMap{{"item_id", prize.item}, {"amount", prize.amount}, {"poster_usage", kNoPoster}};
    if (const Value poster = call.content.Row("Poster", prize.item)) {
        GivePoster(call, poster, record);
    } else if (prize.item.starts_with("Shard_")) {
        record.Set("balance", GiveShards(call, prize.item.substr(6), prize.amount));
    } else {
        call.Give(prize.item, prize.amount);
        record.Set("balance", call.BalanceOf(prize.item));
    }
    return record;
}

// By weight: each row takes the place of what was drawn so far with its share of the weights up to it.
Portion Draw(const Call& call, const std::string& pool)
{
    int total = 0;
    std::string drawn;
    for (const Value& row : call.content.Table("BagPools").List()) {
        const int weight = int(AmountIn(row, pool));
        total += weight;
        if (weight > 0 && Random::Below(total) < weight) drawn = row["ItemID"].Text();
    }
    return Portion(drawn);
}

// The cells "PullCount_1", "PullCount_2" and so on, as far as the row has them.
ValueList Numbered(const Value& bag, const std::string& column)
{
    ValueList cells;
    while (const Value* cell = bag.Find(column + std::to_string(cells.size() + 1))) cells.push_back(*cell);
    return cells;
}

// Each bag holds one of its pull counts of items, which its pools give in turn.
ValueList Unpack(Call& call, const Value& bag, int64_t bags)
{
    const ValueList counts = Numbered(bag, "PullCount_"), pools = Numbered(bag, "BagPool_");
    ValueList records;
    for (int64_t opened = 0; opened < bags; opened++) {
        const size_t pulls = counts[size_t(Random::Below(int(counts.size())))].To<uint64_t>();
        for (size_t pull = 0; pull < pulls; pull++) {
            const Value record = Give(call, Draw(call, pools[pull % pools.size()].Text()));
            record.Set("bag_id", bag["BagID"]);
            record.Set("remaining_stock", StockOf(call, bag));
            record.Set("is_token", IsOfToken(call, bag));
            records.push_back(Json::Write(record));
        }
    }
    return records;
}

// ---- Requests

void ListBags(Call& call)
{
    ValueList bags;
    for (const Value& bag : call.content.Table("GrabBags").List())
        bags.push_back(
            Json::Write(ValueMap{{"bag_id", bag["BagID"]}, {"remaining_stock", StockOf(call, bag)}, {"is_token", IsOfToken(call, bag)}}));
    call.Send(Message::GRABBAG_PURCHASABLE, bags);
}

void OpenBag(Call& call)
{
    const Value bag = call.content.Row("GrabBags", call.Text("bag_id"));
    if (!bag) return call.Refuse(Message::GRABBAG_OPEN, Refusal::GRABBAGNOTACTIVE);
    const int64_t bags = std::min(call.Int("amount"), StockOf(call, bag));
    if (bags < 1) return call.Refuse(Message::GRABBAG_OPEN, Refusal::GRABBAGNOSTOCK);
    const Portion price(bag["BagCost"].Text());
    if (!call.Pay(price.item, price.amount * bags)) return call.Refuse(Message::GRABBAG_OPEN, Refusal::INSUFFICIENTFUNDS);
    if (!IsOfToken(call, bag)) AddTo(call.player["bags_bought"], bag["BagID"].Text(), bags);
    call.Send(Message::GRABBAG_OPEN, Unpack(call, bag, bags));
}

// The day's free bag is used before any token, since it is gone tomorrow.
void OpenFreeBag(Call& call)
{
    const Value league = call.content.Row("PlayerLeague", call.player["league"]["id"].To<std::string>());
    const Value bag = call.content.Row("GrabBags", league["FreeBagID"].Text());
    const bool isNewDay = call.player["daily_bag_time"].To<int64_t>() / kSecondsPerDay != NowSeconds() / kSecondsPerDay;
    if (isNewDay) call.player.Set("daily_bag_time", NowSeconds());
    else if (!call.Pay(Portion(bag["BagCost"].Text()).item, 1)) return call.Refuse(Message::OPEN_FREE_BAG, Refusal::INSUFFICIENTFUNDS);
    call.Send(Message::OPEN_FREE_BAG, Unpack(call, bag, 1), ValueMap{}, call.player["daily_bag_time"]);
}

const Answer kAnswers[] = {
    {"POST lk_grabbag/r37/get_purchasable_bags/", ListBags},
    {"POST lk_grabbag/open_bag/", OpenBag},
    {"POST lk_userdata/open_free_bag/", OpenFreeBag},
};

} // namespace

extern const Answers kBagAnswers = kAnswers;
