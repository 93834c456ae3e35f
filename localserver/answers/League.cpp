#include "localserver/League.h"
#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/Equipment.h"
#include "localserver/Mailbag.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

// The player's league: the missions of the day, the league's objectives, and the month's track of rewards.
namespace {

constexpr Refusal kCannotClaim = Refusal(-42001); // the game has no name for it
constexpr const char *kTrack = "Laurel_1", *kTrackPoint = "LaurelPoint";

int64_t NextMonth()
{
    const DateTime today = DateTime::FromUnix(NowSeconds()).Date();
    return today.AddDays(1 - today.Day()).AddMonths(1).ToUnix();
}

} // namespace

Value LeagueRowOf(const Call& call, const Value& league) { return call.content.Row("PlayerLeague", league.To<std::string>()); }

namespace {

int64_t TotalOf(const Call& call, const Value& mission)
{
    return AmountIn(call.content.Row("LeagueDailyMissions", mission.Text()), "Total");
}
Value Mission(const Call& call, const Value& id)
{
    constexpr int kByServer = 2;
    const Value& league = call.player["league"];
    return ValueMap{{"progress_data", ValueMap{{"progress", AmountIn(league["progress"], id.Text())}, {"total", TotalOf(call, id)},
                                          {"claimed", league["claimed_missions"].List().Contains(id)},
                                          {"claimed_by", league["claimed_for_player"].List().Contains(id) ? kByServer : 0}}}};
}

// ---- The track

bool HasTicket(const Call& call, int64_t since)
{
    const Value group = call.content.Row("MiscParams", "R42ManagerSubs");
    return group && IsSubscribed(call, group["Value"].Text(), since);
}

// Those of the premium side are for subscribers, who keep what they have reached when their time is over.
ValueList UnlockedSteps(const Call& call, bool isPremium, int64_t pointsToCome = 0)
{
    const bool isOpen = !isPremium || HasTicket(call, NowSeconds());
    const int64_t reached = isOpen ? call.BalanceOf(kTrackPoint) + pointsToCome : AmountIn(call.player["league"], "ticket_points");
    const ValueList& points = call.content.Row("LaurelRewardEvent", kTrack)["LaurelPoint"].List();
    ValueList steps;
    for (int step = 0; step < points.Count(); ++step)
        if (points[size_t(step)].To<int64_t>() <= reached) steps.push_back(step);
    return steps;
}

// Of both sides, those that are unlocked by now.
ValueList TakeSteps(Call& call, const Value& league, int64_t pointsToCome = 0)
{
    const Value track = call.content.Row("LaurelRewardEvent", kTrack);
    ValueList rewards;
    for (const bool isPremium : {false, true}) {
        ValueList& claimed = league["claimed_track"][isPremium ? "premium" : "normal"].List();
        for (const Value& step : UnlockedSteps(call, isPremium, pointsToCome)) {
            if (claimed.Contains(step)) continue;
            claimed.push_back(step);
            const std::string prizes = track[isPremium ? "PremiumReward" : "NormalReward"][step.To<int>()].Text();
            for (const std::string& reward : Split(prizes, ',')) rewards.push_back(reward);
        }
    }
    return rewards;
}

// ---- The end of a day. What was reached by then and not claimed comes by mail; points for the track count at once.

void SettleDay(Call& call, const Value& league)
{
    const Value row = LeagueRowOf(call, league["league_in_day"]);
    int64_t points = AmountIn(league, "mission_points");
    for (int i = 0; i < row["DailyMissionIDs"].Count(); ++i) {
        const Value& id = row["DailyMissionIDs"][i];
        const bool isDone = AmountIn(league["progress"], id.Text()) >= TotalOf(call, id);
        if (isDone && !league["claimed_missions"].List().Contains(id)) points += row["DailyMissionReward"][i].To<int64_t>();
    }
    ValueList rewards;
    for (int i = 0; i < row["MilestoneRewards"].Count(); ++i) {
        if (league["claimed_milestones"].List().Contains(Value(i)) || points < row["MilestoneMissionPoint"][i].To<int64_t>()) continue;
        for (const std::string& text : Split(row["MilestoneRewards"][i].Text(), ';'))
            if (const Portion reward(text); reward.item == kTrackPoint) call.Give(kTrackPoint, reward.amount);
            else rewards.push_back(text);
    }
    MailLeftBehind(call, "MISSIONS", rewards);
}

// Goals for which nothing is left to do are reached. They last for weeks, so anything that is left is enough to ask for them.
void ReachGoalsBeyondTheTop(const Call& call, const Value& league)
{
    for (const Value& id : LeagueRowOf(call, league["id"])["ObjID"].List()) {
        const Value row = call.content.Row("LeagueObjective", id.Text());
        if (CanStillDo(call, row["Condition"].Text(), 1)) continue;
        const Value* state = league["objectives"].Find(id.Text());
        league["objectives"].Set(
            id.Text(), ValueMap{{"point", AmountIn(row, "ReqAmount")}, {"claimed", state && (*state)["claimed"].Bool()}});
    }
}

} // namespace

// Each day has the missions of the league in which it began. The track begins anew each month.
Value LeagueToday(Call& call)
{
    const Value league = call.player["league"];
    if (AmountIn(league, "day") != Today()) {
        if (league.Contains("day")) {
            SettleDay(call, league);
            AddTo(league, "changed", 1);
        }
        const ValueMap fresh = {{"day", Today()}, {"league_in_day", league["id"]}, {"mission_points", 0}, {"progress", ValueMap()},
            {"claimed_missions", ValueList()}, {"claimed_milestones", ValueList()}, {"claimed_for_player", ValueList()}};
        for (const auto& [key, value] : fresh) league.Set(key, value);
        for (const Value& id : LeagueRowOf(call, league["id"])["DailyMissionIDs"].List()) // the last bag needs all of them
            if (!CanStillDo(call, call.content.Row("LeagueDailyMissions", id.Text())["CompletionCondition"].Text(), TotalOf(call, id)))
                league["progress"].Set(id.Text(), TotalOf(call, id));
        ReachGoalsBeyondTheTop(call, league);
    }
    if (!league.Contains("claimed_for_player")) league.Set("claimed_for_player", ValueList()); // a day that an older server began
    if (HasTicket(call, AmountIn(league, "seen"))) league.Set("ticket_points", call.BalanceOf(kTrackPoint));
    league.Set("seen", NowSeconds());
    if (AmountIn(league, "track_end") != NextMonth()) {
        if (league.Contains("track_end")) MailLeftBehind(call, "TRACK", TakeSteps(call, league));
        league.Set("track_end", NextMonth());
        league.Set("claimed_track", ValueMap{{"normal", ValueList()}, {"premium", ValueList()}});
        league.Set("ticket_points", 0);
        if (const int64_t old = call.BalanceOf(kTrackPoint)) call.Give(kTrackPoint, -old);
    }
    return league;
}

namespace {

// ---- The reply that tells all

// By it the game knows whether there is something to celebrate.
Value HistoryOf(const Value& league) { return ValueMap{{league["id"].To<std::string>(), league["since"]}}; }
// "Housewarming:1767000000:1767345600": the tours that his leagues have brought.
Value ToursOf(const Value& league) { return league.Contains("tours") ? league["tours"] : ValueList(); }

Value LeagueData(Call& call)
{
    const Value league = LeagueToday(call), missions = ValueMap{};
    for (const Value& id : LeagueRowOf(call, league["league_in_day"])["DailyMissionIDs"].List()) missions.Set(id.Text(), Mission(call, id));
    return ValueMap{{"league_id", league["id"]}, {"league_point", league["points"]}, {"league_objective", league["objectives"]},
        {"dm_list",
            ValueMap{{"league_in_day", league["league_in_day"]}, {"reset_time", (Today() + 1) * kSecondsPerDay}, {"list", missions}}},
        {"mission_point", league["mission_points"]}, {"claimed_daily_milestones", league["claimed_milestones"]},
        {"league_up_history", HistoryOf(league)}, {"league_trigger_tour", ToursOf(league)},
        {"is_retro_claimed", AmountIn(league, "retro_claimed") > 0},
        {"laurel_event_data", std::string(kTrack) + ":" + std::to_string(AmountIn(league, "track_end"))},
        {"laurel_point", call.BalanceOf(kTrackPoint)},
        {"unlocked_laurel_milestones", ValueMap{{"normal", UnlockedSteps(call, false)}, {"premium", UnlockedSteps(call, true)}}},
        {"claimed_laurel_milestones", league["claimed_track"]}, {"last_update_time", league["changed"]}};
}

void TellLeague(Call& call)
{
    const bool isKnown = call.Int("last_update_time") == LeagueToday(call)["changed"].To<int64_t>();
    TellLastChangeOfBelts(call); // every home begins with this question
    call.Send(Message::GET_PLAYER_LEAGUE_DATA, isKnown ? Value(ValueMap{}) : LeagueData(call));
}

// ---- Claims

// The new state goes before the claim's own message, whose reader looks at it.
template <class... Payload>
void Accept(Call& call, Message claim, Payload&&... payload)
{
    AddTo(call.player["league"], "changed", 1);
    call.Send(Message::GET_PLAYER_LEAGUE_DATA, LeagueData(call));
    call.Send(claim, std::forward<Payload>(payload)...);
}

void ClaimMission(Call& call)
{
    const Value league = LeagueToday(call), id = call.Text("daily_mission_id"), row = LeagueRowOf(call, league["league_in_day"]);
    const int place = row["DailyMissionIDs"].List().IndexOf(id);
    if (place < 0 || league["claimed_missions"].List().Contains(id) || AmountIn(league["progress"], id.Text()) < TotalOf(call, id))
        return call.Refuse(Message::CLAIM_DAILY_MISSION, kCannotClaim);
    league["claimed_missions"].List().push_back(id);
    AddTo(league, "mission_points", row["DailyMissionReward"][place].To<int64_t>());
    Accept(call, Message::CLAIM_DAILY_MISSION);
    Did(call, {"claimMission"});
}

void ClaimMilestone(Call& call)
{
    const Value league = LeagueToday(call), row = LeagueRowOf(call, league["league_in_day"]);
    const int64_t place = call.Int("ms_idx");
    if (place < 0 || place >= row["MilestoneRewards"].Count() || league["claimed_milestones"].List().Contains(Value(place)) ||
        league["mission_points"].To<int64_t>() < row["MilestoneMissionPoint"][int(place)].To<int64_t>())
        return call.Refuse(Message::CLAIM_DAILY_MILESTONE, kCannotClaim);
    league["claimed_milestones"].List().push_back(place);
    GiveAll(call, row["MilestoneRewards"][int(place)].Text());
    Accept(call, Message::CLAIM_DAILY_MILESTONE,
        ValueMap{{"milestone_id", std::to_string(place)}, {"current_league_points", league["points"]}, {"league_point_earned", 0}});
    if (place + 1 == row["MilestoneRewards"].Count()) Did(call, {"claimLastMilestone"});
}

// A new league brings tours for some days. One that comes again, in a later league, replaces itself.
void OpenTours(const Value& league, const Value& row)
{
    ValueList tours;
    const Value* books = row.Find("LTTourIDs");
    for (const Value& tour : ToursOf(league).List())
        if (!books || !books->List().Contains(Split(tour.Text(), ':')[0])) tours.push_back(tour);
    for (int i = 0; books && i < books->Count(); ++i) {
        const int64_t start = NowSeconds() + row["LTTourDelay"][i].To<int64_t>() * kSecondsPerDay;
        const int64_t end = start + row["LTTourDuration"][i].To<int64_t>() * kSecondsPerDay;
        tours.push_back((*books)[i].Text() + ":" + std::to_string(start) + ":" + std::to_string(end));
    }
    league.Set("tours", tours);
}

// Into the next league, with its prizes. What the last one's goals owe comes by mail.
void Rise(Call& call, const Value& league, const Value& next)
{
    ValueList owed;
    for (const auto& [id, state] : league["objectives"].Map()) {
        const Value row = call.content.Row("LeagueObjective", id);
        if (row && !state["claimed"].Bool() && AmountIn(state, "point") >= AmountIn(row, "ReqAmount")) owed.AddAll(row["Rewards"].List());
    }
    MailLeftBehind(call, "GOALS", owed);
    league.Set("id", next["ID"].To<int64_t>());
    league.Set("since", NowSeconds());
    OpenTours(league, next);
    league.Set("objectives", ValueMap());
    ReachGoalsBeyondTheTop(call, league);
    for (const Value& reward : next["LeagueRewards"].List()) GivePrize(call, Portion(reward.Text()));
}
Value LeagueAfter(const Call& call, const Value& league)
{
    return call.content.Row("PlayerLeague", std::to_string(AmountIn(league, "id") + 1));
}
// Who has claimed all that his league asks for is in the next one.
void RiseIfDone(Call& call)
{
    const Value league = LeagueToday(call), next = LeagueAfter(call, league);
    for (const Value& id : LeagueRowOf(call, league["id"])["ObjID"].List())
        if (const Value* state = league["objectives"].Find(id.Text()); !state || !(*state)["claimed"].Bool()) return;
    if (!next) return;
    const Value before = league["changed"];
    Rise(call, league, next);
    AddTo(league, "changed", 1);
    call.Send(Message::PLAYER_LEAGUE_CHANGE,
        ValueMap{{"league_id", league["id"]}, {"league_up_history", HistoryOf(league)}, {"league_trigger_tour", ToursOf(league)},
            {"previous_update_time", before}, {"last_update_time", league["changed"]}});
}

void ClaimObjective(Call& call)
{
    const Value league = LeagueToday(call);
    const std::string id = call.Text("obj_id");
    const Value row = call.content.Row("LeagueObjective", id), *state = league["objectives"].Find(id);
    if (!row || !state || (*state)["claimed"].Bool() || AmountIn(*state, "point") < AmountIn(row, "ReqAmount"))
        return call.Refuse(Message::CLAIM_OBJECTIVE_REWARD, kCannotClaim);
    state->Set("claimed", true);
    for (const Value& reward : row["Rewards"].List()) GivePrize(call, Portion(reward.Text()));
    RiseIfDone(call);
    Accept(call, Message::CLAIM_OBJECTIVE_REWARD, ValueMap{{"objective_id", id}, {"league_id", league["id"]}});
}

// One side of a step, or both.
void ClaimTrack(Call& call)
{
    const Value league = LeagueToday(call), step = call.Int("ms_idx"), track = call.content.Row("LaurelRewardEvent", kTrack);
    bool hasGiven = false;
    ValueList belts; // only now it is known which ones they are
    for (const bool isPremium : {false, true}) {
        if (!call.Text("is_premium").empty() && isPremium != (call.Int("is_premium") == 1)) continue;
        ValueList& claimed = league["claimed_track"][isPremium ? "premium" : "normal"].List();
        if (claimed.Contains(step) || !UnlockedSteps(call, isPremium).Contains(step)) continue;
        claimed.push_back(step);
        for (const std::string& prize : Split(track[isPremium ? "PremiumReward" : "NormalReward"][step.To<int>()].Text(), ',')) {
            const Value record = GivePrize(call, Portion(prize));
            if (Portion(prize).item.starts_with("Belt_")) belts.push_back(Json::Write(record));
        }
        hasGiven = true;
    }
    if (!hasGiven) return call.Refuse(Message::CLAIM_LAUREL_REWARD, kCannotClaim);
    Accept(call, Message::CLAIM_LAUREL_REWARD, belts);
}

// Once: for the leagues that were reached before there were rewards for them.
void ClaimRetroactive(Call& call)
{
    const Value league = LeagueToday(call);
    if (AmountIn(league, "retro_claimed")) return call.Refuse(Message::CLAIM_RETROACTIVE_REWARD, kCannotClaim);
    league.Set("retro_claimed", 1);
    for (const Value& reward : LeagueRowOf(call, league["id"])["RetroactiveRewards"].List()) GivePrize(call, Portion(reward.Text()));
    Accept(call, Message::CLAIM_RETROACTIVE_REWARD);
}

const Answer kAnswers[] = {
    {"POST lk_league/claim_retroactive_rewards/", ClaimRetroactive},
    {"POST lk_league/get_player_league_data/", TellLeague},
    {"POST lk_league/claim_daily_missions_r42/", ClaimMission},
    {"POST lk_league/claim_daily_milestones_rewards/", ClaimMilestone},
    {"POST lk_league/claim_objective_rewards/", ClaimObjective},
    {"POST lk_league/claim_laurel_milestones_rewards/", ClaimTrack},
    {"POST lk_userdata/claim_daily_rewards/", ClaimDay},
    {"POST lk_userdata/get_cached_daily_rewards/", ShowDay},
    {"POST lk_userdata/r52/get_daily_rewards/", HandOverDay},
};

} // namespace

void EndLeagueDay(Call& call) { LeagueToday(call); }

void TellLeagueData(Call& call)
{
    AddTo(LeagueToday(call), "changed", 1);
    call.Send(Message::GET_PLAYER_LEAGUE_DATA, LeagueData(call));
}

// The whole day's, done or not.
ValueList TakeDailyMilestones(Call& call)
{
    const Value league = LeagueToday(call), row = LeagueRowOf(call, league["league_in_day"]);
    for (int i = 0; i < row["DailyMissionIDs"].Count(); ++i) {
        const Value& id = row["DailyMissionIDs"][i];
        if (league["claimed_missions"].List().Contains(id)) continue;
        league["progress"].Set(id.Text(), TotalOf(call, id));
        league["claimed_missions"].List().push_back(id);
        league["claimed_for_player"].List().push_back(id);
        AddTo(league, "mission_points", row["DailyMissionReward"][i].To<int64_t>());
    }
    ValueList rewards;
    ValueList& claimed = league["claimed_milestones"].List();
    for (int i = 0; i < row["MilestoneRewards"].Count(); ++i) {
        if (claimed.Contains(Value(i))) continue;
        claimed.push_back(i);
        for (const std::string& reward : Split(row["MilestoneRewards"][i].Text(), ';')) rewards.push_back(reward);
    }
    return rewards;
}

ValueList TakeTrackSteps(Call& call, int64_t pointsToCome) { return TakeSteps(call, LeagueToday(call), pointsToCome); }

void CountForLeague(Call& call, const Deed& deed)
{
    const Value league = LeagueToday(call), missions = ValueMap{}, objectives = ValueMap{};
    for (const Value& id : LeagueRowOf(call, league["league_in_day"])["DailyMissionIDs"].List()) {
        const int64_t left = TotalOf(call, id) - AmountIn(league["progress"], id.Text());
        if (left <= 0 || !deed.Fits(call.content.Row("LeagueDailyMissions", id.Text()))) continue;
        AddTo(league["progress"], id.Text(), std::min(deed.times, left));
        missions.Set(id.Text(), Mission(call, id));
    }
    for (const Value& id : LeagueRowOf(call, league["id"])["ObjID"].List()) {
        const Value row = call.content.Row("LeagueObjective", id.Text());
        if (row["Condition"].Text() != deed.what) continue;
        if (!league["objectives"].Contains(id.Text())) league["objectives"].Set(id.Text(), ValueMap{{"point", 0}, {"claimed", false}});
        const Value state = league["objectives"][id.Text()];
        const int64_t left = AmountIn(row, "ReqAmount") - AmountIn(state, "point");
        if (left <= 0) continue;
        AddTo(state, "point", std::min(deed.times, left));
        objectives.Set(id.Text(), state);
    }
    if (!missions.Map().empty()) call.Send(Message::DAILY_MISSION_CHANGE, missions);
    if (!objectives.Map().empty()) call.Send(Message::PLAYER_LEAGUE_CHANGE, ValueMap{{"league_objective", objectives}});
    if (!missions.Map().empty() || !objectives.Map().empty()) AddTo(league, "changed", 1);
}

// Who has enough of them rises, whatever else his league still asks for.
void EarnLeaguePoints(Call& call, int64_t points)
{
    Did(call, {"earnLP", {}, points});
    const Value league = LeagueToday(call), news = ValueMap{{"league_point", AddTo(league, "points", points)}};
    for (Value next = LeagueAfter(call, league); next && AmountIn(next, "LeaguePoint") <= AmountIn(league, "points");
        next = LeagueAfter(call, league)) {
        Rise(call, league, next);
        news.Set("league_up_history", HistoryOf(league));
        news.Set("league_trigger_tour", ToursOf(league));
    }
    news.Set("league_id", league["id"]);
    AddTo(league, "changed", 1);
    call.Send(Message::PLAYER_LEAGUE_CHANGE, news);
}

static const bool s_added = AddAnswers(kAnswers);
