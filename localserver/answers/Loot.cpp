#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

#include <algorithm>

// Loot: what can be opened, and the draws.
namespace {

constexpr int64_t kMostPulls = 500, kPullsForBonus = 10;

List<Portion> BonusItems(const Value& event)
{
    List<Portion> items;
    if (event.Contains("BonusItems"))
        for (const std::string& text : Split(event["BonusItems"].Text(), ';')) items.Add(Portion(text));
    return items;
}

void GachaDetails(Call& call)
{
    GiveMorningTicket(call); // for games that run past midnight
    ValueList events;
    for (const Value& event : call.content.Table("GachaEvents").List()) {
        ValueList bonus;
        for (const Portion& item : BonusItems(event))
            bonus.push_back(ValueMap{{"item", item.item}, {"amount", std::to_string(item.amount)}});
        events.push_back(ValueMap{
            {"ID", event["ID"]}, {"New", 0}, {"Available", 1}, {"Value", 0}, {"Timestamp", 0}, {"Claimed", 0}, {"Rewards", bonus}});
    }
    call.Send(Message::GET_GACHA_DETAILS, events);
}

bool IsOpen(const Value& event)
{
    const auto secondsOf = [](const Value& date) { return DateTime::Parse(date.Text()).ToUnix(); };
    return event["Start"].Text().empty() || (secondsOf(event["Start"]) <= NowSeconds() && NowSeconds() < secondsOf(event["End"]));
}

// The pack of so many pulls, from 1; 0 when there is none.
int PackOf(const Value& event, int64_t pulls)
{
    for (int pack = 1; pack <= 3; ++pack)
        if (AmountIn(event, "GachaPullOption_" + std::to_string(pack)) == pulls) return pack;
    return 0;
}

// Packs are cheaper. Whoever pays with the tokens of an event that also takes money pays for each pull alone.
Portion PriceOf(Call& call, const Value& event, int64_t pulls, bool usesToken)
{
    const Value currency = call.content.Row("Currency", event["Currency"].Text());
    const bool takesMoney = currency.Contains("AlternateCurrency");
    const int64_t each = event["Cost"].To<int64_t>();
    if (usesToken && takesMoney) return {event["Currency"].Text(), each * pulls};
    const int64_t total = each * pulls * (takesMoney ? currency["AlternateCurrencyCost"].To<int64_t>() : 1);
    const Value* discount = event.Find("GachaPullOption_" + std::to_string(PackOf(event, pulls)) + "_Discount");
    const int64_t off = discount ? int64_t(discount->To<float>() * float(total)) : 0; // as the game reckons
    return {takesMoney ? currency["AlternateCurrency"].Text() : event["Currency"].Text(), total - off};
}

void Add(Call& call, ValueList& rewards, const Prize& prize, const ValueMap& more = {})
{
    const Value record = GivePrize(call, prize);
    record.Set("gacha_id", ValueMap{{"DisplayTier", prize.rank}, {"Skin", prize.skin}});
    if (prize.isGuaranteed) record.Set("is_guaranteed_reward", true);
    for (const auto& [key, value] : more) record.Set(key, value);
    rewards.push_back(Json::Write(record));
    if (!prize.skin.empty()) Add(call, rewards, {{prize.skin, 1}, prize.rank});
}

// Some packs are sure to hold something of the guaranteed table: its first draw takes the place of the last one.
List<Prize> DrawAll(const Call& call, const Value& event, int64_t pulls)
{
    List<Prize> prizes;
    for (int64_t pull = 0; pull < pulls; ++pull) prizes.Add(DrawPrize(call, event["WeightsTable"].Text()));
    const Value* guarantees = event.Find("GuaranteedRewards");
    const int pack = PackOf(event, pulls);
    if (!guarantees || pack < 1 || pack > guarantees->Count() || (*guarantees)[pack - 1].Text().empty()) return prizes;
    const Prize sure = DrawPrize(call, event["GuaranteedDropWeightsTable"].Text());
    const auto same = std::ranges::find(prizes, sure.rank, &Prize::rank);
    if (same == prizes.end()) prizes.back() = sure;
    (same != prizes.end() ? *same : prizes.back()).isGuaranteed = true;
    return prizes;
}

void OpenGacha(Call& call)
{
    // A repeated id is a request whose answer was lost: the same answer again, and no second price.
    const std::string id = call.Text("request_id");
    if (const Value* last = call.player.Find("last_pull"); last && !id.empty() && (*last)["id"].Text() == id)
        return call.Repeat((*last)["messages"]);
    const Value event = call.content.Row("GachaEvents", call.Text("event_type_id"));
    const int64_t pulls = call.Int("amount");
    if (!event || !IsOpen(event) || pulls < 1 || pulls > kMostPulls) return call.Refuse(Message::OPEN_GACHA, Refusal::INVALIDINPUT);
    if (const Portion price = PriceOf(call, event, pulls, call.Int("use_token") == 1); !call.Pay({price}))
        return call.Refuse(Message::OPEN_GACHA, Refusal::INSUFFICIENTFUNDS);

    ValueList rewards;
    for (const Prize& prize : DrawAll(call, event, pulls)) Add(call, rewards, prize);
    if (pulls >= kPullsForBonus)
        for (const Portion& item : BonusItems(event)) Add(call, rewards, {item}, {{"is_bonus_item", true}});
    call.Send(Message::OPEN_GACHA, rewards, call.Reason());
    Did(call, {"gacha", {}, pulls});
    call.player.Set("last_pull", ValueMap{{"id", id}, {"messages", call.MessagesWithBalances()}});
}

const Answer kAnswers[] = {
    {"POST lk_gacha/r7/get_gacha_details/", GachaDetails},
    {"POST lk_gacha/r7/open_gacha/", OpenGacha},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);

void GiveMorningTicket(Call& call)
{
    const int64_t today = NowSeconds() / kSecondsPerDay;
    if (AmountIn(call.player, "morning_ticket") == today) return;
    call.player.Set("morning_ticket", today);
    if (call.BalanceOf("MorningTicket") == 0) call.Give("MorningTicket", 1);
}
