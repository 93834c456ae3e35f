#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/League.h"
#include "localserver/Prizes.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

// Grab bags: those on sale, those of tokens, and the free one of each day.
namespace {

bool IsOfToken(const Call& call, const Value& bag)
{
    return call.content.Row("Currency", Portion(bag["BagCost"].Text()).item)["CurrencyCategory"].Text() == "BagToken";
}

// Only the bags of the store run out, until Monday.
int64_t StockOf(const Call& call, const Value& bag)
{
    if (const int64_t week = RunningWeeks::NumberOfWeek(NowSeconds()); AmountIn(call.player, "bags_week") != week) {
        call.player.Set("bags_week", week);
        call.player.Set("bags_bought", ValueMap{});
    }
    return bag["BagStock"].To<int64_t>() - AmountIn(call.player["bags_bought"], bag["BagID"].Text());
}

// ---- What is in a bag

// The cells "PullCount_1", "PullCount_2" and so on, as far as the row has them.
ValueList Numbered(const Value& bag, const std::string& column)
{
    ValueList cells;
    while (const Value* cell = bag.Find(column + std::to_string(cells.size() + 1))) cells.push_back(*cell);
    return cells;
}

} // namespace

static std::string RecordOf(const Call& call, const Value& bag, const Value& prize)
{
    prize.Set("bag_id", bag["BagID"]);
    prize.Set("remaining_stock", StockOf(call, bag));
    prize.Set("is_token", IsOfToken(call, bag));
    return Json::Write(prize);
}

// Each bag holds one of its pull counts of items, which its pools give in turn.
ValueList UnpackBag(Call& call, const Value& bag, int64_t bags, const Bonus& bonus)
{
    const ValueList counts = Numbered(bag, "PullCount_"), pools = Numbered(bag, "BagPool_");
    ValueList records;
    for (int64_t opened = 0; opened < bags; opened++) {
        const size_t pulls = counts[size_t(Random::Below(int(counts.size())))].To<uint64_t>();
        for (size_t pull = 0; pull < pulls; pull++) {
            const Portion prize(DrawItem(call, "BagPools", pools[pull % pools.size()].Text()));
            records.push_back(RecordOf(call, bag, GivePrize(call, bonus.Raise(prize))));
        }
    }
    return records;
}

ValueList UnpackBagOf(Call& call, const std::string& token, int64_t bags)
{
    for (const Value& bag : call.content.Table("GrabBags").List())
        if (Portion(bag["BagCost"].Text()).item == token) return UnpackBag(call, bag, bags);
    return {};
}

namespace {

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
    call.Send(Message::GRABBAG_OPEN, UnpackBag(call, bag, bags), call.Reason());
    Did(call, {"openItem", {"item_id:" + bag["BagID"].Text()}, bags});
}

Value FreeBagOf(const Call& call)
{
    const Value league = call.content.Row("PlayerLeague", call.player["league"]["id"].To<std::string>());
    return call.content.Row("GrabBags", league["FreeBagID"].Text());
}
bool HasFreeBagToday(const Call& call)
{
    return call.player["daily_bag_time"].To<int64_t>() / kSecondsPerDay != NowSeconds() / kSecondsPerDay;
}

// Keeps the day's free bag for later.
void GiveFreeBagToken(Call& call)
{
    if (!HasFreeBagToday(call)) return call.Refuse(Message::GET_DAILY_BAG_TOKEN, Refusal::CANNOTCLAIMREWARD);
    call.player.Set("daily_bag_time", NowSeconds());
    call.Give(Portion(FreeBagOf(call)["BagCost"].Text()).item, 1);
    call.Send(Message::GET_DAILY_BAG_TOKEN, ValueList{call.player["daily_bag_time"]});
}

// The day's free bag is used before any token, since it is gone tomorrow. Whoever opens it by itself loses nothing of his streak.
void OpenFreeBag(Call& call)
{
    const Value bag = FreeBagOf(call);
    Bonus bonus;
    ValueList more;
    if (HasFreeBagToday(call)) {
        call.player.Set("daily_bag_time", NowSeconds());
        bonus = CountDay(call);
        for (const Value& present : PresentsWithFreeBag(call))
            more.push_back(RecordOf(call, bag, GivePrize(call, bonus.Raise(Portion(present.Text())))));
    } else if (!call.Pay(Portion(bag["BagCost"].Text()).item, 1)) return call.Refuse(Message::OPEN_FREE_BAG, Refusal::INSUFFICIENTFUNDS);
    ValueList records = UnpackBag(call, bag, 1, bonus);
    records.AddAll(more);
    call.Send(Message::OPEN_FREE_BAG, records, ValueMap{}, call.player["daily_bag_time"]);
    Did(call, {"openItem", {"item_id:" + bag["BagID"].Text(), "free"}});
}

const Answer kAnswers[] = {
    {"POST lk_grabbag/r37/get_purchasable_bags/", ListBags},
    {"POST lk_grabbag/open_bag/", OpenBag},
    {"POST lk_userdata/open_free_bag/", OpenFreeBag},
    {"POST lk_userdata/r21/get_daily_bag_token/", GiveFreeBagToken},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
