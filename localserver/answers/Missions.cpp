#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

// The older missions. player["older_missions"]: "day", "list" with the ids, "progress" by id, "claimed", and "swapped" for those given
// back. They begin when the player first looks at them on a day, so nobody hears of them who does not.
namespace {

constexpr const char* kAll = "DM_ALL";
constexpr int kOpen = 3; // at a time, and as many are needed for the prize of all

int64_t Today() { return NowSeconds() / kSecondsPerDay; }

Value StateToday(const Call& call)
{
    const Value* state = call.player.Find("older_missions");
    return state && AmountIn(*state, "day") == Today() ? *state : Value();
}

// The first that is not in the list yet.
Value NextMission(const Call& call, const Value& state)
{
    for (const Value& row : call.content.Table("DailyMissions").List())
        if (row["ID"].Text() != kAll && !state["list"].List().Contains(row["ID"]) && !state["swapped"].List().Contains(row["ID"]))
            return row["ID"];
    return {};
}

Value Begin(Call& call)
{
    if (const Value state = StateToday(call)) return state;
    const Value state = ValueMap{{"day", Today()}, {"list", ValueList()}, {"progress", ValueMap()}, {"claimed", ValueList()},
        {"swapped", ValueList()}, {"paid", false}};
    while (state["list"].Count() < kOpen)
        if (const Value id = NextMission(call, state)) state["list"].List().push_back(id);
        else break;
    call.player.Set("older_missions", state);
    return state;
}

int64_t TotalOf(const Call& call, const std::string& id) { return AmountIn(call.content.Row("DailyMissions", id), "Total"); }
bool IsDone(const Call& call, const Value& state, const std::string& id) { return AmountIn(state["progress"], id) >= TotalOf(call, id); }

Value ListOf(const Call& call, const Value& state)
{
    ValueList missions;
    for (const Value& id : state["list"].List())
        missions.push_back(ValueMap{{id.Text(),
            ValueMap{{"progress_data", ValueMap{{"progress", AmountIn(state["progress"], id.Text())}, {"total", TotalOf(call, id.Text())}}},
                {"claimed", state["claimed"].List().Contains(id)}}}});
    return ValueMap{{"sorted_missions", missions}, {"mission_completed_count", state["claimed"].Count()}, {"daily_mission_unlock", kOpen},
        {"mission_all_id", kAll}, {"claimed", state["paid"]}, {"reset_time", (Today() + 1) * kSecondsPerDay}};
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
    state["list"].List()[size_t(place)] = next;
    call.Send(Message::DUMP_MISSION, ListOf(call, state));
}

// The day of the login rewards, counted by the calendar's visits.
void TellLoginRewards(Call& call)
{
    const Value* calendar = call.player.Find("calendar");
    const int64_t day = calendar ? AmountIn(*calendar, "claims") : 0;
    const Value row = call.content.Row("DailyReward", std::to_string(day % 7));
    call.Send(Message::GET_DAILY_REWARDS, row ? ValueList{day, row["Reward1"]} : ValueList{day});
}

const Answer kAnswers[] = {
    {"POST daily_mission/get_daily_missions/", Tell},
    {"POST daily_mission/claim_daily_mission/", ClaimOlderMission},
    {"POST daily_mission/claim_daily_mission_all/", ClaimAll},
    {"POST mission/dump_mission/", Swap},
    {"POST lk_userdata/get_daily_rewards/", TellLoginRewards},
};

} // namespace

void CountForOlderMissions(Call& call, const Deed& deed)
{
    const Value state = StateToday(call);
    if (!state) return;
    const Value moved = ValueMap();
    for (const Value& id : state["list"].List()) {
        const int64_t total = TotalOf(call, id.Text()), before = AmountIn(state["progress"], id.Text());
        if (before >= total || !deed.Fits(call.content.Row("DailyMissions", id.Text()))) continue;
        state["progress"].Set(id.Text(), std::min(before + deed.times, total));
        moved.Set(id.Text(), ValueMap{{"progress", state["progress"][id.Text()]}, {"total", total}});
    }
    if (moved.Count() > 0) call.Send(Message::MISSION_PROGRESS, moved);
}

extern const Answers kMissionAnswers = kAnswers;
