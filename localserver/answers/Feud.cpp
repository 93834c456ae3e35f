#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "localserver/Answers.h"
#include "localserver/battle/Fighter.h"
#include "localserver/BossScouts.h"
#include "localserver/FeudBrawl.h"
#include "localserver/Feuds.h"
#include "localserver/Mailbag.h"
#include "localserver/Outings.h"
#include "localserver/people/Club.h"
#include "localserver/people/Life.h"
#include "localserver/people/Lineup.h"
#include "localserver/people/Talk.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ctime>
#include <map>

// Feuds: teams, ranks and prizes. What happens in a brawl: FeudBrawl.h.
namespace {

constexpr size_t kTeam = 5;
constexpr int kGoodDay = 1500, kEmblems = 6;

enum About : uint64_t { OfMates = 701, OfSearch };

// The players' time runs on the server's clock. In tests the game steps through time, and the server goes along.
int64_t NowInFeud()
{
    if (!Clock::IsStepped()) return NowSeconds();
    return Clock::DeviceMicroseconds() / 1000000 + HoursAhead() * 3600ll - ClockAt::SecondsBack();
}

// ---- Which one

struct Feud {
    std::string id;
    int64_t prep = 0, start = 0, end = 0, length = 0; // of a brawl
    Value row;

    explicit operator bool() const { return !id.empty(); }
    Race AsRace() const { return {Fate(id, 0), start, end, kGoodDay, 10}; }
};

Feud ReadFeud(const Value& row)
{
    const auto at = [&](const char* column) { return RunningWeeks::SecondsOf(row[column]); };
    return {row["FactionWarID"].Text(), at("PrepTime"), at("StartTime"), at("EndTime"), AmountIn(row, "WarTimer") * 60, row};
}
template <class P>
Feud FindFeud(const Call& call, P fits)
{
    Feud found;
    for (const Value& row : call.content.Table("FactionWars").List())
        if (const Feud feud = ReadFeud(row); fits(feud)) found = feud; // the last of them
    return found;
}
Feud RunningFeud(const Call& call, int64_t now)
{
    return FindFeud(call, [&](const Feud& feud) { return feud.prep <= now && now < feud.end; });
}
Feud EndedFeud(const Call& call, int64_t now)
{
    return FindFeud(call, [&](const Feud& feud) { return feud.end <= now; });
}
Feud FeudOf(const Call& call, const std::string& id)
{
    return FindFeud(call, [&](const Feud& feud) { return feud.id == id; });
}

// ---- What is kept

// {"id", "count": of brawls, "score": the player's, "fellows": what others have won beside him, "rivals": and what against him,
// "brawl": the present one, "last"}
Value KeptOf(const Call& call) { return MapIn(call.player, "feud"); }

// What brawls have brought to everybody but the player.
void AddScores(const Value& scores, const Value& brawl, const Brawl& played)
{
    for (const BrawlMember& member : played.sides[0])
        if (!member.IsPlayer()) AddTo(scores["fellows"], member.id, member.score);
    for (const BrawlMember& member : played.sides[1]) AddTo(scores["rivals"], brawl["rival"].To<std::string>(), member.score);
}

// Of that feud, the last one included: {"faction", "score", "fellows", "rivals"}, with the brawl that is on. Null when he has had no part
// in it.
Value ScoresIn(const Call& call, const Feud& feud, int64_t now)
{
    const auto copy = [](const Value& from, const Value& faction) {
        const ValueMap fellows = from["fellows"].Map(), rivals = from.Contains("rivals") ? from["rivals"].Map() : ValueMap();
        return Value(ValueMap{{"faction", faction}, {"score", from["score"]}, {"fellows", fellows}, {"rivals", rivals}});
    };
    if (const Value kept = KeptOf(call); kept && kept["id"].Text() == feud.id) {
        const Value scores = copy(kept, kept["faction"]), brawl = kept["brawl"];
        if (brawl && now >= AmountIn(brawl, "begin")) AddScores(scores, brawl, PlayBrawl(call, brawl, now));
        return scores;
    }
    const Value last = MapIn(call.player, "last_feud");
    const bool isLast = last && last.Contains("scores") && last["id"].Text() == feud.id;
    return isLast ? copy(last["scores"], last["faction"]) : Value();
}
int64_t ScoreOfFellows(const Value& kept)
{
    int64_t score = 0;
    for (const auto& [who, points] : kept["fellows"].Map()) score += points.To<int64_t>();
    return score;
}

void EndBrawl(Call& call, const Value& kept)
{
    const Value brawl = kept["brawl"];
    const Brawl played = PlayBrawl(call, brawl, AmountIn(brawl, "end"));
    brawl.Set("end", played.end);
    if (!kept.Contains("rivals")) kept.Set("rivals", ValueMap());
    AddScores(kept, brawl, played);
    kept.Set("last", brawl);
    kept.Set("brawl", nullptr);
}

// The ranks of factions at a moment, each with what brawls have brought it. The player's points stay with whom he has won them for.
Ladder FactionsIn(const Call& call, const Feud& feud, int64_t now)
{
    std::map<int, int64_t> more;
    if (const Value scores = ScoresIn(call, feud, now)) {
        const Faction faction = Faction::Find(scores["faction"].Text());
        more[faction.number == Faction::kNone ? Faction::kReserve : faction.number] = AmountIn(scores, "score") + ScoreOfFellows(scores);
        for (const auto& [rival, points] : scores["rivals"].Map()) more[std::stoi(rival)] += points.To<int64_t>();
    }
    return Ladder::OfFactions(feud.AsRace(), now, Club(call.player).PlaceIn(feud.AsRace(), now, 0), more);
}
int64_t PointsIn(const Ladder& ladder, int faction)
{
    for (const Ladder::Place& place : ladder.Top(Faction::kAll))
        if (place.who == faction) return place.points;
    return 0;
}

Value TierOf(const Call& call, const Feud& feud, int rank)
{
    Value reached;
    for (const Value& tier : call.content.Table("FactionWarsLeaderboards").List())
        if (feud.row.Contains("LeaderboardID") && tier["LeaderboardID"] == feud.row["LeaderboardID"] &&
            rank >= AmountIn(tier, "MinimumRank"))
            reached = tier;
    return reached;
}

// Who has taken part, and is still there, shares in what his faction wins.
ValueList PrizesOf(const Value& tier, int64_t ownScore)
{
    ValueList rewards;
    if (!tier || ownScore <= 0) return rewards;
    const std::string text = tier["TierSeasonEndReward"].Text();
    for (size_t at = 0; at < text.size();) {
        const size_t next = std::min(text.find(';', at), text.size());
        rewards.push_back(text.substr(at, next - at));
        at = next + 1;
    }
    return rewards;
}

void EndFeud(Call& call, const Value& kept)
{
    if (kept["brawl"]) EndBrawl(call, kept);
    Feud feud = FeudOf(call, kept["id"].Text());
    if (!feud && kept.Contains("row")) feud = ReadFeud(kept["row"]); // after weeks it is in no calendar any more
    if (!feud || kept.Contains("rank")) return;
    if (const Club club(call.player); !club || club.Id() != kept["faction"].Text()) return kept.Set("rank", 0);
    const int rank = FactionsIn(call, feud, feud.end).OwnRank();
    kept.Set("rank", rank);
    GatherForNextTier(call, "FactionFeudEnd", rank);
    const Value tier = TierOf(call, feud, rank);
    call.player.Set("last_feud", ValueMap{{"id", feud.id}, {"faction", kept["faction"]},
                                     {"scores", ValueMap{{"score", kept["score"]}, {"fellows", kept["fellows"]},
                                                    {"rivals", kept.Contains("rivals") ? kept["rivals"] : Value(ValueMap())}}},
                                     {"rank", rank}, {"score", AmountIn(kept, "score") + ScoreOfFellows(kept)},
                                     {"trophy", tier && tier.Contains("TrophyReward") ? tier["TrophyReward"] : Value("")}});
    const ValueList rewards = PrizesOf(tier, AmountIn(kept, "score"));
    if (rewards.empty()) return;
    SendMail(call, "FACTIONFEUD",
        ValueMap{{"src_name", "System"}, {"subject", "!!FF_MAIL"}, {"body", "!!FF_MAIL_OF"},
            {"custom_data",
                ValueMap{{"notify_id", "FactionFeudReward"}, {"rewards", rewards}, {"event_name", feud.row["Name"]}, {"rank", rank}}}});
}

// Brings the player's record up to this moment. Null between two feuds, and for whoever is in no faction.
Value UpdateKept(Call& call, const Feud& feud, int64_t now)
{
    const Club club(call.player);
    Value kept = KeptOf(call);
    const bool hasLeft = kept && (!club || kept["faction"].Text() != club.Id());
    if (hasLeft && kept["brawl"]) kept.Set("brawl", nullptr);
    if (kept && (!feud || kept["id"].Text() != feud.id)) EndFeud(call, kept);
    if (!feud || !club) return {};
    if (!kept || hasLeft || kept["id"].Text() != feud.id) { // in another faction he begins anew; its brawls need other ids
        const bool isSame = kept && kept["id"].Text() == feud.id;
        kept = ValueMap{{"id", feud.id}, {"faction", club.Id()}, {"count", isSame ? AmountIn(kept, "count") : 0}, {"score", 0},
            {"fellows", ValueMap()}, {"rivals", ValueMap()}, {"brawl", nullptr}, {"last", kept && !hasLeft ? kept["last"] : Value()},
            {"told", now}};
        call.player.Set("feud", kept);
    }
    kept.Set("row", feud.row);
    if (const Value brawl = kept["brawl"]; brawl && now >= AmountIn(brawl, "begin") && now >= PlayBrawl(call, brawl, now).end)
        EndBrawl(call, kept);
    return kept;
}

// ---- Teams

// In each team some are easier to beat than others.
Value Fellow(const Call& call, int who, size_t place)
{
    constexpr std::array kStrengths{Strength::Equal, Strength::Weaker, Strength::Equal, Strength::Stronger, Strength::Weaker};
    return ValueMap{{"who", who}, {"lineup", LineupOf(call, Person(who), int(kPlacesInFeud), kStrengths[place % kStrengths.size()])}};
}

// Who comes to the next team of the faction, the first of them before the player.
std::vector<int> MatesFor(const Call& call, const Feud& feud, int64_t count)
{
    std::vector<Person> members = Club(call.player).Members();
    std::ranges::sort(
        members, {}, [&](const Person& person) { return Fate(feud.id, OfMates, uint64_t(count * Person::kAll + person.number)); });
    std::vector<int> mates;
    for (const Person& person : members)
        if (mates.size() < kTeam - 1) mates.push_back(person.number);
    return mates;
}

Value PlayerInTeam(const Call& call)
{
    ValueList lineup;
    for (const Value& superstar : RecordsOfPlayer(call))
        if (superstar) lineup.push_back(ValueMap{{"ID", RowOf(call, superstar)["ID"]}, {"Level", LevelOf(call, superstar)}});
    return ValueMap{{"who", Person::kNobody}, {"lineup", lineup}};
}

// All that will happen to the team is settled when the player joins it: who comes when, whom they meet, and how long the search takes.
Value MakeBrawl(const Call& call, const Feud& feud, const Value& kept, int64_t now)
{
    const int64_t count = AmountIn(kept, "count");
    const uint64_t luck = Fate(feud.id, OfSearch, uint64_t(count));
    const Club club(call.player);
    Race race = feud.AsRace();
    race.seed += uint64_t(count) * kEmblems;
    const auto find = [&] { return RivalOf(club.Base(), race, club.PlaceIn(race, race.end, 0).points); };
    Faction rival = find();
    for (int i = 1; i < kEmblems && rival.number % kEmblems == club.Base().number % kEmblems; ++i) {
        ++race.seed; // one with another emblem
        rival = find();
    }
    ValueList own{PlayerInTeam(call)}, others, come{now};
    int64_t full = now;
    for (const int who : MatesFor(call, feud, count)) {
        own.push_back(Fellow(call, who, own.size()));
        if (own.size() > 2) full += 5 + int64_t(Fate(luck, uint64_t(who)) % 5);
        come.push_back(full);
    }
    for (size_t i = 0; i < own.size(); ++i) // a young faction may have few members
        others.push_back(Fellow(call, rival.First() + int((luck + i) % uint64_t(rival.Size())), i));
    full = std::max(full, feud.start + 5); // by then the game listens
    const int64_t begin = full + 5 + int64_t(luck % 16);
    return ValueMap{{"id", feud.id + "-" + std::to_string(count + 1)}, {"come", come}, {"full", full}, {"begin", begin},
        {"end", std::min(begin + feud.length, feud.end)}, {"rival", rival.number}, {"sides", ValueList{own, others}},
        {"lineup", LineupOfPlayer(call)}, {"deeds", ValueList()}};
}

std::string TeamId(const Value& brawl, size_t side) { return brawl["id"].Text() + (side == 0 ? ":own" : ":rival"); }

int64_t LevelOfFaction(const Call& call, const Faction& faction, bool isOwn)
{
    return isOwn ? FactionLevelOf(call) : Club::UsualLevelOf(faction);
}
int SizeOfFaction(const Call& call, const Faction& faction, bool isOwn)
{
    return isOwn ? int(Club(call.player).Members().size()) + 1 : faction.Size();
}

Value DescribeTeam(const Call& call, const Feud& feud, const Value& kept, const Value& brawl, Brawl& played, size_t side, bool isOn)
{
    const Club club(call.player);
    const Faction faction = side == 0 ? club.Base() : Faction(brawl["rival"].To<int>());
    const int64_t now = std::min(NowInFeud(), played.end);
    ValueList ids, names, scores, brawlScores;
    ValueMap lineups;
    const bool isExtra = isOn || side == 1; // the own faction's points of a past brawl are among the kept ones
    for (const BrawlMember& member : played.sides[side]) {
        const Race race = side == 0 ? club.PartOf(feud.AsRace(), member.who) : feud.AsRace();
        const int64_t before =
            member.IsPlayer() ? AmountIn(kept, "score") : PointsOf(member.who, race, now) + AmountIn(kept["fellows"], member.id);
        ids.push_back(member.id);
        names.push_back(member.name);
        scores.push_back(member.IsPlayer() ? before : before + (isExtra ? member.score : 0));
        brawlScores.push_back(member.score);
        ValueList records;
        if (member.IsPlayer()) records = RecordsOfPlayer(call);
        else
            for (const Value& fighter : member.lineup.List()) records.push_back(FullRecord(call, fighter));
        lineups.Set(member.id, records);
    }
    return ValueMap{{"team_id", TeamId(brawl, side)}, {"feud_id", feud.id}, {"brawl_id", brawl["id"]},
        {"syndicate_id", side == 0 ? club.Id() : faction.Id()}, {"syndicate_name", side == 0 ? club.Name() : faction.Name()},
        {"syndicate_symbol", side == 0 ? club.EmblemOf(faction) : Club::UsualEmblemOf(faction)},
        {"syndicate_level", LevelOfFaction(call, faction, side == 0)}, {"syndicate_member_count", SizeOfFaction(call, faction, side == 0)},
        {"opponent_id", NowInFeud() >= AmountIn(brawl, "begin") ? TeamId(brawl, 1 - side) : std::string()}, {"is_active", isOn},
        {"members", ids}, {"member_names", names}, {"user_scores", scores}, {"brawl_scores", brawlScores},
        {"faction_score", PointsIn(FactionsIn(call, feud, now), faction.number)}, {"matchmaker_ts", brawl["full"]}, {"team_data", lineups}};
}

Value DescribeProgress(const Value& brawl, const Brawl& played)
{
    const Value progress = ValueMap{{"start_ts", brawl["begin"]}};
    for (const std::vector<BrawlMember>& side : played.sides)
        for (const BrawlMember& member : side) {
            const Value entry = ValueMap{{"claimed", !member.claimedBy.empty()}, {"claimed_by", member.claimedBy},
                {"num_fights", member.fights.Count()}, {"fights_won", member.fights}};
            for (const BrawlFighter& fighter : member.fighters) entry.Set(fighter.id, ValueMap{{"health_pct", fighter.health}});
            progress.Set(member.id, entry);
        }
    return progress;
}

// Those who wait for others, with the player if he has joined them.
Value PendingTeam(const Call& call, const Feud& feud, const Value& kept, int64_t now)
{
    ValueMap waiting;
    const auto add = [&](const Value& member) {
        const int who = member["who"].To<int>();
        ValueList records;
        if (who == Person::kNobody) records = RecordsOfPlayer(call);
        else
            for (const Value& fighter : member["lineup"].List()) records.push_back(FullRecord(call, fighter));
        waiting.Set(who == Person::kNobody ? call.player["id"].Text() : Person(who).Id(), records);
    };
    if (const Value& brawl = kept["brawl"]) {
        for (int i = 0; i < brawl["come"].Count(); ++i)
            if (brawl["come"][i].To<int64_t>() <= now) add(brawl["sides"][0][i]);
    } else if (const std::vector<int> mates = MatesFor(call, feud, AmountIn(kept, "count")); !mates.empty()) {
        add(Fellow(call, mates[0], 1));
    }
    return waiting;
}

// ---- Rankings

Value FactionRow(const Call& call, int number, int rank, int64_t score)
{
    const Club club(call.player);
    const bool isOwn = club && club.Base().number == number;
    return ValueMap{{"name", isOwn ? club.Name() : Faction(number).Name()}, {"rank", rank},
        {"syndicate_symbol", club.EmblemOf(Faction(number))}, {"syndicate_level", LevelOfFaction(call, Faction(number), isOwn)},
        {"member_count", SizeOfFaction(call, Faction(number), isOwn)}, {"score", score}};
}

ValueList FactionRows(const Call& call, const Ladder& ladder, Value& own)
{
    constexpr int kShown = 100;
    const Club club(call.player);
    ValueList rows;
    int rank = 0;
    for (const Ladder::Place& place : ladder.Top(Faction::kAll)) {
        ++rank;
        const bool isOwn = club && place.who == club.Base().number;
        if (rank > kShown && !isOwn) continue;
        const Value row = FactionRow(call, place.who, rank, place.points);
        if (isOwn) own = row;
        if (rank <= kShown) rows.push_back(row);
    }
    return rows;
}

ValueList MemberRows(const Call& call, const Feud& feud, int64_t now)
{
    const Club club(call.player);
    const Value scores = ScoresIn(call, feud, now), kept = scores && scores["faction"].Text() == club.Id() ? scores : Value();
    const auto row = [&](const std::string& id, const std::string& name, int64_t score, const std::string& role, int level) {
        return ValueMap{{"id", id}, {"name", name}, {"level", level}, {"role", role}, {"score", score}, {"faction_id", club.Id()},
            {"faction_name", club.Name()}};
    };
    ValueList rows;
    if (!club) return rows;
    if (const int64_t own = kept ? AmountIn(kept, "score") : 0; own > 0)
        rows.push_back(row(call.player["id"].Text(), call.player["name"].Text(), own, club.OwnRole(), int(PlayerRankOf(call))));
    for (const Person& person : club.Members()) {
        const int64_t score =
            PointsOf(person.number, club.PartOf(feud.AsRace(), person.number), now) + (kept ? AmountIn(kept["fellows"], person.Id()) : 0);
        if (score > 0) rows.push_back(row(person.Id(), person.Name(), score, club.RoleOf(person.number), 4 + int(40 * person.Ability())));
    }
    std::ranges::stable_sort(rows, std::greater(), [](const Value& each) { return AmountIn(each, "score"); });
    for (size_t i = 0; i < rows.size(); ++i) rows[i].Set("rank", int(i) + 1);
    return rows;
}

void AddRankings(const Call& call, const Feud& feud, int64_t now, const Value& state)
{
    Value own = ValueMap();
    state.Set("feud_lb", FactionRows(call, FactionsIn(call, feud, now), own));
    state.Set("lb_placement", own);
    state.Set("user_lb", MemberRows(call, feud, now));
    state.Set("user_lb_rm", ValueList());
}

// How the last feud has ended, with the player's faction also when it stands further down.
void AddLastRankings(const Call& call, const Feud& last, const Value& state)
{
    Value own = ValueMap();
    ValueList factions = FactionRows(call, FactionsIn(call, last, last.end), own);
    if (own.size() > 0 && AmountIn(own, "rank") > factions.Count()) factions.push_back(own);
    state.Set("previous_feud_lb", factions);
    state.Set("previous_user_lb", MemberRows(call, last, last.end));
    const Value outcome = MapIn(call.player, "last_feud");
    const bool isKnown =
        outcome && outcome.Contains("scores") && outcome["id"].Text() == last.id && outcome["faction"].Text() == Club(call.player).Id();
    state.Set("previous_rewards",
        isKnown ? PrizesOf(TierOf(call, last, int(AmountIn(outcome, "rank"))), AmountIn(outcome["scores"], "score")) : ValueList());
}

void AddLastBrawl(const Call& call, const Value& kept, const Value& state)
{
    const Value past = kept["last"];
    const std::string id = past ? past["id"].Text() : "";
    const Feud feud = FeudOf(call, id.substr(0, id.rfind('-')));
    if (!feud) return;
    Brawl played = PlayBrawl(call, past, AmountIn(past, "end"));
    state.Set("previous_team", DescribeTeam(call, feud, kept, past, played, 0, false));
    state.Set("previous_op_team", DescribeTeam(call, feud, kept, past, played, 1, false));
}

// ---- The state, in which every answer but a few says all that holds now

Value StateOf(Call& call)
{
    const int64_t now = NowInFeud();
    const Feud feud = RunningFeud(call, now), last = EndedFeud(call, now);
    const Value kept = UpdateKept(call, feud, now);
    const Value state = ValueMap{{"private_ip", "10.0.0.1:443"}, {"isUnderMaintenance", false}, {"current_team", ValueMap()},
        {"opponent_team", ValueMap()}, {"pending_team", nullptr}};
    if (last) state.Set("previous_feud_data", last.row);
    if (last && Club(call.player) && (!kept || now < feud.start)) AddLastRankings(call, last, state);
    if (!kept) {
        const Club club(call.player);
        if (const Value past = KeptOf(call); past && club && past["faction"].Text() == club.Id()) AddLastBrawl(call, past, state);
        return state;
    }
    state.Set("feud_data", feud.row);
    state.Set("roster", RosterOf(call));
    state.Set("war_score", PointsIn(FactionsIn(call, feud, now), Club(call.player).Base().number));
    state.Set("personal_war_score", AmountIn(kept, "score"));
    AddLastBrawl(call, kept, state);
    const Value brawl = kept["brawl"];
    if (!brawl || now < AmountIn(brawl, "full")) {
        state.Set("pending_team", PendingTeam(call, feud, kept, now));
        return state;
    }
    const bool isOn = now >= AmountIn(brawl, "begin");
    Brawl played = PlayBrawl(call, brawl, now);
    state.Set("current_team", DescribeTeam(call, feud, kept, brawl, played, 0, isOn));
    if (!isOn) return state;
    state.Set("opponent_team", DescribeTeam(call, feud, kept, brawl, played, 1, true));
    state.Set("brawl_progress", DescribeProgress(brawl, played));
    return state;
}

template <Message kMessage>
void TellState(Call& call)
{
    call.Send(kMessage, StateOf(call));
}

void TellAll(Call& call)
{
    const Value state = StateOf(call);
    const int64_t now = NowInFeud();
    if (const Feud feud = RunningFeud(call, now); feud && Club(call.player)) AddRankings(call, feud, now, state);
    call.Send(Message::FF_GET_FEUD_STATE_R56, state);
}

void TellRankings(Call& call)
{
    const int64_t now = NowInFeud();
    const Value rankings = ValueMap();
    if (const Feud feud = RunningFeud(call, now); UpdateKept(call, feud, now)) AddRankings(call, feud, now, rankings);
    call.Send(Message::FF_GET_UPDATE_LEADERBOARD_R56, rankings);
}

// ---- What the player does

void SaveLineup(Call& call)
{
    ValueList numbers;
    const Value ids = call.Json("wrestler_ids");
    for (const Value& id : ids.IsList() ? ids.List() : ValueList()) {
        int64_t number = 0;
        for (const Value& superstar : call.player["superstars"].List())
            if (!id.IsNull() && RowOf(call, superstar)["ID"] == id) number = AmountIn(superstar, "UniqueID");
        numbers.push_back(number);
    }
    call.player.Set("feud_lineup", numbers);
    call.Send(Message::FEUD_SAVE_FEUD_ROSTER_R56);
}

void Join(Call& call)
{
    const int64_t now = NowInFeud();
    const Feud feud = RunningFeud(call, now);
    const Value kept = UpdateKept(call, feud, now);
    if (!kept) return call.Refuse(Message::FF_JOIN_TEAM_R56, Refusal::FACTIONFEUDJOINTEAMFAILED);
    if (kept["brawl"]) return call.Refuse(Message::FF_JOIN_TEAM_R56, Refusal::FACTIONFEUDALREADYINTEAM);
    kept.Set("brawl", MakeBrawl(call, feud, kept, now));
    AddTo(kept, "count", 1);
    kept.Set("told", now);
    call.Send(Message::FF_JOIN_TEAM_R56);
    call.CallHub("feud", "FeudTeamUpdateBroadcast", {kept["brawl"]["id"]});
}

void Leave(Call& call)
{
    const int64_t now = NowInFeud();
    const Value kept = UpdateKept(call, RunningFeud(call, now), now);
    if (kept && kept["brawl"] && now >= AmountIn(kept["brawl"], "begin"))
        return call.Refuse(Message::FF_LEAVE_TEAM_R56, Refusal::FACTIONFEUDLASTBRAWLSTILLACTIVE);
    if (kept) kept.Set("brawl", nullptr);
    call.Send(Message::FF_LEAVE_TEAM_R56);
    call.CallHub("feud", "FeudTeamUpdateBroadcast", {""});
}

// The brawl in which the player stands now; null without one.
Value BrawlNow(Call& call, int64_t now)
{
    const Value kept = UpdateKept(call, RunningFeud(call, now), now);
    return kept && kept["brawl"] && now >= AmountIn(kept["brawl"], "begin") ? kept["brawl"] : Value();
}

void NoteDeed(const Value& brawl, ValueMap deed, int64_t now)
{
    deed.Set("time", now);
    brawl["deeds"].List().push_back(deed);
}

Value BrawlText(const Value& brawl) { return Json::Write(ValueList{0, "player", brawl["id"]}); }

void ClaimOpponent(Call& call)
{
    const int64_t now = NowInFeud();
    const Value brawl = BrawlNow(call, now);
    Brawl played = brawl ? PlayBrawl(call, brawl, now) : Brawl();
    BrawlMember* const other = brawl ? played.Find(call.Text("opponent_id")) : nullptr;
    const bool isFree = other && other >= played.sides[1].data() && other < played.sides[1].data() + played.sides[1].size() &&
                        other->FindFit() && (other->claimedBy.empty() || other->claimedBy == call.player["id"].Text());
    if (!isFree) return call.Refuse(Message::FEUD_CLAIM_OPPONENT_R56, Refusal::FACTIONFEUDOPPONENTALREADYCLAIMED);
    if (other->claimedBy.empty()) NoteDeed(brawl, {{"what", "claim"}, {"who", other->id}}, now);
    call.Send(Message::FEUD_CLAIM_OPPONENT_R56);
    call.CallHub("feud", "FeudClaimOpponentBroadcast", {BrawlText(brawl)});
}

void ReleaseOpponent(Call& call)
{
    const int64_t now = NowInFeud();
    if (const Value brawl = BrawlNow(call, now)) {
        Brawl played = PlayBrawl(call, brawl, now);
        if (played.sides[0][0].claims) NoteDeed(brawl, {{"what", "release"}, {"who", ""}}, now);
        call.CallHub("feud", "FeudReleaseOpponentBroadcast", {BrawlText(brawl)});
    }
    call.Send(Message::FEUD_RELEASE_OPPONENT_R56);
}

// The game has seen that one side has nobody left. That holds once the server sees it, too.
void ReportEnd(Call& call)
{
    const int64_t now = NowInFeud();
    if (const Value brawl = BrawlNow(call, now)) {
        Brawl played = PlayBrawl(call, brawl, now);
        const bool hasMates =
            std::ranges::any_of(played.sides[0], [](BrawlMember& member) { return !member.IsPlayer() && member.FindFit(); });
        const ValueList own = RecordsOfPlayer(call);
        const bool isUp =
            std::ranges::any_of(own, [](const Value& superstar) { return superstar && AmountIn(superstar, "CurrentHP") > 0; });
        if (!hasMates && !isUp) NoteDeed(brawl, {{"what", "end"}, {"who", ""}}, now);
    }
    call.Send(Message::FEUD_END_BRAWL_R56);
}

// ---- What is announced

struct News {
    int64_t time;
    std::string method;
    Value about;
};

std::vector<News> NewsOf(const Call& call, const Value& brawl, int64_t now)
{
    std::vector<News> all;
    const std::string own = TeamId(brawl, 0);
    for (const Value& time : brawl["come"].List()) all.push_back({time.To<int64_t>(), "FeudTeamUpdateBroadcast", own});
    all.push_back({AmountIn(brawl, "full"), "FeudTeamJoinMatchmakerBroadcast", call.player["id"]});
    all.push_back({AmountIn(brawl, "full"), "FeudTeamUpdateBroadcast", own});
    all.push_back({AmountIn(brawl, "begin"), "FeudMatchFound", ValueMap{{"TeamId", own}, {"OpponentId", TeamId(brawl, 1)}}});
    const Brawl played = PlayBrawl(call, brawl, now);
    for (const auto& [time, isClaim] : played.news)
        all.push_back({time, isClaim ? "FeudClaimOpponentBroadcast" : "FeudReleaseOpponentBroadcast", BrawlText(brawl)});
    all.push_back({played.end, "EndBrawlBroadcast", Json::Write(ValueList{0, own, brawl["id"]})});
    all.push_back({played.end, "FeudCacheLeaderboardUpdateBroadcast", 1});
    return all;
}

// What the team says to each other.
Habit TalkingInCorner(const Call& call)
{
    const Value kept = KeptOf(call);
    if (!kept || !kept["brawl"] || NowInFeud() >= AmountIn(kept["brawl"], "end") || kept["faction"].Text() != Club(call.player).Id())
        return {.crowd = {.count = 0}};
    return {Fate(kept["brawl"]["id"].Text(), OfMates), {.first = 0, .count = int(kTeam) - 1}, 300};
}

void SayInCorner(Call& call, const Act& act)
{
    const Value kept = KeptOf(call), brawl = kept ? kept["brawl"] : Value();
    const Value team = brawl ? brawl["sides"][0] : Value(ValueList());
    const int place = 1 + act.who % int(kTeam - 1);
    if (!brawl || place >= team.Count() || brawl["come"][place].To<int64_t>() > act.time) return;
    const bool isComplete = act.time >= AmountIn(brawl, "full");
    const std::string faction = Club(call.player).Id();
    call.Publish("Chat" + faction + "_$FactionFeud",
        Talk::MakeMessage(Person(team[place]["who"].To<int>()), Talk::LineInTurn(call, Talk::kCorner, TalkingInCorner(call), act), act.time,
            faction, isComplete ? TeamId(brawl, 0) : ""));
}

const Doing kDoings[] = {{TalkingInCorner, SayInCorner}};

const Answer kAnswers[] = {
    {"POST lk_ff/get_feud_state/", TellAll},
    {"POST lk_ff/get_routing_feud_hub/", TellState<Message::FF_GET_ROUTING_FEUD_HUB_R56>},
    {"POST lk_ff/get_team_data/", TellState<Message::FF_GET_TEAM_DATA_R56>},
    {"POST lk_ff/get_current_opponent/", TellState<Message::FEUD_GET_CURRENT_OPPONENT_R56>},
    {"POST lk_ff/get_end_brawl/", TellState<Message::FEUD_GET_END_BRAWL_R56>},
    {"POST lk_ff/get_update_leaderboard/", TellRankings},
    {"POST lk_ff/save_feud_roster/", SaveLineup},
    {"POST lk_ff/join_team/", Join},
    {"POST lk_ff/leave_team/", Leave},
    {"POST lk_ff/claim_opponent/", ClaimOpponent},
    {"POST lk_ff/release_opponent/", ReleaseOpponent},
    {"POST lk_ff/end_brawl/", ReportEnd},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
extern const Doings kFeudDoings = kDoings;

bool IsInBrawl(const Call& call)
{
    const Value kept = KeptOf(call), brawl = kept ? kept["brawl"] : Value();
    const int64_t now = NowInFeud();
    return brawl && now >= AmountIn(brawl, "begin") && now < PlayBrawl(call, brawl, now).end;
}

bool FollowFeud(Call& call)
{
    const Value kept = KeptOf(call);
    const int64_t now = NowInFeud();
    if (kept && !kept["brawl"] && !kept.Contains("rank") && now >= FeudOf(call, kept["id"].Text()).end) EndFeud(call, kept);
    if (!kept || !kept["brawl"]) return false;
    const int64_t told = AmountIn(kept, "told");
    const Value brawl = kept["brawl"];
    bool hasNews = false;
    for (const News& news : NewsOf(call, brawl, now))
        if (told < news.time && news.time <= now) {
            hasNews = true;
            call.CallHub("feud", news.method, {news.about});
        }
    if (hasNews) kept.Set("told", now);
    UpdateKept(call, RunningFeud(call, now), now);
    return bool(kept["brawl"]);
}

// What brings points is told by the rules of the feud: {"victory": {"1": 100}}.
void EndFeudMatch(Call& call, const Value& battle, const Value& result, const ValueList& superstars)
{
    const int64_t now = NowInFeud();
    const bool isWon = result["victory"].Bool();
    const Feud feud = RunningFeud(call, now);
    const Value brawl = BrawlNow(call, now), about = Json::Parse(battle["battle_data"].Text());
    const Value* foes = about.IsMap() ? about.Find("opponentWrestlersList") : nullptr;
    const std::string foe = foes && foes->Count() > 0 && (*foes)[0].IsMap() ? (*foes)[0]["ID"].Text() : "";
    Brawl played = brawl ? PlayBrawl(call, brawl, now) : Brawl();
    BrawlMember* const claimed = brawl ? played.sides[0][0].claims : nullptr;

    const double more = 1 + BossBenefit(call, "FactionFeudMorePoint");
    int64_t score = 0;
    ValueMap points;
    const auto add = [&](const std::string& what, int64_t times) {
        for (const Value& rule : call.content.Table("FactionWarsScoring").List())
            if (feud && times > 0 && rule["FactionFeudScoringID"] == feud.row["FactionFeudScoringID"] && rule["Parameter"].Text() == what) {
                const int64_t earned = std::llround(double(AmountIn(rule, "OutValue") * times) * more);
                points.Set(what, ValueMap{{std::to_string(times), earned}});
                score += earned;
            }
    };
    if (claimed) { // else the brawl has ended meanwhile
        add(isWon ? "victory" : "defeat", 1);
        add("advantage", isWon ? AmountIn(result, "has_advantage") : 0);
        add("fours", std::min<int64_t>(AmountIn(result, "fours"), 5));
        add("fives", std::min<int64_t>(AmountIn(result, "fives"), 5));
        const Value* left = result.Find("foes");
        const double health = isWon ? 0 : left && left->Count() > 0 ? std::clamp((*left)[0].To<double>(), 0.01, 1.) : 1;
        NoteDeed(
            brawl, {{"what", "fight"}, {"who", claimed->id}, {"superstar", foe}, {"left", health}, {"won", isWon}, {"score", score}}, now);
        AddTo(KeptOf(call), "score", score);
        call.CallHub("feud", "FeudClaimOpponentBroadcast", {BrawlText(brawl)});
        call.CallHub("feud", "FeudCacheLeaderboardUpdateBroadcast", {1});
    }
    if (claimed) call.Send(Message::FF_MATCH_RESULT_BROADCAST, brawl["id"]);
    call.Send(Message::GET_MATCH_RESULTS, "ff", isWon, superstars, score, points, ValueList(), ValueMap(), ValueMap(), ValueMap());
}

// What is over stays as it is, so the ranks of all factions are worked out once.
Value LastFeudOf(const Call& call, const Faction& faction)
{
    const Feud feud = EndedFeud(call, NowSeconds());
    if (!feud) return {};
    thread_local std::string s_of;
    thread_local std::map<int, Value> s_outcomes;
    const Value scores = ScoresIn(call, feud, feud.end);
    const Ladder::Place own = Club(call.player).PlaceIn(feud.AsRace(), feud.end, 0);
    const std::string of = feud.id + ":" + std::to_string(own.who) + ":" + std::to_string(own.points) + (scores ? Json::Write(scores) : "");
    if (std::exchange(s_of, of) != of) {
        s_outcomes.clear();
        for (const Ladder::Place& place : FactionsIn(call, feud, feud.end).Top(Faction::kAll))
            s_outcomes[place.who] = ValueMap{{"rank", int(s_outcomes.size()) + 1}, {"score", place.points}};
    }
    const auto outcome = s_outcomes.find(faction.number);
    return outcome != s_outcomes.end() ? outcome->second : Value();
}

std::string FeudTrophyOf(const Call& call)
{
    const Value last = MapIn(call.player, "last_feud");
    const Club club(call.player);
    const bool isOfFaction = last && club && (!last.Contains("faction") || last["faction"].Text() == club.Id());
    return isOfFaction ? last["trophy"].Text() : ""; // it stays there when he goes
}
