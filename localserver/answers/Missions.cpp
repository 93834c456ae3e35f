#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/Mailbag.h"
#include "localserver/Newcomers.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

// The older missions. player["older_missions"]: "day", "list" with the ids, "progress" by id, "claimed", "swapped" for those given back,
// "waits" and "ends" with the times at which a mission begins or is over, "paid" for the prize of all and "bag" for their bag.
// They begin with the first deed of a day that counts, or when the player looks at them.
void EndOddJobs(Call& call);

namespace {

constexpr const char* kAll = "DM_ALL";
constexpr int kOpen = 3;           // at a time, and as many are needed for the prize of all
constexpr int64_t kWait = 15 * 60; // s until the next one begins after a swap

int64_t RushCost(const Call& call) { return call.Setting("MissionRushCost"); } // in cash, to begin it at once

Value StateToday(const Call& call)
{
    const Value state = MapIn(call.player, "older_missions");
    if (!state) return {};
    // A day that was begun by an older server has none of these.
    for (const char* key : {"waits", "ends"})
        if (!state.Contains(key)) state.Set(key, ValueMap());
    if (!state.Contains("bag")) state.Set("bag", false);
    return AmountIn(state, "day") == Today() ? state : Value();
}

// The first that is not in the list yet, and that the player can do.
Value NextMission(const Call& call, const Value& state)
{
    for (const Value& row : call.content.Table("DailyMissions").List())
        if (row["ID"].Text() != kAll && !state["list"].List().Contains(row["ID"]) && !state["swapped"].List().Contains(row["ID"]) &&
            CanStillDo(call, row["CompletionCondition"].Text(), AmountIn(row, "Total")))
            return row["ID"];
    return {};
}

int64_t TotalOf(const Call& call, const std::string& id) { return AmountIn(call.content.Row("DailyMissions", id), "Total"); }
bool IsDone(const Call& call, const Value& state, const std::string& id) { return AmountIn(state["progress"], id) >= TotalOf(call, id); }
bool IsWaiting(const Value& state, const std::string& id) { return AmountIn(state["waits"], id) > NowSeconds(); }

// Some are open for a few hours only.
void Place(const Call& call, const Value& state, size_t place, const Value& id)
{
    state["list"].List()[place] = id;
    if (const int64_t hours = AmountIn(call.content.Row("DailyMissions", id.Text()), "Hours"); hours > 0)
        state["ends"].Set(id.Text(), NowSeconds() + hours * 3600);
}

// What was not done in time makes room for the next one. The last ones stay, or the prize of all would be out of reach.
void EndLateMissions(const Call& call, const Value& state)
{
    for (size_t place = 0; place < state["list"].List().size(); ++place) {
        const Value id = state["list"].List()[place];
        const int64_t end = AmountIn(state["ends"], id.Text());
        if (end == 0 || end > NowSeconds() || IsDone(call, state, id.Text())) continue;
        state["ends"].Set(id.Text(), 0);
        const Value next = NextMission(call, state);
        if (!next) continue;
        state["swapped"].List().push_back(id);
        Place(call, state, place, next);
    }
}

std::string BagOf(const Call& call) { return call.content.Row("DailyMissions", kAll)["Bag"].Text(); }

// What was done on the last day and not claimed comes by mail.
void Settle(Call& call, const Value& state)
{
    ValueList rewards;
    int done = state["claimed"].Count();
    for (const Value& id : state["list"].List()) {
        if (state["claimed"].List().Contains(id) || !IsDone(call, state, id.Text())) continue;
        rewards.push_back(call.content.Row("DailyMissions", id.Text())["Reward"]);
        ++done;
    }
    if (done >= kOpen && !state["paid"].Bool()) rewards.push_back(call.content.Row("DailyMissions", kAll)["Reward"]);
    if (done >= kOpen && !state["bag"].Bool()) rewards.push_back(call.content.Row("GrabBags", BagOf(call))["BagCost"]);
    MailLeftBehind(call, "ODD_JOBS", rewards);
}

Value Begin(Call& call)
{
    if (const Value state = StateToday(call)) {
        EndLateMissions(call, state);
        return state;
    }
    EndOddJobs(call);
    const Value state = ValueMap{{"day", Today()}, {"list", ValueList()}, {"progress", ValueMap()}, {"claimed", ValueList()},
        {"swapped", ValueList()}, {"waits", ValueMap()}, {"ends", ValueMap()}, {"paid", false}, {"bag", false}};
    while (state["list"].Count() < kOpen) {
        const Value id = NextMission(call, state);
        if (!id) break;
        state["list"].List().push_back(id);
        Place(call, state, size_t(state["list"].Count()) - 1, id);
    }
    call.player.Set("older_missions", state);
    return state;
}

Value ListOf(const Call& call, const Value& state)
{
    ValueList missions;
    for (const Value& id : state["list"].List()) {
        const Value mission = ValueMap{{"type", AmountIn(call.content.Row("DailyMissions", id.Text()), "Type")},
            {"progress_data", ValueMap{{"progress", AmountIn(state["progress"], id.Text())}, {"total", TotalOf(call, id.Text())}}},
            {"claimed", state["claimed"].List().Contains(id)}};
        if (IsWaiting(state, id.Text())) {
            mission.Set("dump_timer", AmountIn(state["waits"], id.Text()));
            mission.Set("speedup_cost", RushCost(call));
        }
        if (const int64_t end = AmountIn(state["ends"], id.Text()); end > 0) mission.Set("time_limit", end);
        missions.push_back(ValueMap{{id.Text(), mission}});
    }
    return ValueMap{{"reward_id", state["bag"].Bool() ? "" : BagOf(call)}, {"sorted_missions", missions},
        {"mission_completed_count", state["claimed"].Count()}, {"daily_mission_unlock", kOpen}, {"mission_all_id", kAll},
        {"claimed", state["paid"]}, {"reset_time", (Today() + 1) * kSecondsPerDay}};
}

void Tell(Call& call) { call.Send(Message::GET_MISSIONS, ListOf(call, Begin(call))); }

void ClaimOlderMission(Call& call)
{
    const Value state = Begin(call), id = call.Text("daily_mission_id");
    if (!state["list"].List().Contains(id) || state["claimed"].List().Contains(id) || !IsDone(call, state, id.Text()))
        return call.Refuse(Message::CLAIM_MISSION, Refusal::CANNOTCLAIMREWARD);
    state["claimed"].List().push_back(id);
    GivePrize(call, Portion(call.content.Row("DailyMissions", id.Text())["Reward"].Text()));
    call.Send(Message::CLAIM_MISSION, ListOf(call, state));
}

void ClaimAll(Call& call)
{
    const Value state = Begin(call);
    if (state["paid"].Bool() || state["claimed"].Count() < kOpen) return call.Refuse(Message::CLAIM_MISSION, Refusal::CANNOTCLAIMREWARD);
    state.Set("paid", true);
    GivePrize(call, Portion(call.content.Row("DailyMissions", kAll)["Reward"].Text()));
    call.Send(Message::CLAIM_MISSION, ListOf(call, state));
}

// Another one takes its place, as long as there are any.
void Swap(Call& call)
{
    const Value state = Begin(call), id = call.Text("mission_id"), next = NextMission(call, state);
    const int place = state["list"].List().IndexOf(id);
    if (place < 0 || !next || call.content.Row("DailyMissions", id.Text())["Category"].Text() == "base")
        return call.Refuse(Message::DUMP_MISSION, Refusal::NOTFOUND);
    state["swapped"].List().push_back(id);
    Place(call, state, size_t(place), next);
    state["waits"].Set(next.Text(), NowSeconds() + kWait);
    call.Send(Message::DUMP_MISSION, ListOf(call, state));
}

void Rush(Call& call)
{
    const Value state = Begin(call), id = call.Text("mission_id");
    if (!state["list"].List().Contains(id) || !IsWaiting(state, id.Text())) return call.Refuse(Message::RUSH_MISSION, Refusal::NOTFOUND);
    if (!call.Pay("HardCurrency", RushCost(call))) return call.Refuse(Message::RUSH_MISSION, Refusal::INSUFFICIENTFUNDS);
    state["waits"].Set(id.Text(), 0);
    call.Send(Message::RUSH_MISSION, ListOf(call, state));
}

// The game shows what was in it as with every bag.
void ClaimBag(Call& call)
{
    const Value state = Begin(call), bag = call.content.Row("GrabBags", BagOf(call));
    if (!bag || state["bag"].Bool() || state["claimed"].Count() < kOpen)
        return call.Refuse(Message::CLAIM_MISSION_GRAB_BAG, Refusal::CANNOTCLAIMREWARD);
    state.Set("bag", true);
    call.Send(Message::GRABBAG_OPEN, UnpackBag(call, bag, 1), call.Reason());
    call.Send(Message::GET_MISSIONS, ListOf(call, state));
    call.Send(Message::CLAIM_MISSION_GRAB_BAG, ValueMap{});
}

// The day of the login rewards, counted by the calendar's visits.
void TellLoginRewards(Call& call)
{
    const Value calendar = MapIn(call.player, "calendar");
    const int64_t day = calendar ? AmountIn(calendar, "claims") : 0;
    const Value row = call.content.Row("DailyReward", std::to_string(day % 7));
    call.Send(Message::GET_DAILY_REWARDS, row ? ValueList{day, row["Reward1"]} : ValueList{day});
}

const Answer kAnswers[] = {
    {"POST daily_mission/get_daily_missions/", Tell},
    {"POST daily_mission/claim_daily_mission/", ClaimOlderMission},
    {"POST daily_mission/claim_daily_mission_all/", ClaimAll},
    {"POST mission/dump_mission/", Swap},
    {"POST mission/rush_mission/", Rush},
    {"POST mission/claim_grab_bag/", ClaimBag},
    {"POST lk_userdata/get_daily_rewards/", TellLoginRewards},
};

} // namespace

void EndOddJobs(Call& call)
{
    const Value last = MapIn(call.player, "older_missions");
    if (!last || StateToday(call)) return;
    Settle(call, last);
    call.player.Map().Remove("older_missions");
}

void CountForOlderMissions(Call& call, const Deed& deed)
{
    if (HasOpenQuests(call)) return; // a newcomer meets them after his own quests
    const Value state = Begin(call);
    const Value moved = ValueMap();
    for (const Value& id : state["list"].List()) {
        const int64_t total = TotalOf(call, id.Text()), before = AmountIn(state["progress"], id.Text());
        if (before >= total || IsWaiting(state, id.Text()) || !deed.Fits(call.content.Row("DailyMissions", id.Text()))) continue;
        state["progress"].Set(id.Text(), std::min(before + deed.times, total));
        moved.Set(id.Text(), ValueMap{{"progress", state["progress"][id.Text()]}, {"total", total}});
    }
    if (moved.Count() > 0) call.Send(Message::MISSION_PROGRESS, moved);
}

static const bool s_added = AddAnswers(kAnswers);
