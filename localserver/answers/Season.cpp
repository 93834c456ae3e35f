/*
 * Answers the season's requests from the player's record and the sample content, or with fixed
 * text where the answer does not depend on the player. Claims of missions, milestones, daily
 * rewards, contest prizes and mail are noted in that record, so that asking again yields nothing
 * more. A claim that changes the league first sends its whole new state under a raised change
 * number, and League compares that number to spare the game a copy it already has. The table at
 * the end ties each request to its function or text.
 */
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

// League, missions, calendars, contests, showdowns and mail.
namespace {

constexpr Refusal kCannotClaim = Refusal(-42001), kClaimedToday = Refusal(-51001); // the game has no names for these

// The division drops the time of day, so the result is always later than now: 100000 falls in day
// 1 and gives 172800, and midnight itself gives the midnight after it.
int64_t NextMidnight() { return (NowSeconds() / kSecondsPerDay + 1) * kSecondsPerDay; }

Value LeagueData(const Call& call)
{
    const Value& league = call.player["league"];
    std::string level = league["id"].To<std::string>();
    Value missions = ValueMap{}, row = call.content.Row("PlayerLeague", level);
    for (const Value& id : row["DailyMissionIDs"].List()) {
        // The total is also sent as the progress, so a mission with a total of 3 shows as 3 of 3,
        // and "claimed" alone tells whether it is still to be had.
        int64_t total = call.content.Row("LeagueDailyMissions", id.Text())["Total"].To<int64_t>();
        bool claimed = league["claimed_missions"].List().Contains(id);
        missions.Set(id.Text(),
            ValueMap{{"progress_data", ValueMap{{"progress", total}, {"total", total}, {"claimed", claimed}, {"claimed_by", 0}}}});
    }
    Value none = ValueMap{{"normal", ValueList{}}, {"premium", ValueList{}}};
    // "last_update_time" is filled from "changed", which SendChangedLeague raises by one. It is a
    // number to compare for equality, not a time to reckon with, unlike "reset_time".
    return ValueMap{{"league_id", league["id"]}, {"league_point", league["points"]}, {"league_objective", league["objectives"]},
        {"dm_list", ValueMap{{"league_in_day", league["id"]}, {"reset_time", NextMidnight()}, {"list", missions}}},
        {"mission_point", league["mission_points"]}, {"claimed_daily_milestones", league["claimed_milestones"]},
        {"league_up_history", ValueMap{{level, league["since"]}}}, {"league_trigger_tour", ValueList{}},
        {"laurel_event_data", "Laurel_1:" + std::to_string(NextMidnight() + 7 * kSecondsPerDay)}, {"laurel_point", 0},
        {"unlocked_laurel_milestones", none}, {"claimed_laurel_milestones", none}, {"last_update_time", league["changed"]}};
}

void League(Call& call)
{
    // The game sends back the number it last received. With 7 stored, a request with 7 gets an
    // empty map and one with 6 gets the full state.
    bool current = call.Int("last_update_time") == call.player["league"]["changed"].To<int64_t>();
    call.Send(Message::GET_PLAYER_LEAGUE_DATA, current ? Value(ValueMap{}) : LeagueData(call));
}

// The new state goes before the claim's own message, whose reader looks at it.
void SendChangedLeague(Call& call)
{
    // Raised before LeagueData reads it; otherwise the game would hold the new state under the old
    // number, and League would send all of it again.
    AddTo(call.player["league"], "changed", 1);
    call.Send(Message::GET_PLAYER_LEAGUE_DATA, LeagueData(call));
}

// "SoftCurrency:500;HealthPack:1"
void GiveAll(Call& call, const std::string& rewards)
{
    // Empty pieces are skipped, so a trailing semicolon does no harm and an empty text gives
    // nothing.
    for (const std::string& text : Split(rewards, ';')) {
        if (text.empty()) continue;
        const Portion reward(text);
        call.Give(reward.item, reward.amount);
    }
}

void ClaimMission(Call& call)
{
    const Value& league = call.player["league"];
    Value mission = call.Text("daily_mission_id");
    if (league["claimed_missions"].List().Contains(mission)) return call.Refuse(Message::CLAIM_DAILY_MISSION, kCannotClaim);
    // Noted before SendChangedLeague runs, since LeagueData reads this list to fill in "claimed".
    // The refusal above keeps a repeated claim from adding points.
    league["claimed_missions"].List().push_back(mission);
    AddTo(league, "mission_points", 10);
    SendChangedLeague(call);
    call.Send(Message::CLAIM_DAILY_MISSION);
}

void ClaimMilestone(Call& call)
{
    const Value& league = call.player["league"];
    int64_t place = call.Int("ms_idx");
    Value row = call.content.Row("PlayerLeague", league["id"].To<std::string>());
    // The place is an index from 0 into the rewards of the player's present league: with five
    // rewards 0 to 4 are accepted, while -1 and 5 are refused. This has to come before the
    // indexing below.
    if (league["claimed_milestones"].List().Contains(Value(place)) || place < 0 || place >= int64_t(row["MilestoneRewards"].size()))
        return call.Refuse(Message::CLAIM_DAILY_MILESTONE, kCannotClaim);
    league["claimed_milestones"].List().push_back(place);
    GiveAll(call, row["MilestoneRewards"][int(place)].Text());
    SendChangedLeague(call);
    call.Send(Message::CLAIM_DAILY_MILESTONE,
        ValueMap{{"milestone_id", std::to_string(place)}, {"current_league_points", league["points"]}, {"league_point_earned", 0}});
}

void DailyClaim(Call& call)
{
    int64_t today = NowSeconds() / kSecondsPerDay;
    // Compares day numbers and not a span of 24 hours: a claim at second 86399 belongs to day 0,
    // so the next is allowed at 86400, one second later.
    if (call.player["last_daily_claim"].To<int64_t>() / kSecondsPerDay == today)
        return call.Refuse(Message::CLAIM_AUTO_CLAIM_REWARD, kClaimedToday);
    call.player.Set("last_daily_claim", NowSeconds());
    // This text gives the goods, and the list below tells the game about them, so a change to one
    // needs the same change in the other.
    GiveAll(call, "SoftCurrency:500;HealthPack:1");
    ValueList rewards{"SoftCurrency:500", "HealthPack:1"};
    call.Send(Message::CLAIM_AUTO_CLAIM_REWARD,
        ValueMap{{"rewards", rewards}, {"cached_rewards", rewards}, {"streak_days", call.player["streak_days"]}, {"ts", NowSeconds()}});
}

// The ids of those that are reached and not yet claimed.
ValueList ClaimableMilestones(const Call& call)
{
    // Worked out afresh from the score and the claimed ids, so that Contest and ClaimContest agree
    // on what is open without a stored list to keep up to date.
    const Value& contest = call.player["contest"];
    ValueList claimable;
    for (const Value& milestone : call.content.Table("RBEMilestones").List()) {
        // A score equal to the points is enough: at 500 a milestone of 500 is reached and one of
        // 501 is not.
        const bool isReached = milestone["MilestonePoints"].To<int64_t>() <= contest["score"].To<int64_t>();
        if (isReached && !contest["claimed"].List().Contains(milestone["ID"])) claimable.push_back(milestone["ID"]);
    }
    return claimable;
}

Value Contest(const Call& call)
{
    const Value& contest = call.player["contest"];
    // "Contest_1" and "Tidy_Win" appear again in the fixed answers of the table, and "Contest_1"
    // in ClaimContest too, so they have to be changed together.
    return ValueMap{{"eventID", "Contest_1"}, {"name", call.player["name"]}, {"score", contest["score"]}, {"rank", 3},
        {"event_active", true}, {"rbe_league", -1}, {"milestone", "Tidy_M"}, {"leader_board", "Tidy_L"},
        {"claimable_milestones", ClaimableMilestones(call)}, {"event_points", ValueMap{{"Tidy_Win", contest["score"]}}},
        {"bonus_points", ValueMap{}}, {"bonus_completions", ValueMap{}}, {"has_claimable_css", 0}, {"has_claimable_lb", 0}};
}

void ClaimContest(Call& call)
{
    const int64_t wanted = call.Int("milestone_id");
    // One test turns away unknown, unreached and already claimed ids, because none of them is in
    // the list. What passes came from the table whose row is read next.
    if (!ClaimableMilestones(call).Contains(Value(wanted)))
        return call.Refuse(Message::CLAIM_RULES_BASED_EVENT_MILESTONE_REWARD, kCannotClaim);
    GiveAll(call, call.content.Row("RBEMilestones", std::to_string(wanted))["MilestoneRewards"].Text());
    call.player["contest"]["claimed"].List().push_back(wanted);
    call.Send(Message::CLAIM_RULES_BASED_EVENT_MILESTONE_REWARD, "Contest_1", true, ValueList{}, ValueList{});
}

Value Rival(const std::string& id, const std::string& name, int elo, const char* first, const char* second)
{
    auto fighter = [](const char* superstar) {
        return ValueMap{{"ss_id", superstar}, {"level", 6}, {"talent", 180}, {"moves", ValueList{}}, {"badges", ValueList{}}, {"skin", ""},
            {"start_star", 1}};
    };
    return ValueMap{{"user_id", id}, {"player_name", name}, {"elo", elo}, {"loadout", ValueList{fighter(first), fighter(second)}}};
}

Value Showdown(const Call& call)
{
    // The player's lineup goes out as JSON text, whereas the rivals' loadouts are lists. The same
    // text serves as "loadout" and "offensive".
    Value lineup = Json::Write(call.player["versus_lineup"]);
    ValueList opponents{Rival("rival-1", "Gwendolyn", 980, "SS_1051B", "SS_1321B"),
        Rival("rival-2", "Casimir", 1010, "SS_1131B", "SS_1411B"), Rival("rival-3", "Odette", 1030, "SS_1451B", "SS_1601B")};
    return ValueMap{{"tourney_id", "Showdown"}, {"player_name", call.player["name"]}, {"elo", call.player["elo"]}, {"rank", 42}, {"odv", 0},
        {"earned_versus_currency", 0}, {"last_attend", NowSeconds()}, {"manual_matchmaking_refresh_count", 0},
        {"next_matchmaking_refresh", NowSeconds() + 3600}, {"last_shop_refresh_time", NowSeconds()}, {"loadout", lineup},
        {"offensive", lineup}, {"opponents", opponents}};
}

void SetLineup(Call& call)
{
    // Replaces the whole stored lineup, which Showdown then sends back.
    call.player.Set("versus_lineup", call.Json("ss_ids"));
    call.Send(Message::VERSUS_SET_OFFENSIVE);
}

// Every box that is asked for needs a list, if only an empty one.
void Mail(Call& call)
{
    std::string boxes = call.Text("list_mailbox");
    Value found = ValueMap{};
    for (const std::string& box : Split(boxes, ',')) found.Set(box, ValueList{});
    // All mail goes into a single box: "Inbox" if it was asked for, otherwise the first key of the
    // map, so that a request without "Inbox" still gets the letters.
    std::string inbox = found.Contains("Inbox") ? "Inbox" : found.Map().KeyAt(0);
    for (const Value& mail : call.player["mail"].List()) found[inbox].List().push_back(Json::Write(mail));
    call.Send(Message::GET_MAIL, boxes, found);
}

void ClaimMail(Call& call)
{
    ValueList wanted = call.Json("mail_ids").List(), told;
    for (const Value& mail : call.player["mail"].List()) {
        // Letters that were not asked for or are already claimed are passed over. If none is left,
        // the reply still goes out, with empty rewards.
        if (!wanted.Contains(mail["mail_id"]) || mail["claimed"].Bool()) continue;
        mail.Set("claimed", true);
        for (const Value& text : mail["custom_data"]["rewards"].List()) {
            const Portion reward(text.Text());
            call.Give(reward.item, reward.amount);
            // Item and amount follow each other in one flat list: "SoftCurrency:500" and
            // "HealthPack:1" become the four entries SoftCurrency, 500, HealthPack, 1.
            told.push_back(reward.item);
            told.push_back(reward.amount);
        }
    }
    call.Send(Message::CLAIM_MAIL_REWARDS, ValueMap{{"rewards", told}, {"mail_ids", ValueList{}}});
}

// Each entry pairs a method and path with either a function or a ready text. The text cannot
// follow the player's record, so an answer that has to change with it needs a function.
const Answer kAnswers[] = {
    {"POST lk_league/get_player_league_data/", League},
    {"POST lk_league/claim_daily_missions_r42/", ClaimMission},
    {"POST lk_league/claim_daily_milestones_rewards/", ClaimMilestone},
    {"POST lk_league/claim_objective_rewards/",
        [](Call& call) {
            call.Send(Message::CLAIM_OBJECTIVE_REWARD,
                ValueMap{{"objective_id", call.Text("obj_id")}, {"league_id", call.player["league"]["id"]}});
        }},
    {"POST lk_league/claim_laurel_milestones_rewards/", "[42200, 0]"},
    {"POST lk_userdata/claim_daily_rewards/", DailyClaim},
    {"POST lk_userdata/r52/get_daily_rewards/", "[51006, 0], [51007, 0]"},
    {"POST lk_userdata/get_monthly_calendar/",
        [](Call& call) {
            call.Send(Message::GET_MONTHLY_CALENDAR,
                ValueMap{{"data", ValueMap{{"idx", 1}, {"claimed", false}}}, {"rt", NextMidnight()}, {"bonus", 0}});
        }},
    {"POST daily_mission/get_daily_missions/",
        [](Call& call) {
            // The list is empty here; the league's daily missions travel in the "dm_list" of
            // LeagueData, with the same reset time.
            call.Send(Message::GET_MISSIONS, ValueMap{{"sorted_missions", ValueList{}}, {"mission_completed_count", 0},
                                                 {"daily_mission_unlock", 1}, {"reset_time", NextMidnight()}});
        }},
    {"POST lk_reactivation/get_reactivation_progression/", R"([55008, 0, {"rc_segment_id": "", "start_time": 0, "progression": []}])"},
    {"POST lk_promo_code/redeem/", R"([500, 0, {"rewards": [{"item": "SoftCurrency", "quantity": 5}]}])"},

    {"POST lk_rules_events/get_progress/",
        [](Call& call) {
            call.Send(Message::GET_RULES_BASED_EVENTS_PROGRESS, ValueList{Contest(call)}, ValueList{}, ValueList{}, ValueList{});
        }},
    {"POST lk_rules_events/get_event_progress/",
        [](Call& call) { call.Send(Message::GET_RULES_BASED_EVENT_PROGRESS, "Contest_1", Contest(call)); }},
    {"POST lk_rules_events/get_point_method_progress/", R"([3416, 0, "", ["Contest_1", {"Tidy_Win": 0}]])"},
    {"POST lk_rules_events/update_events/", "[3414, 0, []]"},
    {"POST lk_rules_events/claim_milestone_reward/", ClaimContest},
    {"POST lk_rules_events/claim_all_rewards/", R"([3420, 0, {"event_id": "Contest_1", "milestone_rewards": []}])"},
    {"POST lk_rules_events/get_leaderboard/", R"([3402, 0, {"eventID": "Contest_1", "lb": [
        {"name": "Gwendolyn", "score": 940, "alliance_id": "", "alliance_name": "", "members": 0, "level": 0, "max_count": 0},
        {"name": "Casimir", "score": 910, "alliance_id": "", "alliance_name": "", "members": 0, "level": 0, "max_count": 0}]}])"},
    {"POST lk_rules_events/get_faction_leaderboard/", "[3415, 0, []]"},

    {"POST lk_versus/overall/get_tourney_data_all/",
        [](Call& call) { call.Send(Message::GET_TOURNEY_DATA_ALL, ValueList{Showdown(call)}); }},
    {"POST lk_versus/overall/get_tourney_data_single/", [](Call& call) { call.Send(Message::GET_TOURNEY_DATA_SINGLE, Showdown(call)); }},
    {"POST lk_versus/battle/refresh_match_making/",
        [](Call& call) {
            // Takes the opponents alone out of a whole showdown; as these are fixed, a refresh
            // brings the same three rivals.
            call.Send(Message::VERSUS_REFRESH_MATCH_MAKING,
                ValueMap{{"manual_match_making_count", 1}, {"opponents", Showdown(call)["opponents"]}});
        }},
    {"POST lk_versus/battle/set_defensive/", "[36100, 0]"},
    {"POST lk_versus/battle/set_offensive/", SetLineup},
    {"POST lk_versus/shop/get_shop_data/",
        [](Call& call) { call.Send(Message::GET_SHOP_DATA, ValueMap{{"last_refresh_time", NowSeconds()}, {"items", ValueList{}}}); }},
    {"POST lk_versus/shop/refresh_shop/",
        [](Call& call) { call.Send(Message::REFRESH_SHOP, ValueMap{{"last_refresh_time", NowSeconds()}, {"items", ValueList{}}}); }},

    {"POST ic_mail/r37/get_mail_range/", Mail},
    {"POST ic_mail/claim_mail_rewards/", ClaimMail},
    {"POST ic_mail/delete_mail/", "[305, 0]"},
    {"POST ic_mail/get_mail_unreads/", "[306, 0, []]"},
    {"POST lk_tournament/r6/notify/get/",
        [](Call& call) {
            call.Send(
                Message::GET_NOTIFICATIONS, ValueMap{{"ts", NowSeconds()}, {"user_notifies", ValueList{}}, {"broadcasts", ValueList{}}});
        }},
    {"POST lk_tournament/r6/notify/ack/", "[2070, 0]"},
};

} // namespace

// A const at namespace scope is private to its file unless it is declared extern. It has to stay
// below kAnswers, from which it is built.
extern const Answers kSeasonAnswers = kAnswers;
