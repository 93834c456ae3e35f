#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Mailbag.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <numeric>

// Social boxes: the player and a few others draw from one stock. A box runs for some days, then the next one is put up.
//
// The others draw while the player looks on, at every third question for news, so that a game that runs faster than the clock
// sees as much of them. What they took while he was away is gone when he comes.
namespace {

constexpr int64_t kOpen = 3 * kSecondsPerDay, kGift = 20, kBonusFrom = 10, kQuestionsPerDraw = 3, kSecondsPerDrawAway = 1200;
constexpr int kMostDrawnAway = 30, kChanceOfBoost = 12; // percent
constexpr const char* kOthers[] = {"Aunt Hilda", "Postman Pete", "Greta", "The Twins", "Uncle Ted", "Nightshift Nora"};

enum class Problem { Unknown = -13000, Changed = -13004, NoFreePull = -13008, OldTables = -13011, NoCash = -2070, NoCurrency = -2090 };

List<int64_t> Numbers(const Value& row, const char* column)
{
    List<int64_t> numbers;
    for (const std::string& part : Split(row[column].Text(), ',')) numbers.Add(ParseNumber<int64_t>(part));
    return numbers;
}

class Box {
public:
    Box(Call& call, const std::string& id);
    explicit operator bool() const { return bool(state); }

    int64_t Left(int item) const { return AmountIn(state["stock"], std::to_string(item)); }
    int64_t LeftOfAll() const;
    int64_t LeftToDraw() const;
    int64_t Level() const { return LevelAt(AmountIn(state, "points")); }
    int64_t Version() const { return AmountIn(table, "Version"); }
    int64_t Price(const char* column) const;
    int64_t UnclaimedLevels() const;
    ValueList TakeBonuses(); // of all levels that it has reached, as "GymBagToken:1" each; they count as claimed

    Value Describe() const;
    List<int> Draw(const std::string& who, int64_t count); // and tells everybody
    int64_t Earn(const std::string& who, const List<int>& items);
    void LetOthersDraw(int draws);
    void Refill();
    void GiveOfTheDay();
    void NoteLook() const;
    void AddBoost(const char* list, const std::string& boost, const std::string& who);

    Call& call;
    Value event, segment, table, state;
    List<std::string> items;
    List<int64_t> amounts, tiers, levels, weights, quantities;

private:
    void Begin();
    int64_t LevelAt(int64_t points) const;
    bool IsActive(const Value& boost) const;
    bool IsPlayer(const std::string& who) const { return who == call.player["name"].Text(); }
    // Personal boosts only help the player himself.
    List<Value> ActiveBoosts(bool isForPlayer) const;
    List<int64_t> Chances(bool isForPlayer) const;
    void Publish(const char* channel, const ValueMap& data) const;
    void Change() const { state.Set("changed", std::max(NowMilliseconds(), AmountIn(state, "changed") + 1)); }
};

int64_t EndOfRound() { return (NowSeconds() / kOpen + 1) * kOpen; }

Box::Box(Call& call, const std::string& id) : call(call), event(call.content.Row("SBGEvents", id))
{
    if (!event) return;
    segment = call.content.Row("SBGSegments", Split(event["SegmentsList"].Text(), ',')[0]);
    table = call.content.Row("SBGWeightTables", segment["GachaWeightTable"].Text());
    items = Split(table["ItemsID"].Text(), ',');
    amounts = Numbers(table, "Amount");
    tiers = Numbers(table, "Tier");
    levels = Numbers(table, "LevelUnlock");
    weights = Numbers(table, "Weight");
    quantities = Numbers(table, "QuantityPerAmount");

    if (!call.player.Contains("boxes")) call.player.Set("boxes", ValueMap());
    const Value boxes = call.player["boxes"];
    if (!boxes.Contains(id)) boxes.Set(id, ValueMap());
    state = boxes[id];
    if (AmountIn(state, "end") != EndOfRound()) Begin();
}

void Box::Begin()
{
    if (state.Contains("points")) MailLeftBehind(call, "BOXES", TakeBonuses(), {event["DisplayName"].Text()});
    const ValueMap fresh = {{"start", EndOfRound() - kOpen - 1}, {"end", EndOfRound()}, {"number", AmountIn(state, "number") + 1},
        {"refills", 0}, {"points", 0}, {"stock", ValueMap()}, {"pulled", ValueList()}, {"shared", ValueList()}, {"personal", ValueList()},
        {"claimed", 1}, {"questions", 0}, {"seen", NowSeconds()}, {"gift", AmountIn(state, "gift")}, {"is_untold", 1}};
    for (const auto& [key, value] : fresh) state.Set(key, value);
    Refill();
    state.Set("refills", 0);
    if (event["SBGType"].To<int>() == 1) LetOthersDraw(4);
    state.Set("claimed", Level()); // bonuses are for those who were there
}

void Box::Refill()
{
    const Value stock = ValueMap();
    for (int item = 0; item < items.Count(); ++item) stock.Set(std::to_string(item), amounts[size_t(item)]);
    state.Set("stock", stock);
    AddTo(state, "refills", 1);
    Change();
}

int64_t Box::LeftOfAll() const
{
    int64_t left = 0;
    for (int item = 0; item < items.Count(); ++item) left += Left(item);
    return left;
}

int64_t Box::LevelAt(int64_t points) const
{
    const ValueList& needed = segment["LevelPointReq"].List();
    return std::ranges::count_if(needed, [&](const Value& need) { return need.To<int64_t>() <= points; });
}

// The rest is cheaper.
int64_t Box::Price(const char* column) const
{
    const int64_t price = AmountIn(segment, column), all = std::accumulate(amounts.begin(), amounts.end(), int64_t(0));
    return LeftOfAll() * 2 < all ? price * 4 / 5 : price;
}

int64_t Box::UnclaimedLevels() const
{
    const ValueList& bonuses = segment["LevelUpBonusRewardIDs"].List();
    int64_t count = 0;
    for (int64_t level = AmountIn(state, "claimed"); level < Level(); ++level) count += !bonuses[size_t(level)].Text().empty();
    return count;
}

ValueList Box::TakeBonuses()
{
    ValueList taken;
    for (int64_t level = AmountIn(state, "claimed") + 1; level <= Level(); ++level)
        if (const Value bonus = call.content.Row("SBGLevelUpBonuses", segment["LevelUpBonusRewardIDs"][int(level) - 1].Text()))
            for (const Value& item : bonus["LevelUpBonusItems"].List()) taken.push_back(item);
    state.Set("claimed", Level());
    return taken;
}

// ---- Boosts

bool Box::IsActive(const Value& boost) const
{
    const Value row = call.content.Row("SBGBoosts", std::to_string(boost["boost_id"].To<int>()));
    if (const int64_t seconds = AmountIn(row, "DurationSeconds"); seconds > 0)
        return boost["start_ts"].To<int64_t>() + seconds > NowSeconds();
    return boost["pull_used"].To<int64_t>() < AmountIn(row, "DurationPull");
}

List<Value> Box::ActiveBoosts(bool isForPlayer) const
{
    List<Value> rows;
    for (const char* list : {"shared", "personal"})
        for (const Value& boost : state[list].List())
            if ((isForPlayer || list[0] == 's') && IsActive(boost))
                rows.Add(call.content.Row("SBGBoosts", std::to_string(boost["boost_id"].To<int>())));
    return rows;
}

void Box::AddBoost(const char* list, const std::string& boost, const std::string& who)
{
    const Value record = ValueMap{{"boost_id", ParseNumber<int>(boost)}, {"start_ts", NowSeconds()}, {"pull_used", 0}, {"bonus_sec", 0}};
    if (!who.empty()) record.Set("player_name", who);
    const Value row = call.content.Row("SBGBoosts", boost);
    if (row["EffectType"].Text() == "unlock_item")
        record.Set("bonus_unlocked_idx", ValueList{ParseNumber<int>(row["EffectParams"].Text())});
    state[list].List().push_back(record);
    Change();
}

// ---- Draws

// One for each item: how much of it is left, times its weight.
List<int64_t> Box::Chances(bool isForPlayer) const
{
    List<int64_t> chances, withoutLocks;
    for (int item = 0; item < items.Count(); ++item) {
        const size_t i = size_t(item);
        int64_t chance = Left(item) * weights[i] * 100, unlocked = levels[i] <= Level();
        bool isLocked = false;
        for (const Value& boost : ActiveBoosts(isForPlayer)) {
            const std::string effect = boost["EffectType"].Text();
            const List<std::string> values = Split(boost["EffectParams"].Text(), ':');
            const int64_t first = ParseNumber<int64_t>(values[0]);
            if (effect == "unlock_item" && first == item) unlocked = true;
            if (effect == "lock_item" && first == tiers[i]) isLocked = true;
            if (effect == "item_chance_improve" && first == tiers[i]) chance += chance * ParseNumber<int64_t>(values[1]) / 100;
        }
        withoutLocks.Add(unlocked ? chance : 0);
        chances.Add(isLocked ? 0 : withoutLocks.back());
    }
    return std::ranges::any_of(chances, [](int64_t chance) { return chance > 0; }) ? chances : withoutLocks;
}

int64_t Box::LeftToDraw() const
{
    const List<int64_t> chances = Chances(/*isForPlayer=*/true);
    int64_t left = 0;
    for (int item = 0; item < items.Count(); ++item)
        if (chances[size_t(item)] > 0) left += Left(item);
    return left;
}

List<int> Box::Draw(const std::string& who, int64_t count)
{
    List<int> drawn;
    for (; count > 0; --count) {
        const List<int64_t> chances = Chances(IsPlayer(who));
        const int64_t all = std::accumulate(chances.begin(), chances.end(), int64_t(0));
        if (all <= 0) break;
        int64_t place = Random::Below(int(std::min<int64_t>(all, 1 << 30)));
        int item = 0;
        while (place >= chances[size_t(item)]) place -= chances[size_t(item++)];
        AddTo(state["stock"], std::to_string(item), -1);
        if (ValueList& pulled = state["pulled"].List(); !pulled.Contains(Value(item))) pulled.push_back(item);
        drawn.Add(item);
    }
    if (drawn.empty()) return drawn;
    for (const char* list : {"shared", "personal"})
        for (const Value& boost : state[list].List())
            if (list[0] == 's' || IsPlayer(who)) AddTo(boost, "pull_used", 1);
    Change();

    ValueList indexes;
    for (const int item : drawn) indexes.push_back(item);
    Publish(":update", {{"player_name", who}, {"item_idxs", indexes}});
    for (const int item : drawn)
        if (tiers[size_t(item)] <= AmountIn(segment, "HighPrizeTier"))
            Publish(":log", {{"activity_type", tiers[size_t(item)] == 1 ? 2 : 5}, {"player_name", who}, {"item_idx", item},
                                {"item_id", items[size_t(item)]}});
    return drawn;
}

// Points for all that somebody drew; a level brings boosts for everybody. Answers the points.
int64_t Box::Earn(const std::string& who, const List<int>& drawn)
{
    int64_t earned = 0;
    for (const Value& id : segment["PointMethods"].List()) {
        const Value rule = call.content.Row("SBGPointRules", id.Text());
        const bool isForItem = rule["CompleteCondition"].Text() == "GET_ITEM";
        const auto times =
            std::ranges::count_if(drawn, [&](int item) { return !isForItem || items[size_t(item)] == rule["CompleteObjective"].Text(); });
        earned += times / rule["CompleteCount"].To<int64_t>() * rule["Point"].To<int64_t>();
    }
    for (const Value& boost : ActiveBoosts(IsPlayer(who)))
        if (boost["EffectType"].Text() == "point_bonus") earned += earned * ParseNumber<int64_t>(boost["EffectParams"].Text()) / 100;

    const int64_t before = Level();
    AddTo(state, "points", earned);
    for (int64_t level = before + 1; level <= Level(); ++level) {
        for (const std::string& boost : Split(segment["LevelUpBoostReward"][int(level) - 1].Text(), ','))
            if (!boost.empty()) AddBoost("shared", boost, who);
        Publish(":log", {{"activity_type", 4}, {"event_id", event["EventID"]}, {"progress_id", "progress-1"}, {"level", level}});
    }
    return earned;
}

void Box::LetOthersDraw(int draws)
{
    for (; draws > 0; --draws) {
        const std::string who = kOthers[Random::Below(int(std::size(kOthers)))];
        Earn(who, Draw(who, 1 + Random::Below(3)));
    }
}

void Box::Publish(const char* channel, const ValueMap& data) const
{
    const std::string name = "sbg:" + event["EventID"].Text() + ":ts:" + std::to_string(AmountIn(state, "start")) +
                             ":segment:" + segment["SegmentID"].Text() + ":box:" + std::to_string(AmountIn(state, "number"));
    call.Publish(name + channel, ValueMap{{"command", 15002}, {"data", data}, {"time", NowSeconds()}});
}

// ---- What the game is told

// Once a day everybody gets some of the box's own money. Whoever looks again may have missed the reply, so the balance is always told.
void Box::GiveOfTheDay()
{
    const int64_t today = NowSeconds() / kSecondsPerDay;
    const bool isFirst = AmountIn(state, "gift") != today;
    call.Give(event["LTCCurrencyID"].Text(), isFirst ? kGift : 0);
    if (!isFirst) return;
    state.Set("gift", today);
    state.Set("gifts", ValueList{ValueMap{{"player_name", call.player["name"]}, {"amount", kGift}, {"item_id", event["LTCCurrencyID"]}}});
}

// A question for the badge alone shows him nothing.
void Box::NoteLook() const
{
    state.Set("seen", NowSeconds());
    state.Set("is_untold", 0);
}

Value Box::Describe() const
{
    ValueList stock;
    for (int item = 0; item < items.Count(); ++item) stock.push_back(ValueMap{{"item_index", item}, {"amount", Left(item)}});
    const Value gifts = state.Contains("gifts") ? state["gifts"] : Value(ValueList());
    const int64_t others = event["SBGType"].To<int>() == 1 ? int64_t(std::size(kOthers)) : 0;
    return ValueMap{{"for_badge_only", false}, {"event_id", event["EventID"]},
        {"box_content", ValueMap{{"short_id", "M" + std::to_string(AmountIn(state, "number"))}, {"ltc_cost", Price("LTCInitCost")},
                            {"hc_cost", Price("HCInitCost")}, {"refresh_count", state["refills"]}, {"start_ts", state["start"]},
                            {"end_ts", state["end"]}, {"version", Version()}, {"items", stock}}},
        {"box_progress",
            ValueMap{{"version", Version()}, {"level", Level()}, {"point", state["points"]}, {"shared_boosts", state["shared"]}}},
        {"user_data", ValueMap{{"segment_id", segment["SegmentID"]}, {"personal_boosts", state["personal"]},
                          {"box_number", state["number"]}, {"progress_id", "progress-1"}, {"last_level_bonus_claimed", state["claimed"]},
                          {"pulled_idxs", state["pulled"]}, {"bonus_just_claimed", gifts}}},
        {"active_num", others + 1}, {"box_users_num", others * 3 + 1}, {"last_get_ts", state["changed"]}};
}

void GetActive(Call& call)
{
    ValueList events;
    for (const Value& row : call.content.Table("SBGEvents").List()) {
        const Box box(call, row["EventID"].Text());
        events.push_back(ValueMap{{"event_id", row["EventID"]}, {"start_ts", box.state["start"]}, {"end_ts", box.state["end"]},
            {"levelup_bonus_count", box.UnclaimedLevels()}, {"ltc_cost", box.Price("LTCInitCost")}, {"hc_cost", box.Price("HCInitCost")},
            {"sbg_level", box.Level()}});
    }
    call.Send(Message::SBG_GET_ACTIVE_EVENTS, events);
}

void Refuse(Call& call, Message type, Problem problem) { call.Refuse(type, Refusal(problem)); }

void ViewBox(Call& call)
{
    Box box(call, call.Text("event_id"));
    if (!box) return Refuse(call, Message::SBG_GET_BOX_DETAILS, Problem::Unknown);
    const bool forBadge = call.Text("for_badge_only") == "1" || EqualIgnoringCase(call.Text("for_badge_only"), "true");
    if (!forBadge) {
        const int64_t away = (NowSeconds() - AmountIn(box.state, "seen")) / kSecondsPerDrawAway;
        if (box.event["SBGType"].To<int>() == 1) box.LetOthersDraw(int(std::min<int64_t>(away, kMostDrawnAway)));
        box.NoteLook();
        box.GiveOfTheDay();
    }
    const Value details = box.Describe();
    details.Set("for_badge_only", forBadge);
    call.Send(Message::SBG_GET_BOX_DETAILS, details);
}

void GetUpdate(Call& call)
{
    Box box(call, call.Text("event_id"));
    if (!box) return Refuse(call, Message::SBG_GET_BOX_UPDATE, Problem::Unknown);
    box.NoteLook();
    box.state.Set("gifts", ValueList()); // who asks for news has been told of them
    const bool isShared = box.event["SBGType"].To<int>() == 1;
    if (box.LeftOfAll() == 0) box.Refill();
    else if (isShared && AddTo(box.state, "questions", 1) % kQuestionsPerDraw == 0) box.LetOthersDraw(1);
    const bool isNews = AmountIn(box.state, "changed") > call.Int("last_get_ts");
    call.Send(Message::SBG_GET_BOX_UPDATE, isNews ? box.Describe() : Value(ValueMap{{"sbg_version", box.Version()}}));
}

// The packs of a box: "1:0,10:15" takes 15 percent off ten.
int64_t DiscountOf(const Value& event, const char* column, int64_t pulls)
{
    for (const std::string& option : Split(event[column].Text(), ','))
        if (const List<std::string> parts = Split(option, ':'); parts.Count() == 2 && parts[0] == std::to_string(pulls))
            return ParseNumber<int64_t>(parts[1]);
    return 0;
}

bool PayPulls(Call& call, const Box& box, int64_t pulls, bool withCash)
{
    const int64_t total = box.Price(withCash ? "HCInitCost" : "LTCInitCost") * pulls;
    const int64_t off = DiscountOf(box.event, withCash ? "HCPullOptions" : "LTCPullOptions", pulls);
    const int64_t price = total - int64_t(RoundHalfEven(float(total * off) / 100));
    const std::string currency = withCash ? "HardCurrency" : box.event["LTCCurrencyID"].Text();
    const int64_t missing = price - call.BalanceOf(currency);
    if (missing <= 0 || withCash || AmountIn(box.event, "AllowHCSupplement") == 0) return call.Pay(currency, price);
    const int64_t each = AmountIn(call.content.Row("Currency", currency), "AlternateCurrencyCost");
    return call.Pay({Portion(currency, price - missing), Portion("HardCurrency", missing * each)});
}

std::string DrawBoost(const Call& call, const Box& box)
{
    if (Random::Below(100) >= kChanceOfBoost) return {};
    const Value table = call.content.Row("PTBWeightTables", box.segment["PTBWeightTable"].Text());
    int total = 0;
    std::string drawn;
    for (int i = 0; i < table["BoostID"].Count(); ++i) {
        const int weight = table["BoostWeight"][i].To<int>();
        total += weight;
        if (Random::Below(total) < weight) drawn = table["BoostID"][i].Text();
    }
    return drawn;
}

Value BoostIds(const Value& boosts)
{
    ValueList ids;
    for (const Value& boost : boosts.List()) ids.push_back(ValueMap{{"boost_id", boost["boost_id"]}});
    return ids;
}

void PullFrom(Call& call, Message type, int64_t pulls, bool isFree)
{
    Box box(call, call.Text("event_id"));
    if (!box || pulls < 1) return Refuse(call, type, Problem::Unknown);
    if (call.Int("version") != box.Version()) return Refuse(call, type, Problem::OldTables);
    if (AmountIn(box.state, "is_untold") || box.LeftToDraw() < pulls) return Refuse(call, type, Problem::Changed);
    const bool withCash = call.Int("is_hc_used") == 1;
    if (isFree && AmountIn(call.player, "free_pull_used") != 0) return Refuse(call, type, Problem::NoFreePull);
    if (isFree) call.player.Set("free_pull_used", 1);
    else if (!PayPulls(call, box, pulls, withCash)) return Refuse(call, type, withCash ? Problem::NoCash : Problem::NoCurrency);

    const std::string name = call.player["name"].Text();
    const Value before = BoostIds(box.state["personal"]), shared = BoostIds(box.state["shared"]);
    const List<int> drawn = box.Draw(name, pulls);
    ValueList rewards, boosts;
    for (const int item : drawn) {
        const Value record = GivePrize(call, {box.items[size_t(item)], box.quantities[size_t(item)]});
        record.Set("item_index", item);
        rewards.push_back(record);
        ValueList gained = boosts.empty() ? before.List() : ValueList();
        const std::string boost = DrawBoost(call, box);
        gained.push_back(boost.empty() ? ValueMap() : ValueMap{{"boost_id", ParseNumber<int>(boost)}});
        boosts.push_back(gained);
        if (!boost.empty()) box.AddBoost("personal", boost, "");
    }
    ValueList bonus;
    if (pulls >= kBonusFrom) {
        GivePrize(call, {"SoftCurrency", 2500});
        bonus.push_back(ValueMap{{"item_id", "SoftCurrency"}, {"quantity", 2500}});
    }
    const int64_t points = box.Earn(name, drawn);
    call.Send(type);
    call.Send(Message::SBG_PULL_BOX_SUCCESS, 0,
        ValueMap{{"box_amount", box.LeftOfAll()}, {"items", rewards}, {"bonus", bonus}, {"actived_personal_boosts", boosts},
            {"actived_shared_boosts", shared}, {"points_earned", points}, {"progress_point", box.state["points"]}});
}

void PullBox(Call& call) { PullFrom(call, Message::SBG_PULL_BOX, call.Int("pull_count"), /*isFree*/ false); }
void PullFree(Call& call) { PullFrom(call, Message::SBG_PULL_BOX_FREE, 1, /*isFree*/ true); }

void ClaimBonuses(Call& call)
{
    Box box(call, call.Text("event_id"));
    if (!box) return Refuse(call, Message::SBG_CLAIM_LEVELUP_BONUSES, Problem::Unknown);
    if (call.Int("version") != box.Version()) return Refuse(call, Message::SBG_CLAIM_LEVELUP_BONUSES, Problem::OldTables);
    for (const Value& item : box.TakeBonuses()) GivePrize(call, Portion(item.Text()));
    call.Send(Message::SBG_CLAIM_LEVELUP_BONUSES, std::to_string(box.Level()));
}

const Answer kAnswers[] = {
    {"POST lk_sbg/get_active_events/", GetActive},
    {"POST lk_sbg/view_box_r38/", ViewBox},
    {"POST lk_sbg/get_box_update/", GetUpdate},
    {"POST lk_sbg/pull_box/", PullBox},
    {"POST lk_sbg/pull_free/", PullFree},
    {"POST lk_sbg/claim_levelup_bonus/", ClaimBonuses},
};

} // namespace

void EndBoxes(Call& call)
{
    if (!call.player.Contains("boxes")) return;
    for (const Value& event : call.content.Table("SBGEvents").List())
        if (const std::string id = event["EventID"].Text(); call.player["boxes"].Contains(id)) Box(call, id); // a new one begins by itself
}

static const bool s_added = AddAnswers(kAnswers);
