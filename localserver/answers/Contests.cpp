/*
 * Answers the game's requests about timed contests: score, rank, open prizes and claims. What the
 * player did in a contest lives in a standing under player["contests"], which StandingIn opens at
 * first sight and the other functions read and change in place. Points come from deeds and from
 * fight bonuses; milestones, the present and the rank prize leave through claims or, after the
 * time for claims, by mail. Marks in the standing (claimed, has_present, is_paid) record what has
 * been paid, so paying and marking belong together. The phase, worked out anew from the clock,
 * decides which of these paths is open.
 */
#include "localserver/Contests.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/system/MachineClock.h"
#include "localserver/Answers.h"
#include "localserver/Campaign.h"
#include "localserver/Deeds.h"
#include "localserver/Mailbag.h"
#include "localserver/Outings.h"
#include "localserver/people/Club.h"
#include "localserver/people/Race.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

// Contests. The player takes part in all that run, but in those of factions only as a member of one.
namespace {

constexpr Refusal kCannotClaim = Refusal(-42001); // the game has no name for it
constexpr double kGoodDay = 120;                  // a dozen wins
constexpr int kShownRanks = 100;

// Far means two things: more than a day before the start, and after the time for claims. Code that
// must tell them apart compares the start time as well, as MailForgottenPrizes does.
enum class Phase { Far, Announced, Running, Over };

// Bounds belong to the later phase. With begin 1000000, end 1600000 and ExpiryDuration 86400, the
// contest is Announced from 913600, Running from 1000000, Over from 1600000 and Far again from
// 1686400.
Phase PhaseOf(const Call& call, const Value& contest)
{
    using RunningWeeks::SecondsOf;
    // The phase goes by TimeOfPlay, while the ladders, the VIP check and the search for the big
    // contest go by NowSeconds. Keep that in mind when a phase and a rank are used together.
    const int64_t now = TimeOfPlay(call), begin = SecondsOf(contest["StartTime"]), end = SecondsOf(contest["EndTime"]);
    if (now < begin) return begin - now <= kSecondsPerDay ? Phase::Announced : Phase::Far;
    if (now < end) return Phase::Running;
    return now < end + AmountIn(contest, "ExpiryDuration") ? Phase::Over : Phase::Far;
}

bool IsOfFactions(const Value& contest) { return contest.Contains("EventType") && contest["EventType"].Text() == "Faction"; }
bool IsShutOut(const Call& call, const Value& contest) { return IsOfFactions(contest) && call.player["faction"].IsNull(); }
// Gives kNone for a player without a club, so callers test the number and not a null.
Faction OwnFaction(const Call& call)
{
    const Club club(call.player);
    return club ? club.Base() : Faction(Faction::kNone);
}

// What the player has done there; null where he takes no part. The sample player begins with points in the big one of this week, and in
// that of last week, which has ended.
Value StandingIn(const Call& call, const Value& contest)
{
    // The call is const, yet this writes to the player: a Value is changed through const
    // references and copies alike. All standings handed out here rely on that, since a Set on one
    // must reach the player's data.
    if (!call.player.Contains("contests")) call.player.Set("contests", ValueMap{});
    const Value &all = call.player["contests"], &first = call.player["contest"];
    const std::string id = contest["EventID"].Text();
    // A known standing is returned before the phase is looked at. So it can still be read and
    // claimed from after the end, until MailForgottenPrizes removes it.
    if (const Value* known = all.Find(id)) return *known;
    const Phase phase = PhaseOf(call, contest);
    // FeederIds marks the big contests. One that is running takes the sample player's "score", one
    // that isn't takes his "last".
    const char* given = !contest.Contains("FeederIds") ? "" : phase == Phase::Running ? "score" : "last";
    const int64_t score = AmountIn(first, given);
    // A new standing is opened in a running contest, or in one that is over if there are points to
    // bring along. Otherwise the result is null, and callers must test for it.
    if (phase != Phase::Running && (phase != Phase::Over || score == 0)) return {};
    // The starting points are used up here; a second big contest in the same phase would otherwise
    // receive them again.
    if (*given) first.Set(given, 0);
    // The set of milestones is chosen once and stored as "way", so a standing keeps its goals even
    // if the contest's row later names another segment group.
    const Value* group = contest.Find("RBESegmentGroup");
    all.Set(id, ValueMap{{"score", score}, {"claimed", ValueList{}}, {"tasks", ValueMap{}}, {"has_present", false}, {"is_paid", false},
                    {"way", call.content.Row("RBESegments", group ? group->Text() : "Tidy_S")["Milestone"]}});
    return all[id];
}

// Its milestones. An older server knew only one set of them.
std::string WayOf(const Value& standing) { return standing.Contains("way") ? standing["way"].Text() : "Tidy_M"; }

// Without an id, the big one.
Value FindContest(const Call& call)
{
    const std::string id = call.Text("event_id");
    if (id.empty()) return RunningWeeks::RowAt(call.content, "RBEEvents", "StartTime", "EndTime", NowSeconds());
    for (const Value& contest : call.content.Table("RBEEvents").List())
        if (contest["EventID"].Text() == id) return contest;
    return {};
}

// Calls doWith for the contests that are running or over, in the order of the table. It goes
// through StandingIn, so merely listing the contests opens standings for those the player has not
// met before.
template <class Do>
void ForEachOfPlayer(const Call& call, Do&& doWith)
{
    for (const Value& contest : call.content.Table("RBEEvents").List()) {
        const Phase phase = PhaseOf(call, contest);
        if ((phase != Phase::Running && phase != Phase::Over) || IsShutOut(call, contest)) continue;
        if (const Value standing = StandingIn(call, contest); !standing.IsNull()) doWith(contest, standing, phase);
    }
}

// Built from nothing but the contest's row and constants, so that separate requests about one
// contest describe the same race.
Race RaceOf(const Value& contest)
{
    return {.seed = Fate(contest["EventID"].Text(), 0),
        .begin = RunningWeeks::SecondsOf(contest["StartTime"]),
        .end = RunningWeeks::SecondsOf(contest["EndTime"]),
        .goodDay = kGoodDay,
        .step = 10};
}
// Two kinds of ladder: for faction contests one of clubs, in which the player's score goes into
// his club's place; for the others one of single persons, in which his score stands for himself.
Ladder LadderOf(const Call& call, const Value& contest, int64_t score)
{
    const Race race = RaceOf(contest);
    const int64_t now = NowSeconds();
    if (IsOfFactions(contest)) {
        const std::vector<Club> left = Club::LeftBehind(call.player); // whoever is in none now has won his points for the last one
        // The condition reads as (own || left.empty()) ? own : left.front(). The present club goes
        // first, a former one is used if there is no present one, and front() is never called on
        // an empty list.
        const Club own(call.player), club = own || left.empty() ? own : left.front();
        return Ladder::OfFactions(race, now, club.PlaceIn(race, now, score));
    }
    return Ladder(race, Crowd(), now, score > 0 ? score : Ladder::kAbsent); // who has done nothing has no rank
}

// Whether it counts there what he does: some are for VIPs.
bool MayEarn(const Call& call, const Value& contest)
{
    const int64_t level = AmountIn(contest, "VipReq");
    return level == 0 || (VipLevelOf(call) >= level && AmountIn(call.player["vip"], "vip_end") > NowSeconds());
}

// ---- Tasks

List<Value> TasksOf(const Call& call, const Value& contest)
{
    List<Value> tasks;
    for (const Value& entry : call.content.Table("RBEPointMethodGroupEvent").List())
        if (entry["PointMethodGroup"] == contest["PointMethodGroup"])
            tasks.Add(call.content.Row("RBEPointMethods", entry["PointType"].Text()));
    return tasks;
}
// How often the task has paid. Some do so only a few times.
int64_t CompletionsOf(const Value& task, int64_t times)
{
    const int64_t all = times / std::max<int64_t>(1, AmountIn(task, "CompletionCount")), most = AmountIn(task, "attempt");
    return most > 0 ? std::min(all, most) : all;
}
// The points for all the times so far, not for the latest ones. CountForContests subtracts two
// such totals, which handles both the rounding and the limit.
int64_t PointsFor(const Value& task, int64_t times) { return CompletionsOf(task, times) * AmountIn(task, "Score"); }

// ---- Prizes

// "SoftCurrency:500,HealthPack:1"
List<std::string> PrizesIn(const std::string& texts) { return texts.empty() ? List<std::string>() : List<std::string>(Split(texts, ',')); }

// Those of his contest.
List<Value> MilestonesOf(const Call& call, const Value& standing)
{
    List<Value> milestones;
    for (const Value& milestone : call.content.Table("RBEMilestones").List())
        if (milestone["RBEMilestoneID"].Text() == WayOf(standing)) milestones.Add(milestone);
    return milestones;
}
// The ids of those that are reached and not yet claimed.
ValueList ClaimableMilestones(const Call& call, const Value& standing)
{
    ValueList claimable;
    for (const Value& milestone : MilestonesOf(call, standing)) {
        const bool isReached = AmountIn(milestone, "MilestonePoints") <= AmountIn(standing, "score");
        if (isReached && !standing["claimed"].List().Contains(milestone["ID"])) claimable.push_back(milestone["ID"]);
    }
    return claimable;
}
// Marks the milestone and returns the text of its prizes, but hands nothing out: the caller must
// do that. It checks neither score nor earlier claims, so pass only ids that come from
// ClaimableMilestones.
std::string PayMilestone(const Call& call, const Value& standing, const Value& id)
{
    standing["claimed"].List().push_back(id);
    return call.content.Row("RBEMilestones", std::to_string(id.To<int64_t>()))["MilestoneRewards"].Text();
}
// Both ends of a range belong to it, and the first range that holds the rank wins. A rank outside
// of all ranges gives empty text, which Describe takes for "nothing to claim".
std::string PrizeOfRank(const Call& call, const Value& standing, int64_t rank)
{
    if (AmountIn(standing, "score") <= 0) return ""; // he has done nothing for it
    for (const Value& range : call.content.Table("RBELeaderboards").List())
        if (rank >= AmountIn(range, "LeaderboardMin") && rank <= AmountIn(range, "LeaderboardMax"))
            return range["LeaderboardRewards"].Text();
    return "";
}

// The record the game shows for one contest. Rank and completions are worked out at each call and
// not stored; the tasks are told as completions, so 7 times of a task that needs 3 appear as 2.
Value Describe(const Call& call, const Value& contest, const Value& standing)
{
    const bool isOver = PhaseOf(call, contest) == Phase::Over;
    const int rank = LadderOf(call, contest, AmountIn(standing, "score")).OwnRank();
    const Value completions = ValueMap{};
    for (const Value& task : TasksOf(call, contest))
        completions.Set(task["PointType"].Text(), CompletionsOf(task, AmountIn(standing["tasks"], task["PointType"].Text())));
    const bool hasPresent = contest.Contains("FreeCSS") && !standing["has_present"].Bool();
    // The rank prize is offered once the contest is over and until is_paid is set. The present
    // above has no such condition and can be taken while the contest still runs.
    const bool hasRankPrize = isOver && !standing["is_paid"].Bool() && !PrizeOfRank(call, standing, rank).empty();
    return ValueMap{{"eventID", contest["EventID"]}, {"name", call.player["name"]}, {"score", standing["score"]}, {"rank", rank},
        {"event_active", !isOver}, {"rbe_league", -1}, {"milestone", WayOf(standing)}, {"leader_board", "Tidy_L"},
        {"claimable_milestones", ClaimableMilestones(call, standing)}, {"event_points", completions}, {"bonus_points", ValueMap{}},
        {"bonus_completions", ValueMap{}}, {"has_claimable_css", int(hasPresent)}, {"has_claimable_lb", int(hasRankPrize)}};
}

// Once it is over. The player's faction gets its share at once.
void NoteRank(Call& call, const Value& contest, const Value& standing)
{
    const bool isKnown = standing.Contains("rank");
    standing.Set("rank", LadderOf(call, contest, AmountIn(standing, "score")).OwnRank());
    if (!isKnown) GatherForNextTier(call, "FactionRBEEnd", AmountIn(standing, "rank"));
}

// Prizes that nobody has claimed in time come by mail, however long that is ago. After that, what the player did there is forgotten.
void MailForgottenPrizes(Call& call)
{
    if (!call.player.Contains("contests")) return;
    List<std::string> gone;
    for (const auto& [id, standing] : call.player["contests"].Map()) {
        const Value contest = RunningWeeks::RowOf(call.content, "RBEEvents", std::string(id)); // none for a kind that is no more
        const Phase phase = contest ? PhaseOf(call, contest) : Phase::Far;
        // Far also covers the time before the start. Without the second test, a standing whose
        // contest has not begun would be closed and paid here.
        if (phase == Phase::Running || (contest && TimeOfPlay(call) < RunningWeeks::SecondsOf(contest["StartTime"]))) continue;
        // A standing is dropped when its contest is unknown, or when it is past and its row has
        // left the table. This comes before the is_paid test, since standings already paid must be
        // dropped too. One whose row remains is kept, and is_paid stops a second mail.
        if (!contest || (phase == Phase::Far && !call.content.Row("RBEEvents", std::string(id)))) gone.Add(std::string(id));
        if (standing["is_paid"].Bool()) continue;
        if (contest) NoteRank(call, contest, standing);
        if (phase == Phase::Over) continue;
        // Set even when there turns out to be nothing to send, so that the next sweep passes over
        // this standing.
        standing.Set("is_paid", true);
        ValueList prizes;
        const auto take = [&](const std::string& texts) {
            for (const std::string& prize : PrizesIn(texts)) prizes.push_back(prize);
        };
        const Value* present = contest ? contest.Find("FreeCSS") : nullptr;
        if (present && !standing["has_present"].Bool()) take(present->Text());
        // PayMilestone marks each one as claimed while its prizes are gathered. For a contest that
        // is unknown, the "way" in the standing still finds the milestones.
        for (const Value& milestone : ClaimableMilestones(call, standing)) take(PayMilestone(call, standing, milestone));
        const int64_t rank = AmountIn(standing, "rank");
        take(PrizeOfRank(call, standing, rank));
        if (prizes.empty()) continue;
        const Value name = contest ? contest["EventName"] : standing.Contains("name") ? standing["name"] : Value("");
        ValueMap about = {{"notify_id", "GeneralReward"}, {"event_name", name}, {"rewards", prizes}};
        if (rank > 0) // then the game has words of its own
            about = {{"notify_id", "RBELeaderboardReward"}, {"event_id", id}, {"rank", rank}, {"event_name", name}, {"rewards", prizes}};
        SendMail(call, "PVP",
            ValueMap{
                {"src_name", "System"}, {"subject", "!!CONTEST_FORGOTTEN"}, {"body", "!!CONTEST_FORGOTTEN_OF"}, {"custom_data", about}});
    }
    // Removal waits until here because the loop above walks this very map.
    for (const std::string& id : gone) call.player["contests"].Map().Remove(id);
}

// The game tells that a contest has begun or ended when its description asks for that. So the player hears of what has happened since he
// came first, by the machine's clock: also when the server's is ahead.
ValueList News(const Call& call)
{
    // The first call sets the mark, so contests that had begun before it are not told as begun.
    // The clock counts microseconds; the division makes seconds of them, as in the contests'
    // times.
    if (!call.player.Contains("contests_since")) call.player.Set("contests_since", MachineClock::Microseconds() / 1'000'000);
    const int64_t since = AmountIn(call.player, "contests_since");
    ValueList news;
    ForEachOfPlayer(call, [&](const Value& contest, const Value& standing, Phase phase) {
        const bool hasBegun = phase == Phase::Running && RunningWeeks::SecondsOf(contest["StartTime"]) > since;
        const bool hasEnded = phase == Phase::Over && RunningWeeks::SecondsOf(contest["EndTime"]) > since;
        const bool isDaily = contest.Contains("VipReq"); // that is no news: a few words are enough
        const bool hasSomething = AmountIn(standing, "score") > 0 || (contest.Contains("FreeCSS") && !standing["has_present"].Bool());
        // Two cases pass: the start of a contest that isn't daily, and an end that concerns the
        // player because he has points or an untouched present. A daily one is therefore heard of
        // at its end at most.
        if (!(hasBegun && !isDaily) && !(hasEnded && hasSomething)) return; // whoever took no part need not hear of the end
        if (hasBegun && contest.Contains("ParentIDs")) return;              // the larger one leads to it
        // Writing and parsing makes a separate copy. Setting the marks on the contest itself would
        // change the row in the shared content table.
        const Value description = Json::Parse(Json::Write(contest));
        if (isDaily) description.Set("active", false);
        else description.Set(hasBegun ? "ShowStartBC" : "ShowEndBC", "1");
        news.push_back(description);
    });
    return news;
}

// The mail goes first, so that the records describe what is left after the sweep and its removals.
void SendAll(Call& call)
{
    MailForgottenPrizes(call);
    ValueList records, announced, closed;
    ForEachOfPlayer(
        call, [&](const Value& contest, const Value& standing, Phase) { records.push_back(Describe(call, contest, standing)); });
    // A second pass over the whole table, since ForEachOfPlayer leaves out both kinds wanted here:
    // contests that are only announced, and running ones closed to a player without a faction.
    for (const Value& contest : call.content.Table("RBEEvents").List()) {
        const Phase phase = PhaseOf(call, contest);
        if (phase == Phase::Announced) announced.push_back(contest["EventID"]);
        if (phase == Phase::Running && IsShutOut(call, contest)) closed.push_back(contest["EventID"]);
    }
    call.Send(Message::GET_RULES_BASED_EVENTS_PROGRESS, records, announced, closed, News(call));
}

void SendOne(Call& call)
{
    const Value contest = FindContest(call), standing = contest.IsNull() ? Value() : StandingIn(call, contest);
    call.Send(
        Message::GET_RULES_BASED_EVENT_PROGRESS, call.Text("event_id"), standing.IsNull() ? Value() : Describe(call, contest, standing));
}

// Tells how often each task has paid. Without a standing the game gets an empty map and no
// refusal.
void SendTimes(Call& call)
{
    const Value contest = FindContest(call), standing = contest.IsNull() ? Value() : StandingIn(call, contest), times = ValueMap{};
    if (!standing.IsNull())
        for (const Value& task : TasksOf(call, contest)) {
            const std::string id = task["PointType"].Text();
            times.Set(id, CompletionsOf(task, AmountIn(standing["tasks"], id)));
        }
    call.Send(Message::GET_RULES_BASED_EVENT_PM_PROGRESS, "", ValueList{call.Text("event_id"), times});
}

// One, or all that are reached.
void ClaimMilestones(Call& call)
{
    const Value contest = FindContest(call), standing = contest.IsNull() ? Value() : StandingIn(call, contest);
    const int64_t wanted = call.Int("milestone_id");
    ValueList claimed = standing.IsNull() ? ValueList() : ClaimableMilestones(call, standing);
    // A milestone_id of 0 keeps them all; any other number keeps the one that matches.
    claimed.RemoveIf([&](const Value& id) { return wanted != 0 && id != Value(wanted); });
    if (claimed.empty()) return call.Refuse(Message::CLAIM_RULES_BASED_EVENT_MILESTONE_REWARD, kCannotClaim);
    for (const Value& id : claimed)
        for (const std::string& prize : PrizesIn(PayMilestone(call, standing, id))) GivePrize(call, Portion(prize));
    call.Send(Message::CLAIM_RULES_BASED_EVENT_MILESTONE_REWARD, contest["EventID"], true, ValueList{}, ValueList{});
    Did(call, {"contestMilestone", {}, claimed.Count()});
}

// The free superstar joins at once; whom the player has already comes as shards.
Value GivePresent(Call& call, const Value& contest, const Value& standing)
{
    standing.Set("has_present", true);
    const Portion poster(contest["FreeCSS"].Text(), 1);
    const Value record = GivePrize(call, poster);
    // An empty converted_to means that the poster itself was given. It is then paid at once for
    // the new superstar; if that payment fails, no superstar is made or announced.
    if (record["converted_to"].Text().empty() && call.Pay(poster.item, 1))
        call.Send(Message::RECRUIT_WRESTLER, NewSuperstar(call, call.content.Row("Poster", poster.item)["WrestlerToUnlock"].Text()),
            call.Reason());
    return record;
}

// All that a contest still has for him once it is over.
void ClaimRest(Call& call)
{
    const Value contest = FindContest(call), standing = contest.IsNull() ? Value() : StandingIn(call, contest);
    if (standing.IsNull() || PhaseOf(call, contest) != Phase::Over || standing["is_paid"].Bool())
        return call.Refuse(Message::CLAIM_ALL_REWARD, kCannotClaim);
    const auto pay = [&](const std::string& prizes, ValueList& told) {
        for (const std::string& prize : PrizesIn(prizes)) told.push_back(Json::Write(GivePrize(call, Portion(prize))));
    };
    // Must come before the rank prize below, which reads the stored rank; no earlier sweep need
    // have noted one.
    NoteRank(call, contest, standing);
    ValueList milestones, ranks, presents;
    if (contest.Contains("FreeCSS") && !standing["has_present"].Bool())
        presents.push_back(Json::Write(GivePresent(call, contest, standing)));
    for (const Value& id : ClaimableMilestones(call, standing)) pay(PayMilestone(call, standing, id), milestones);
    pay(PrizeOfRank(call, standing, AmountIn(standing, "rank")), ranks);
    standing.Set("is_paid", true);
    call.Send(Message::CLAIM_ALL_REWARD, ValueMap{{"event_id", contest["EventID"]}, {"milestone_rewards", milestones},
                                             {"leaderboard_rewards", ranks}, {"css_rewards", presents}});
}

// Needs a standing but not the end of the contest. Unlike ClaimRest, it leaves milestones, the
// rank prize and is_paid as they are.
void ClaimPresent(Call& call)
{
    const Value contest = FindContest(call), standing = contest.IsNull() ? Value() : StandingIn(call, contest);
    if (standing.IsNull() || !contest.Contains("FreeCSS") || standing["has_present"].Bool())
        return call.Refuse(Message::CLAIM_CSS, kCannotClaim);
    enum { Joined = 1, AsShards = 3 };
    const Value record = GivePresent(call, contest, standing);
    call.Send(Message::CLAIM_CSS, ValueMap{{"css_status", int(record["converted_to"].Text().empty() ? Joined : AsShards)},
                                      {"css_rewards", ValueList{Json::Write(record)}}});
}

// ---- Ranks

Value Row(const Call& call, const Faction& faction)
{
    if (faction.number == Faction::kNone) return ValueMap{{"alliance_id", ""}, {"alliance_name", ""}};
    const Club club(call.player);
    const bool isOwn = club && club.Base().number == faction.number;
    // Members() leaves out the player, hence the 1: with 29 others the row says 30.
    return ValueMap{{"alliance_id", isOwn ? club.Id() : faction.Id()}, {"alliance_name", isOwn ? club.Name() : faction.Name()},
        {"alliance_symbol", club.EmblemOf(faction)}, {"members", isOwn ? int(club.Members().size()) + 1 : faction.Size()},
        {"level", isOwn ? FactionLevelOf(call) : Club::UsualLevelOf(faction)}, {"max_count", Faction::kPlaces}};
}

// The places on the ladder hold bare numbers. In a faction contest place.who is a faction's
// number, otherwise a person's, whose faction is then looked up; kPlayer is tested first since it
// is neither.
void SendRanks(Call& call)
{
    const Value contest = FindContest(call), standing = contest.IsNull() ? Value() : StandingIn(call, contest);
    ValueList rows;
    if (!standing.IsNull())
        for (const Ladder::Place& place : LadderOf(call, contest, AmountIn(standing, "score")).Top(kShownRanks)) {
            const bool isPlayer = place.who == Ladder::kPlayer;
            const Faction faction = isPlayer                ? OwnFaction(call)
                                    : IsOfFactions(contest) ? Faction(place.who)
                                                            : Faction::Of(Person(place.who));
            const Value row = Row(call, faction);
            row.Set("name", IsOfFactions(contest) ? row["alliance_name"]
                            : isPlayer            ? call.player["name"]
                                                  : Value(Person(place.who).Name()));
            row.Set("score", place.points);
            rows.push_back(row);
        }
    call.Send(Message::GET_RULES_BASED_EVENT_LEADERBOARD, ValueMap{{"eventID", call.Text("event_id")}, {"lb", rows}});
}

// The members of the player's faction.
void SendMembers(Call& call)
{
    const Value contest = FindContest(call), standing = contest.IsNull() ? Value() : StandingIn(call, contest);
    const Faction faction = OwnFaction(call);
    ValueList rows;
    if (!standing.IsNull() && faction.number != Faction::kNone) {
        const Club club(call.player);
        const Ladder ladder = club.RanksIn(RaceOf(contest), NowSeconds(), AmountIn(standing, "score"));
        for (const Ladder::Place& place : ladder.Top(Faction::kPlaces + 1)) {
            const bool isPlayer = place.who == Ladder::kPlayer;
            const Value row = Row(call, isPlayer || club.Has(place.who) ? faction : Faction(Faction::kNone)); // the others have left it
            row.Set("name", isPlayer ? call.player["name"] : Value(Person(place.who).Name()));
            row.Set("user_id", isPlayer ? call.player["id"] : Value(Person(place.who).Id()));
            row.Set("score", place.points);
            rows.push_back(row);
        }
    }
    call.Send(Message::GET_RULES_BASED_EVENT_FACTION_LEADERBOARD, rows);
}

// Ties each request to its function. Claims are separate requests, so the functions behind them
// check the state themselves and don't count on an earlier listing.
const Answer kAnswers[] = {
    {"POST lk_rules_events/get_progress/", SendAll},
    {"POST lk_rules_events/get_event_progress/", SendOne},
    {"POST lk_rules_events/get_point_method_progress/", SendTimes},
    {"POST lk_rules_events/update_events/",
        [](Call& call) {
            // The same records as in SendAll, but without the sweep for forgotten prizes and
            // without news.
            ValueList records;
            ForEachOfPlayer(
                call, [&](const Value& contest, const Value& standing, Phase) { records.push_back(Describe(call, contest, standing)); });
            call.Send(Message::UPDATE_RULES_BASED_EVENTS, records);
        }},
    {"POST lk_rules_events/claim_milestone_reward/", ClaimMilestones},
    {"POST lk_rules_events/claim_all_rewards/", ClaimRest},
    {"POST lk_rules_events/claim_css/", ClaimPresent},
    {"POST lk_rules_events/get_leaderboard/", SendRanks},
    {"POST lk_rules_events/get_faction_leaderboard/", SendMembers},
};

} // namespace

// Runs the sweep for code outside this file. Repeating it does no harm: standings already paid are
// passed over.
void EndContests(Call& call) { MailForgottenPrizes(call); }

// The place of the first of them who has fought; -1 for none.
static int PlaceAmong(const std::string& superstars, const ValueList& team)
{
    return Split(superstars, ';').FindIndex([&](const std::string& group) {
        return std::ranges::any_of(team, [&](const Value& id) { return id.Text().starts_with(group); });
    });
}

// Pays for the first running contest in the list if one of the superstars has fought. The prize's
// amount also counts as points: "Token:5" gives five of the item and adds 5 to the score. Empty
// rewards mean that nothing was paid. It keeps no note of the payment; PayContestBonusOfQuest does
// that for quests.
ContestBonus PayContestBonus(
    Call& call, const std::string& contests, const std::string& superstars, const std::string& bonus, const ValueList& team)
{
    ContestBonus paid;
    const std::string contest = Split(contests, ';').Find([&](const std::string& id) {
        const Value row = call.content.Row("RBEEvents", id);
        return row && PhaseOf(call, row) == Phase::Running;
    });
    const Value standing = contest.empty() ? Value() : StandingIn(call, call.content.Row("RBEEvents", contest));
    if (standing.IsNull() || PlaceAmong(superstars, team) < 0) return paid;
    const Portion prize(bonus);
    paid.rewards.push_back(Json::Write(GivePrize(call, prize)));
    // old_point has to be read before AddTo below raises the score.
    paid.progress.Set(
        contest, ValueMap{{"old_point", AmountIn(standing, "score")},
                     {"inventory", ValueMap{{prize.item, ValueMap{{"amount", prize.amount}, {"added_point", prize.amount}}}}}});
    AddTo(standing, "score", prize.amount);
    return paid;
}

// Of the window that is open now: each has its own, and on a fight card each superstar, too. Empty outside of them.
static std::string BonusNow(const Value& tour, int superstar, int64_t now)
{
    const int window = Split(tour["I3"].Text(), ';').FindIndex([now](const std::string& times) {
        const List<std::string> ends = Split(times, ':');
        return ends.size() == 2 && std::stoll(ends[0]) <= now && now < std::stoll(ends[1]);
    });
    const auto at = [](const std::string& texts, char between, int place) {
        const List<std::string> parts = Split(texts, between);
        return place >= 0 && place < parts.Count() ? parts[size_t(place)] : "";
    };
    return tour.Contains("I4") ? at(tour["I4"].Text(), ';', window) : at(at(tour["I5"].Text(), ';', superstar), ',', window);
}

// The place is part of the key, so one quest can pay anew at another place: quest "Q7" at "2"
// becomes "Q7:2".
static std::string KeyOf(const Value& quest, const std::string& place) { return quest["QuestID"].Text() + ":" + place; }

// Pays for one tour at most: the first with an open window, no earlier payment and a superstar who
// fought. The window is not part of what is noted, so a bonus paid in one window is not paid again
// in a later one for the same contest, quest and place.
ContestBonus PayContestBonusOfQuest(Call& call, const Value& quest, const std::string& place, const ValueList& team)
{
    const Value* tours = quest.Find("Css");
    const Value paidBefore = PaidContestBonuses(call, quest, place);
    for (const Value& tour : tours ? tours->List() : ValueList()) {
        const std::string contest = tour["I1"].Text(), superstars = tour["I2"].Text();
        const std::string bonus = BonusNow(tour, PlaceAmong(superstars, team), TimeOfPlay(call));
        if (bonus.empty() || paidBefore.Contains(contest)) continue;
        ContestBonus paid = PayContestBonus(call, contest, superstars, bonus, team);
        // Nothing was paid, because the contest isn't running or nobody fitting fought; the next
        // tour may still pay.
        if (paid.rewards.empty()) continue;
        const Value standing = StandingIn(call, call.content.Row("RBEEvents", contest));
        // StandingIn opens standings without this map, so it is added with the first bonus.
        if (!standing.Contains("bonuses")) standing.Set("bonuses", ValueMap{});
        standing["bonuses"].Set(KeyOf(quest, place), NowSeconds());
        return paid;
    }
    return {};
}

// Maps the contest's id to the time of payment. It reads the player's data directly, since
// StandingIn would open a standing for a mere question.
Value PaidContestBonuses(const Call& call, const Value& quest, const std::string& place)
{
    const Value paid = ValueMap{};
    const Value* tours = quest.Find("Css");
    for (const Value& tour : tours ? tours->List() : ValueList()) {
        const Value bonuses = MapIn(MapIn(MapIn(call.player, "contests"), tour["I1"].Text()), "bonuses");
        if (const Value* time = bonuses ? bonuses.Find(KeyOf(quest, place)) : nullptr) paid.Set(tour["I1"].Text(), *time);
    }
    return paid;
}

// Finds payments whose place was the difficulty written as a plain number. If several contests
// have paid, the time is that of the first in the map, which need not be the earliest.
int64_t ContestBonusTime(const Call& call, const Value& quest, int64_t difficulty)
{
    const Value paid = PaidContestBonuses(call, quest, std::to_string(difficulty));
    return paid.size() > 0 ? (*paid.Map().begin()).value.To<int64_t>() : -1;
}

// Which goal the game tells the player of after he has earned points: always one that he has reached, otherwise the next one,
// but only at his first points and half way there. Contests that belong to a larger one keep quiet until then. None: 0.
static int64_t GoalToTell(const Call& call, const Value& contest, const Value& standing, int64_t before)
{
    const int64_t score = AmountIn(standing, "score");
    int64_t reached = 0, next = 0;
    for (const Value& milestone : MilestonesOf(call, standing)) {
        const int64_t points = AmountIn(milestone, "MilestonePoints");
        // Finds the highest goal reached and the lowest one ahead, so the rows may come in any
        // order. With no goal left, next stays 0 and nothing more is told.
        if (points <= score) reached = std::max(reached, points);
        else if (!next || points < next) next = points;
    }
    if (reached > before) return reached;
    const Value* const larger = contest.Find("ParentIDs");
    if (larger && !larger->Text().empty()) return 0;
    const int64_t half = (reached + next) / 2;
    return before == 0 || (before < half && half <= score) ? next : 0;
}

// Adds one deed to the running contests it fits; a single deed may count for several contests and
// several tasks. A contest where the player may not earn is left before the times are counted, so
// they aren't made up for later.
void CountForContests(Call& call, const Deed& deed)
{
    ValueList toasts, records;
    ForEachOfPlayer(call, [&](const Value& contest, const Value& standing, Phase phase) {
        if (phase != Phase::Running || !MayEarn(call, contest)) return;
        int64_t earned = 0;
        for (const Value& task : TasksOf(call, contest)) {
            if (!deed.Fits(task)) continue;
            const std::string id = task["PointType"].Text();
            const int64_t before = AmountIn(standing["tasks"], id);
            // With CompletionCount 3 and Score 10, going from 5 times to 7 raises the total from
            // 10 to 20 and earns 10. AddTo gives the new count, so the old one must be read before
            // it.
            earned += PointsFor(task, AddTo(standing["tasks"], id, deed.times)) - PointsFor(task, before);
        }
        // The times stay counted even when they earn nothing yet; they help to complete the task
        // with a later deed.
        if (earned <= 0) return;
        const int64_t score = AddTo(standing, "score", earned);
        // score - earned is the score before this deed, which shows GoalToTell what has been newly
        // reached.
        if (const int64_t goal = GoalToTell(call, contest, standing, score - earned))
            toasts.push_back(ValueMap{{"event_id", contest["EventID"]}, {"current", score}, {"added", earned}, {"max", goal}});
        records.push_back(Describe(call, contest, standing));
    });
    if (!toasts.empty()) call.Send(Message::RBE_TOAST, toasts);
    if (!records.empty()) call.Send(Message::UPDATE_RULES_BASED_EVENTS, records);
}

// Enters the table while the program's static objects are set up. It stands below kAnswers because
// objects of one file are initialised in the order they are written.
static const bool s_added = AddAnswers(kAnswers);
