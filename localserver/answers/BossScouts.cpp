#include "localserver/BossScouts.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/battle/Fighter.h"
#include "localserver/Campaign.h"
#include "localserver/Mailbag.h"
#include "localserver/Outings.h"
#include "localserver/people/Club.h"
#include "localserver/people/Life.h"
#include "localserver/people/Lineup.h"
#include "localserver/Roster.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>

// The events against the faction's boss: scouting, ranks, and milestones. What the mates do follows from their numbers; of the player,
// the record keeps whom he has sent, his battles and his score.
namespace {

using RunningWeeks::SecondsOf;

constexpr Refusal kCannotScout = Refusal(-53100); // the game has no name for it
constexpr int kShownRanks = 100;

enum About : uint64_t { OfScouts = 601, OfScoutsTime, OfScoutsChoice, OfGap, OfScore, OfStars };

// ---- Events

Value EventBefore(const Call& call, const Value& event)
{
    Value before;
    for (const Value& row : call.content.Table("BossEvents").List())
        if (SecondsOf(row["End"]) <= SecondsOf(event["Quests"]) && (!before || SecondsOf(row["End"]) > SecondsOf(before["End"])))
            before = row;
    return before;
}
Value FindEvent(const Call& call, const std::string& id)
{
    for (const Value& row : call.content.Table("BossEvents").List())
        if (row["ID"].Text() == id) return row;
    return {};
}

// The one for which the player's battles count: his own, or between two of them the one that he has left.
constexpr const char* kLeft = "faction_left";
Club FactionInBattle(const Call& call)
{
    const Value season = MapIn(call.player, "boss_season");
    const Value* left = Club(call.player) || !season ? nullptr : season.Find(kLeft);
    return Club(left ? Value(ValueMap{{"faction", *left}, {"id", call.player["id"]}}) : call.player);
}

// The faction's, with the points that the player has brought it.
struct Standing {
    Standing(const Call& call, const Value& event, double goodDay, int64_t step, About what)
        : club(FactionInBattle(call)),
          race{.seed = Fate(event["ID"].Text(), what),
              .begin = SecondsOf(event["Battle"]),
              .end = SecondsOf(event["BattleEnd"]),
              .goodDay = goodDay,
              .step = step}
    {
    }
    Ladder Factions(int64_t own) const { return Ladder::OfFactions(race, NowSeconds(), club.PlaceIn(race, NowSeconds(), own)); }
    Ladder Members(int64_t own) const { return club.RanksIn(race, NowSeconds(), own); }

    Club club;
    Race race;
};
Standing Scores(const Call& call, const Value& event) { return {call, event, 500, 25, OfScore}; } // five victories on a good day
Standing Stars(const Call& call, const Value& event) { return {call, event, 2, 1, OfStars}; }

int ReachedBy(int64_t points, const Value& thresholds)
{
    int reached = 0;
    for (const Value& threshold : thresholds.List()) reached += points >= threshold.To<int64_t>();
    return reached;
}

int64_t OwnStars(const Call& call, const Value& event, const Value& season)
{
    const Value way = call.content.Row("PersonalQoLMilestone", event["PersonalMilestones"].Text());
    const int reached = ReachedBy(AmountIn(season, "battles"), way["A0"]);
    int64_t stars = 0;
    for (int i = 0; i < reached; ++i) stars += way["A1"][i].To<int64_t>();
    return stars;
}
int64_t StarsOf(const Call& call, const Value& event, const Value& season)
{
    const Standing stars = Stars(call, event);
    return stars.club.PlaceIn(stars.race, NowSeconds(), OwnStars(call, event, season)).points;
}
Value FactionWay(const Call& call, const Value& event)
{
    const ValueList& ways = event["FactionMilestones"].List();
    return ways.empty() ? Value() : call.content.Row("FactionQoLMilestone", ways.front().Text());
}

// ---- Prizes. They come by mail, so that no lost answer takes them away.

Value PrizeOf(const Call& call, const Value& event, int rank)
{
    for (const Value& id : event["Leaderboards"].List())
        if (const Value row = call.content.Row("BossLeaderboard", id.Text());
            row && rank >= AmountIn(row, "A0") && rank <= AmountIn(row, "A1"))
            return row;
    return {};
}

// What the mates have won beside him, by their ids.
ValueMap FellowsIn(const Value& season, const char* key = "fellows") { return season.Contains(key) ? season[key].Map() : ValueMap(); }
// Of the club's own people: those of a faction that he has left win for theirs.
int64_t SumOf(const ValueMap& scores, const Club& club)
{
    int64_t sum = 0;
    for (const auto& [id, points] : scores)
        if (Person::Find(id).number / Faction::kPlaces == club.Base().number) sum += points.To<int64_t>();
    return sum;
}

std::string NameOfBoss(const Call& call, const Value& event)
{
    const Value boss = call.content.Row("Boss", event["Bosses"][0].Text()), row = call.content.Row("Wrestler", boss["A0"].Text());
    return call.content.Row("SSGroup", row["E8"].Text())["A0"].Text();
}

// Whoever has fought gets what the faction's rank brings, once the battle is over.
void PayRank(Call& call, const Value& event, const Value& season)
{
    const bool isOver = event && TimeOfPlay(call) >= SecondsOf(event["BattleEnd"]); // a last battle may still be on
    if (!isOver || !FactionInBattle(call) || AmountIn(season, "score") == 0 || season.Contains("rank")) return;
    const Standing scores = Scores(call, event);
    const int rank = scores.Factions(AmountIn(season, "score") + SumOf(FellowsIn(season), scores.club)).OwnRank();
    season.Set("rank", rank);
    if (const Value prize = PrizeOf(call, event, rank))
        MailPrizes(call, "BOSS_RANK_MAIL", "FactionBossReward", prize["A2"].List(), {NameOfBoss(call, event), rank});
}

// The parts of a milestone's reward that are no benefits, for all members.
void PayMilestones(Call& call, const Value& event, const Value& season)
{
    const Value way = FactionWay(call, event);
    if (!way || !Club(call.player)) return;
    ValueList rewards;
    const int64_t reached = ReachedBy(StarsOf(call, event, season), way["A2"]);
    for (int64_t next = AmountIn(season, "paid"); next < reached; ++next)
        for (const std::string& part : Split(way["A3"][int(next)].Text(), ';'))
            if (!part.empty() && !call.content.Row("FactionQoLBenefit", part)) rewards.push_back(part);
    if (reached > AmountIn(season, "paid")) season.Set("paid", reached);
    MailPrizes(call, "BOSS_MILESTONE_MAIL", "FactionBossReward", rewards, {NameOfBoss(call, event)});
}

// What the player has done in this event. That of the event before is settled first; its rank goes on to strengthen his feuds, and its
// score stands in its ranking.
Value SeasonOf(Call& call, const Value& event)
{
    Value season = MapIn(call.player, "boss_season");
    if (season.IsNull() || season["id"] != event["ID"]) {
        Value last = season.IsNull() ? Value() : FindEvent(call, season["id"].Text());
        if (!last && !season.IsNull() && season.Contains("event")) last = season["event"]; // after weeks it is in no calendar any more
        const Value before = EventBefore(call, event);
        if (last) PayRank(call, last, season);
        if (last) PayMilestones(call, last, season);
        const bool isBefore = last && before && last["ID"] == before["ID"];
        season = ValueMap{{"id", event["ID"]}, {"scouts", ValueMap{}}, {"battles", 0}, {"score", 0}, {"paid", 0},
            {"rank_before", isBefore ? AmountIn(season, "rank") : 0}, {"score_before", isBefore ? AmountIn(season, "score") : 0},
            {"fellows_before", isBefore ? FellowsIn(season) : ValueMap()}};
        call.player.Set("boss_season", season);
    }
    season.Set("event", event);
    PayRank(call, event, season);
    return season;
}

ValueList BenefitsOf(const Call& call)
{
    ValueList ids;
    const Value event = RunningBossEvent(call), way = event ? FactionWay(call, event) : Value();
    if (!way || !Club(call.player)) return ids;
    const Value season = MapIn(call.player, "boss_season");
    const int reached = ReachedBy(StarsOf(call, event, season && season["id"] == event["ID"] ? season : Value(ValueMap{})), way["A2"]);
    for (int i = 0; i < reached; ++i)
        for (const std::string& part : Split(way["A3"][i].Text(), ';'))
            if (call.content.Row("FactionQoLBenefit", part)) ids.push_back(part);
    return ids;
}

void SendBoosts(Call& call)
{
    const Value event = RunningBossEvent(call), season = event ? SeasonOf(call, event) : Value();
    const Value before = event ? EventBefore(call, event) : Value();
    const Value prize = before ? PrizeOf(call, before, int(AmountIn(season, "rank_before"))) : Value();
    call.Send(Message::GET_FACTION_FEUD_BOOSTS,
        ValueMap{{"qol_boost", BenefitsOf(call)}, {"lb_boost", prize && prize.Contains("A3") ? prize["A3"].Text() : ""}});
}

// ---- Scouting: a mission for each day that it touches

struct Mission {
    std::string id;
    int64_t begin = 0, end = 0;
};
std::vector<Mission> MissionsOf(const Value& event)
{
    const int64_t begin = SecondsOf(event["Scouting"]), end = SecondsOf(event["ScoutingEnd"]);
    std::vector<Mission> missions;
    for (const Value& id : event["ScoutMissions"].List()) {
        const int64_t start = missions.empty() ? begin : missions.back().end;
        missions.push_back({id.Text(), start, std::min(end, (start / kSecondsPerDay + 1) * kSecondsPerDay)});
    }
    return missions;
}

constexpr const char *kLeastTalent = "E2", *kMostTalent = "E3"; // in the table "Wrestler"

// About what the game counts: it adds the moves.
int64_t TalentOf(const Value& row, double growth)
{
    constexpr int64_t kBase = 414, kMoves = 40;
    const int64_t least = AmountIn(row, kLeastTalent);
    return kBase + kMoves + least + int64_t(growth * double(AmountIn(row, kMostTalent) - least));
}

struct Scout {
    int64_t time = 0, talent = 0;
    std::string superstar; // short id
};
// Most mates send somebody, each when it suits him, and the better ones a better one.
std::optional<Scout> ScoutOf(const Call& call, const Person& mate, const Mission& mission)
{
    const uint64_t number = uint64_t(mate.number), seed = Fate(mission.id, OfScouts, uint64_t(mission.begin));
    if (Luck(seed, number, OfScouts) > 0.55 + 0.4 * mate.Ability()) return std::nullopt;
    const ValueList& cast = call.content.Table("Wrestler").List();
    std::vector<Value> offered;
    constexpr int kOffered = 5;
    for (uint64_t i = 0; i < kOffered; ++i) offered.push_back(cast[Fate(seed, number, OfScoutsChoice + i) % cast.size()]);
    std::ranges::sort(offered, {}, [](const Value& row) { return AmountIn(row, kLeastTalent); });
    const Value& row = offered[size_t(mate.Ability() * kOffered)];
    return Scout{mission.begin + int64_t(Luck(seed, number, OfScoutsTime) * 0.9 * double(mission.end - mission.begin)),
        TalentOf(row, mate.Ability()), row["ID"].Text()};
}

// By who has sent them; whoever has left since is among them. On most days the last milestone waits for the player: mates who would
// reach it alone stay at home.
std::map<std::string, Scout> ScoutsOf(const Call& call, const Mission& mission)
{
    const Club club(call.player);
    std::vector<std::pair<std::string, Scout>> all;
    for (const Person& mate : club.Members())
        if (const std::optional<Scout> scout = ScoutOf(call, mate, mission)) all.emplace_back(mate.Id(), *scout);
    for (const auto& [mate, left] : club.Former())
        if (const std::optional<Scout> scout = ScoutOf(call, mate, mission); scout && scout->time <= left)
            all.emplace_back(mate.Id(), *scout);
    std::ranges::sort(all, {}, [](const auto& each) { return each.second.time; });
    const Value way = call.content.Row("ScoutMission", mission.id);
    const uint64_t roll = Fate(mission.id, OfGap, uint64_t(mission.begin));
    const int64_t gap = roll % 5 == 0 ? 0 : 200 + int64_t(roll % 300); // less than anybody's talent
    const int64_t most = way && way["A0"].Count() > 0 ? way["A0"][way["A0"].Count() - 1].To<int64_t>() - gap : 0;
    std::map<std::string, Scout> scouts;
    int64_t sum = 0;
    for (const auto& [id, scout] : all) {
        if (scout.time > NowSeconds() || (gap > 0 && sum + scout.talent > most)) continue;
        sum += scout.talent;
        scouts.emplace(id, scout);
    }
    return scouts;
}

// The player's own, as he is now.
std::optional<Scout> OwnScout(const Call& call, const Value& season, const Mission& mission)
{
    const Value* sent = season["scouts"].Find(mission.id);
    if (!sent) return std::nullopt;
    for (const Value& superstar : call.player["superstars"].List())
        if (superstar["UniqueID"] == *sent) {
            const BattleServer::Fighter fighter = FighterOf(call, superstar);
            return Scout{0, fighter.talent, fighter.id};
        }
    return std::nullopt;
}

int64_t TalentOf(const Call& call, const Value& season, const Mission& mission)
{
    const std::optional<Scout> own = OwnScout(call, season, mission);
    int64_t sum = own ? own->talent : 0;
    for (const auto& [id, scout] : ScoutsOf(call, mission)) sum += scout.talent;
    return sum;
}

// That of today, the last one once scouting is over; -1 without any.
int Today(const std::vector<Mission>& missions)
{
    int today = int(missions.size()) - 1;
    while (today > 0 && NowSeconds() < missions[size_t(today)].begin) --today;
    return today;
}

void SendMissions(Call& call)
{
    const Value event = RunningBossEvent(call);
    if (!event || !Club(call.player)) return call.Refuse(Message::GET_SCOUT_MISSION_DATA, kCannotScout);
    const Value season = SeasonOf(call, event);
    const std::vector<Mission> missions = MissionsOf(event);
    const int today = Today(missions);
    const Value reply = ValueMap{{"current_day", today + 1}, {"end_time", today < 0 ? 0 : missions[size_t(today)].end}};
    for (int day = 0; day <= today; ++day) {
        const Mission& mission = missions[size_t(day)];
        const std::optional<Scout> own = OwnScout(call, season, mission);
        reply.Set(mission.id, ValueMap{{"total_talent", TalentOf(call, season, mission)}, {"ss_id", own ? own->superstar : ""}});
    }
    call.Send(Message::GET_SCOUT_MISSION_DATA, reply);
}

void SendScouts(Call& call)
{
    const Value event = RunningBossEvent(call);
    const std::vector<Mission> missions = event ? MissionsOf(event) : std::vector<Mission>();
    const int64_t day = call.Int("ms_idx");
    if (day < 0 || day > Today(missions)) return call.Refuse(Message::GET_SCOUT_MISSION_PARTICIPANT, kCannotScout);
    const Value reply = ValueMap{};
    const auto tell = [&](const std::string& id, const Scout& scout) {
        reply.Set(id, ValueMap{{"talent", scout.talent}, {"ss_id", scout.superstar}});
    };
    for (const auto& [id, scout] : ScoutsOf(call, missions[size_t(day)])) tell(id, scout);
    if (const auto own = OwnScout(call, SeasonOf(call, event), missions[size_t(day)])) tell(call.player["id"].Text(), *own);
    call.Send(Message::GET_SCOUT_MISSION_PARTICIPANT, reply);
}

// "group:Color_Red,gender:1"
bool MayScout(const Call& call, const Value& superstar, const std::string& needed)
{
    const Value row = RowOf(call, superstar);
    for (const std::string& part : Split(needed, ',')) {
        const std::string value = part.substr(part.find(':') + 1);
        const bool fits = part.starts_with("gender:")
                              ? call.content.Row("SSGroup", row["E8"].Text())["Gt"].To<std::string>() == value
                              : std::ranges::any_of(std::array{"A1", "A2", "A3", "E8", "ID"},
                                    [&](const char* column) { return row.Contains(column) && row[column].Text() == value; });
        if (!part.empty() && !fits) return false;
    }
    return true;
}

void SendScout(Call& call)
{
    const Value event = RunningBossEvent(call), superstar = OwnSuperstar(call, call.Text("ss_id"));
    const std::vector<Mission> missions = event ? MissionsOf(event) : std::vector<Mission>();
    const int today = Today(missions);
    const bool isOpen = today >= 0 && NowSeconds() >= missions[size_t(today)].begin && NowSeconds() < missions[size_t(today)].end;
    const Value row = isOpen ? call.content.Row("ScoutMission", missions[size_t(today)].id) : Value();
    if (!superstar || !Club(call.player) || !row || !MayScout(call, superstar, row.Contains("A2") ? row["A2"].Text() : ""))
        return call.Refuse(Message::SCOUT_MISSION_SET_WRESTLER, kCannotScout);
    const Mission& mission = missions[size_t(today)];
    const Value season = SeasonOf(call, event);
    season["scouts"].Set(mission.id, superstar["UniqueID"]);
    const int64_t own = OwnScout(call, season, mission)->talent;
    const auto others = ScoutsOf(call, mission);
    call.Send(
        Message::SCOUT_MISSION_SET_WRESTLER, 1 + std::ranges::count_if(others, [&](const auto& each) { return each.second.talent > own; }));
    call.Send(Message::UPDATE_SCOUT_MISSION_PROGRESS, mission.id, TalentOf(call, season, mission));
}

// Whenever somebody may have sent one, the player hears of it.
Habit Scouting(const Call& call)
{
    const Value event = RunningBossEvent(call);
    const bool isOn = event && NowSeconds() >= SecondsOf(event["Scouting"]) && NowSeconds() < SecondsOf(event["ScoutingEnd"]);
    const Club club(call.player);
    if (!isOn || !club) return {.crowd = {.count = 0}};
    return {.seed = Fate(event["ID"].Text(), OfScouts), .crowd = club.People(), .every = 900};
}
void TellOfScouts(Call& call, const Act&)
{
    const Value event = RunningBossEvent(call);
    if (!event) return;
    const std::vector<Mission> missions = MissionsOf(event);
    if (const int today = Today(missions); today >= 0)
        call.Send(Message::UPDATE_SCOUT_MISSION_PROGRESS, missions[size_t(today)].id,
            TalentOf(call, SeasonOf(call, event), missions[size_t(today)]));
}

// ---- The event

// For the event that runs: the next boss asks anew.
void SetLineup(Call& call)
{
    call.player.Set("boss_lineup", call.Text("wrestler_ids"));
    call.player.Set("boss_lineup_at", NowSeconds());
}

std::string LineupFor(const Call& call, const Value& event)
{
    const bool isForThis =
        event && call.player.Contains("boss_lineup") && AmountIn(call.player, "boss_lineup_at") >= SecondsOf(event["Quests"]);
    return isForThis ? call.player["boss_lineup"].Text() : "[]";
}

void SendPlayerData(Call& call)
{
    const auto levels = [&](const std::string& key) { return call.player.Contains(key) ? call.player[key] : Value(ValueList{0, 0, 0, 0}); };
    const Value event = RunningBossEvent(call), boss = event ? call.content.Row("Boss", event["Bosses"][0].Text()) : Value();
    call.Send(Message::GET_PLAYER_FACTION_BOSS_DATA,
        ValueMap{{"lineup", LineupFor(call, event)}, {"region", "EU"}, {"hb", levels("boss_levels")},
            {"OTR", levels(boss ? PaidLevelsOf(boss) : "")}, {"unlocked", bool(Club(call.player))}, {"private_ip", ""}});
}

void SendEvent(Call& call)
{
    SendPlayerData(call); // first: what is unlocked decides what the game does with the event
    const Value event = RunningBossEvent(call);
    if (!event || !Club(call.player)) return;
    SeasonOf(call, event);
    const Value before = EventBefore(call, event);
    const auto listOf = [](const Value& row, const char* column) { return row && row.Contains(column) ? row[column] : Value(ValueList{}); };
    const int64_t battleEnd = SecondsOf(event["BattleEnd"]);
    call.Send(Message::GET_BOSS_EVENT,
        ValueMap{{"ID", event["ID"]}, {"a0", listOf(event, "Bosses")}, {"a1", SecondsOf(event["Quests"])},
            {"a2", SecondsOf(event["QuestsEnd"])}, {"a3", SecondsOf(event["Scouting"])}, {"a4", SecondsOf(event["ScoutingEnd"])},
            {"a5", SecondsOf(event["Battle"])}, {"a6", battleEnd}, {"b1", SecondsOf(event["End"]) - battleEnd},
            {"a7", listOf(event, "ScoutMissions")}, {"a8", 0}, {"b2", listOf(event, "Leaderboards")}, {"a9", event["PersonalMilestones"]},
            {"a10", listOf(event, "FactionMilestones")}, {"pID", before ? before["ID"].Text() : ""},
            {"pb2", listOf(before, "Leaderboards")}});
}

void SendMilestones(Call& call)
{
    const Value event = RunningBossEvent(call), way = event ? FactionWay(call, event) : Value();
    if (!way) return call.Refuse(Message::GET_FACTION_QOL, Refusal::NOTFOUND);
    const Value season = SeasonOf(call, event);
    PayMilestones(call, event, season);
    call.Send(Message::GET_FACTION_QOL,
        ValueMap{{"personal_qol_progress", ValueMap{{"boss_battle_number", season["battles"]}}},
            {"faction_qol_progress", ValueMap{{"last_claimed_point", season["paid"]}, {"fbs", StarsOf(call, event, season)},
                                         {"faction_qol_milestone_id", way["ID"]}}}});
}

// The stars that mates have won, and what they bring. The game asks only once.
Habit Fighting(const Call& call)
{
    const Value event = RunningBossEvent(call);
    const Club club(call.player);
    if (!event || !club || NowSeconds() < SecondsOf(event["Battle"])) return {.crowd = {.count = 0}};
    return {.seed = Fate(event["ID"].Text(), OfStars), .crowd = club.People()};
}
void TellOfStars(Call& call, const Act& act)
{
    const Value event = RunningBossEvent(call), way = event ? FactionWay(call, event) : Value();
    if (!way) return;
    const Value season = SeasonOf(call, event);
    const int64_t before = AmountIn(season, "told_stars"), stars = StarsOf(call, event, season);
    if (stars == before) return;
    season.Set("told_stars", stars);
    call.Send(Message::GET_FACTION_MILESTONE_QOL, event["ID"], way["ID"], std::to_string(stars), Person(act.who).Id());
    if (ReachedBy(stars, way["A2"]) == ReachedBy(before, way["A2"])) return;
    PayMilestones(call, event, season);
    SendBoosts(call);
}

// ---- Ranks

void SendRankings(Call& call)
{
    const Value event = FindEvent(call, call.Text("event_id"));
    const Club club(call.player);
    if (!event || !club) return call.Refuse(Message::GET_FACTION_BOSS_LEADERBOARD, Refusal::NOTFOUND);
    const Value running = RunningBossEvent(call), season = running ? SeasonOf(call, running) : Value();
    const Value before = running ? EventBefore(call, running) : Value();
    const bool isRunning = season && running["ID"] == event["ID"], isBefore = season && before && before["ID"] == event["ID"];
    const int64_t own = isRunning ? AmountIn(season, "score") : isBefore ? AmountIn(season, "score_before") : 0;
    const ValueMap fellows = isRunning ? FellowsIn(season) : isBefore ? FellowsIn(season, "fellows_before") : ValueMap();
    const Standing scores = Scores(call, event);
    ValueList factions, members;
    const auto add = [&](int number, int rank, int64_t points) {
        const bool isOwn = number == club.Base().number;
        const Faction faction(number);
        factions.push_back(ValueMap{{"id", isOwn ? club.Id() : faction.Id()}, {"name", isOwn ? club.Name() : faction.Name()},
            {"rank", rank}, {"symbol", club.EmblemOf(faction)}, {"level", isOwn ? FactionLevelOf(call) : Club::UsualLevelOf(faction)},
            {"memberCount", isOwn ? int(club.Members().size()) + 1 : faction.Size()}, {"score", points}});
    };
    const Ladder ladder = scores.Factions(own + SumOf(fellows, club));
    const std::vector<Ladder::Place> places = ladder.Top(Faction::kAll);
    for (int rank = 1; rank <= int(places.size()); ++rank)
        if (rank <= kShownRanks || rank == ladder.OwnRank()) add(places[size_t(rank - 1)].who, rank, places[size_t(rank - 1)].points);
    for (const Ladder::Place& place : scores.Members(own).Top(Faction::kPlaces + 1)) {
        const bool isPlayer = place.who == Ladder::kPlayer;
        if (!isPlayer && !club.Has(place.who)) continue;
        const Person person(isPlayer ? Person::kNobody : place.who);
        const Value* more = isPlayer ? nullptr : fellows.Find(person.Id());
        members.push_back(ValueMap{{"id", isPlayer ? call.player["id"].Text() : person.Id()},
            {"name", isPlayer ? call.player["name"].Text() : person.Name()}, {"role", isPlayer ? club.OwnRole() : club.RoleOf(place.who)},
            {"score", place.points + (more ? more->To<int64_t>() : 0)}});
    }
    std::ranges::stable_sort(members, std::greater(), [](const Value& member) { return AmountIn(member, "score"); });
    for (size_t i = 0; i < members.size(); ++i) members[i].Set("rank", int(i) + 1);
    call.Send(Message::GET_FACTION_BOSS_LEADERBOARD, ValueMap{{"external_lb", factions}, {"internal_lb", members}});
}

// ---- Boss breakers

Value BreakersOf(const Value& superstar) // [{"ID", "level"}]
{
    const Value all = superstar.Contains("BB") ? Json::Parse(superstar["BB"].Text()) : Value();
    return all.IsList() ? all : Value(ValueList{});
}
// What costs nothing is known from the start.
int64_t LevelOf(const Value& superstar, const Value& breaker)
{
    for (const Value& known : BreakersOf(superstar).List())
        if (known["ID"] == breaker["ID"]) return AmountIn(known, "level");
    const bool asksForNothing = breaker["F"].Count() == 0 || AmountIn(breaker["F"][0], "G1") == 0;
    return breaker["E"][0].To<int64_t>() == 0 && asksForNothing ? 1 : 0;
}

bool MeetsRequirement(const Call& call, const Value& superstar, const Value& breaker, int64_t level)
{
    enum { Stars = 1, AllBreakers = 2 };
    if (level >= breaker["F"].Count()) return true;
    const Value needed = breaker["F"][int(level)], row = RowOf(call, superstar);
    const int64_t kind = AmountIn(needed, "G1"), value = AmountIn(needed, "G2");
    if (kind == Stars) {
        static constexpr std::string_view kTiers[] = {"Bronze", "Silver", "Gold"};
        const auto tier = std::ranges::find(kTiers, row["E9"].Text()) - std::begin(kTiers);
        return (AmountIn(row, "A0") - 1) * std::ssize(kTiers) + tier >= value;
    }
    for (const Value& other : call.content.Table("BossBreaker").List())
        if (kind == AllBreakers && other["ID"] != breaker["ID"] && AmountIn(other, "A") == AmountIn(breaker, "A") &&
            LevelOf(superstar, other) < value)
            return false;
    return true;
}

constexpr const char* kStyles[] = {"Focused", "Chaotic", "Aggressive", "Defensive"};

// The one of the request, if this superstar can learn it.
Value FindBreaker(const Call& call, const Value& superstar)
{
    const Value breaker = call.content.Row("BossBreaker", call.Text("bb_id"));
    if (!breaker || !superstar) return {};
    const std::string style = call.content.Row("SSGroup", RowOf(call, superstar)["E8"].Text())["C6"].Text();
    return kStyles[AmountIn(breaker, "A") % std::ssize(kStyles)] == style ? breaker : Value();
}

void UpgradeBreaker(Call& call)
{
    const Value superstar = OwnSuperstar(call, call.Text("ss_id")), breaker = FindBreaker(call, superstar);
    if (!breaker) return call.Refuse(Message::UPGRADE_BOSS_BREAKER, Refusal::NOTFOUND);
    const int64_t level = LevelOf(superstar, breaker);
    if (level >= breaker["E"].Count()) return call.Refuse(Message::UPGRADE_BOSS_BREAKER, Refusal::ALREADYATMAXLEVEL);
    if (!MeetsRequirement(call, superstar, breaker, level)) return call.Refuse(Message::UPGRADE_BOSS_BREAKER, Refusal::NOTREADY);
    const Value currency = call.content.Row("MiscParams", std::string(kStyles[AmountIn(breaker, "A")]) + "CurrencyID");
    if (!call.Pay(currency["Value"].Text(), breaker["E"][int(level)].To<int64_t>()))
        return call.Refuse(Message::UPGRADE_BOSS_BREAKER, Refusal::INSUFFICIENTFUNDS);
    const Value known = BreakersOf(superstar);
    known.List().RemoveIf([&](const Value& each) { return each["ID"] == breaker["ID"]; });
    known.List().push_back(ValueMap{{"ID", breaker["ID"]}, {"level", level + 1}});
    superstar.Set("BB", Json::Write(known));
    call.Send(Message::UPGRADE_BOSS_BREAKER, ValueMap{{"ID", breaker["ID"]}, {"level", level + 1}, {"ss_id", call.Text("ss_id")}});
}

void EquipBreaker(Call& call)
{
    const Value superstar = OwnSuperstar(call, call.Text("ss_id")), breaker = FindBreaker(call, superstar);
    if (!breaker || LevelOf(superstar, breaker) == 0) return call.Refuse(Message::EQUIP_BOSS_BREAKER, Refusal::NOTOWNED);
    superstar.Set("BBEquip", breaker["ID"]);
    call.Send(Message::EQUIP_BOSS_BREAKER, ValueMap{{"BBEquip", breaker["ID"]}, {"ss_id", call.Text("ss_id")}});
}

const Answer kAnswers[] = {
    {"POST lk_faction_boss/get_active_boss_event/", SendEvent},
    {"POST lk_faction_boss/get_player_faction_boss_data/", SendPlayerData},
    {"POST lk_faction_boss/set_lineup/", SetLineup},
    {"POST lk_faction_boss/get_event_scout_mission_data/", SendMissions},
    {"POST lk_faction_boss/get_scout_mission_participant_data/", SendScouts},
    {"POST lk_faction_boss/scout_mission_set_wrestler/", SendScout},
    {"POST lk_faction_boss/get_leaderboards/", SendRankings},
    {"POST lk_faction_boss/get_qol_progress/", SendMilestones},
    {"POST lk_faction_boss/get_boosts/", SendBoosts},
    {"POST lk_superstars/superstar/upgrade_boss_breaker/", UpgradeBreaker},
    {"POST lk_superstars/superstar/equip_boss_breaker/", EquipBreaker},
};
const Doing kDoings[] = {{Scouting, TellOfScouts, Doing::Pace::OnTheWay}, {Fighting, TellOfStars, Doing::Pace::OnTheWay}};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
extern const Doings kBossScoutDoings = kDoings;

// ---- For other features

Value RunningBossEvent(const Call& call) { return RunningWeeks::RowAt(call.content, "BossEvents", "Quests", "End", NowSeconds()); }

void EndBossBattle(Call& call)
{
    const Value season = MapIn(call.player, "boss_season"), event = MapIn(season, "event");
    if (!event || TimeOfPlay(call) < SecondsOf(event["BattleEnd"])) return;
    PayRank(call, event, season);
    PayMilestones(call, event, season);
}

void LeaveBossBattle(Call& call)
{
    const Value season = MapIn(call.player, "boss_season");
    if (!season) return;
    if (const Value event = MapIn(season, "event")) PayMilestones(call, event, season);
    season.Set(kLeft, call.player["faction"]);
}

std::string PaidLevelsOf(const Value& boss) { return "boss_prizes_" + boss["A0"].Text(); }

void CountBossBattle(Call& call, int64_t score)
{
    const Value event = RunningBossEvent(call), battle = MapIn(call.player, "battle");
    // What has begun in time counts, however long it takes.
    const int64_t began = battle && battle.Contains("began") ? AmountIn(battle, "began") : NowSeconds();
    const bool isFought = event && began >= SecondsOf(event["Battle"]) && began < SecondsOf(event["BattleEnd"]);
    const Club club = FactionInBattle(call); // he may have been shown the door meanwhile
    if (!isFought || !club) return;
    const Value season = SeasonOf(call, event);
    const int64_t stars = OwnStars(call, event, season);
    AddTo(season, "battles", 1);
    AddTo(season, "score", score);
    if (!season.Contains("fellows")) season.Set("fellows", ValueMap());
    const Value team = battle && battle.Contains("battle_data") ? Json::Parse(battle["battle_data"].Text()) : Value();
    for (const auto& [id, lineup] : team.IsMap() ? team.Map() : ValueMap())
        if (club.Has(Person::Find(id).number)) AddTo(season["fellows"], id, score);
    if (const auto coins = int64_t(BossBenefit(call, "BossShopCurrency"))) call.Give("BossShopCurrency", coins);
    call.Send(Message::GET_PERSONAL_MILESTONE_QOL, event["ID"], season["battles"].To<std::string>());
    if (OwnStars(call, event, season) == stars || !Club(call.player)) return;
    PayMilestones(call, event, season);
    call.Send(Message::GET_FACTION_MILESTONE_QOL, event["ID"], FactionWay(call, event)["ID"], std::to_string(StarsOf(call, event, season)),
        call.player["id"]);
    SendBoosts(call);
}

double BossBenefit(const Call& call, const std::string& type)
{
    double sum = 0;
    for (const Value& id : BenefitsOf(call))
        if (const Value row = call.content.Row("FactionQoLBenefit", id.Text()); row["A0"].Text() == type) sum += row["A1"].To<double>();
    return sum;
}

bool WaitsForBoss(const Call& call, const Value& superstar)
{
    for (const Value& id : Json::Parse(LineupFor(call, RunningBossEvent(call))).List())
        if (const Value own = OwnSuperstar(call, id.Text()); own && own["UniqueID"] == superstar["UniqueID"]) return true;
    return false;
}
