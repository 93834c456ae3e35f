#include "localserver/InvasionSeason.h"

#include "engine/core/Numbers.h"
#include "localserver/Answers.h"
#include "localserver/InvasionWar.h"
#include "localserver/Mailbag.h"
#include "localserver/Outings.h"
#include "localserver/people/Club.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>

namespace {

constexpr int kGoodDay = 240; // of an invasion, for each of a faction's members

// The highest that the points are enough for.
std::string LeagueOf(const Call& call, int64_t points)
{
    std::string league;
    for (const Value& row : call.content.Table("InvasionLeague").List())
        if (row["RankPoint"].To<int64_t>() <= points) league = row["ID"].Text();
    return league;
}

struct Standing {
    std::vector<Ladder::Place> places; // all factions, the best first
    int64_t points = 0;                // of the player's, as the next
    std::string league;
    int rank = 0; // within its league
};

// Whoever has left his faction has won his points for it, and keeps his share.
std::string FactionOfPlayer(const Call& call)
{
    const Value kept = MapIn(call.player, "invasion_season");
    const bool hasFought = kept && kept.Contains("faction");
    if (const std::string own = OwnFactionId(call); !own.empty() || !hasFought) return KeyInSeason(call, own);
    return kept["faction"].To<std::string>();
}

// One that he has founded and left, or the one in which he is.
Club FindClub(const Call& call, const std::string& key)
{
    for (const Club& left : Club::LeftBehind(call.player))
        if (left.Id() == key) return left;
    return Club(call.player);
}

// [id, preparation, battle, end] of each
ValueList InvasionsIn(const Call& call, const Value& season)
{
    ValueList found;
    for (const Invasion& one : InvasionsBetween(call, RunningWeeks::SecondsOf(season["Start"]), RunningWeeks::SecondsOf(season["End"])))
        found.push_back(ValueList{one.id, one.preparation, one.battle, one.end});
    return found;
}

// What the three teams have won in the player's battle, by faction. Null when he has had none.
Value WonIn(Call& call, const Value& kept, const Invasion& invasion, int64_t time)
{
    const bool isOver = time >= invasion.end;
    if (const Value* won = kept ? kept["won"].Find(invasion.id) : nullptr) return *won;
    const Value own = MapIn(call.player, "invasion");
    const bool isLast = own && own["id"] == Value(invasion.id);
    const bool wasThere = !OwnFactionId(call).empty() && AmountIn(call.player["faction"], "joined_at") < invasion.battle;
    std::string team = isLast ? own["team"].Text() : "";
    if (team.empty() && wasThere) team = OwnFactionId(call) + ":0";
    if (team.empty()) return {};
    const Sides sides = FindSides(call, invasion, team);
    const War war = IsLargeEnough(call, team) ? PlayWar(call, invasion, sides, std::min(time, invasion.end)) : War();
    const Value points = ValueMap();
    for (size_t side = 0; side < sides.factions.size(); ++side)
        if (IsLargeEnough(call, team) || int(side) == sides.own)
            points.Set(KeyInSeason(call, FactionIn(sides.teams[side])), war.points[side]);
    if (kept && isOver) kept["won"].Set(invasion.id, points);
    return points;
}

Standing StandingAt(Call& call, const Value& season, int64_t time, const std::string& own)
{
    const Value last = MapIn(call.player, "invasion_season");
    const Value kept = last && last.Contains("won") && last["id"] == season["ID"] ? last : Value();
    const Club club = FindClub(call, own);
    int number = Faction::kNone;
    if (!own.empty() && !TryParseNumber(own, number)) number = Faction::kReserve;
    std::map<int, int64_t> points;
    for (const Value& one : (kept ? kept["invasions"] : Value(InvasionsIn(call, season))).List()) {
        const Invasion invasion{one[0].Text(), "PostInvasion", one[1].To<int64_t>(), one[2].To<int64_t>(), one[3].To<int64_t>()};
        if (time <= invasion.battle) continue;
        const Race race{Fate(invasion.id, 0), invasion.battle, invasion.end, kGoodDay};
        const Value won = WonIn(call, kept, invasion, time);
        Ladder::Place part = club.PlaceIn(race, time, 0);
        if (number == Faction::kReserve) part.who = number; // what it has won stays, even if nobody is left there
        for (const Ladder::Place& place : Ladder::OfFactions(race, time, part).Top(Faction::kAll)) {
            const Value* real = won ? won.Find(place.who == number ? own : std::to_string(place.who)) : nullptr;
            points[place.who] += real ? real->To<int64_t>() : place.points;
        }
    }
    Standing standing{Ladder::OfFactions({}, time, {number, 0}, points).Top(Faction::kAll)};
    for (const Ladder::Place& place : standing.places)
        if (place.who == number) standing.points = place.points;
    standing.league = LeagueOf(call, standing.points);
    for (const Ladder::Place& place : standing.places)
        if (LeagueOf(call, place.points) == standing.league && ++standing.rank && place.who == number) break;
    return standing;
}
Standing StandingAt(Call& call, const Value& season, int64_t time) { return StandingAt(call, season, time, FactionOfPlayer(call)); }

// The prize is that of the faction in which he is, or of one for which he has fought, when that has come farther.
Standing StandingForPrize(Call& call, const Value& kept, int64_t time)
{
    const std::string present = FactionOfPlayer(call);
    Standing best = StandingAt(call, kept["row"], time, present);
    const Value* fought = kept.Find("fought_for");
    for (const Value& faction : fought ? fought->List() : ValueList())
        if (faction != Value(present))
            if (Standing other = StandingAt(call, kept["row"], time, faction.Text()); other.points > best.points) best = std::move(other);
    return best;
}

// The highest league counts ranks, the others points. Nothing for those who have only watched.
void MailSeasonPrize(Call& call, const Value& kept)
{
    if (kept["points"].To<int>() == 0 || !kept.Contains("row") || FactionOfPlayer(call).empty()) return;
    const Value season = kept["row"];
    const Standing end = StandingForPrize(call, kept, RunningWeeks::SecondsOf(season["End"]));
    const int64_t value = end.league == "Legendary" ? end.rank : end.points;
    for (const Value& row : call.content.Table("InvasionSeasonReward").List())
        if (row["League"] == Value(end.league) && row["Min"].To<int64_t>() <= value && value <= row["Max"].To<int64_t>())
            return MailPrizes(call, "INVASION_SEASON_MAIL", "InvasionReward", {row["Reward"]}, {season["Name"].Text(), end.rank});
}

// What the player has won in the season that runs; {} between two of them. Its row is kept too: whoever comes back after weeks finds it
// in no calendar any more.
Value OwnSeason(Call& call, const Value& season)
{
    const Value kept = MapIn(call.player, "invasion_season");
    if (kept && season && kept["id"] == season["ID"]) {
        kept.Set("row", season);
        if (!kept.Contains("won")) kept.Set("won", ValueMap());
        if (!kept.Contains("invasions")) kept.Set("invasions", InvasionsIn(call, season));
        return kept;
    }
    if (kept && kept["id"].Text() != "") MailSeasonPrize(call, kept);
    call.player.Set("invasion_season", ValueMap{{"id", season ? season["ID"] : Value("")}, {"row", season}, {"points", 0},
                                           {"won", ValueMap()}, {"invasions", season ? InvasionsIn(call, season) : ValueList()}});
    return call.player["invasion_season"];
}

Value SeasonAt(const Call& call, int64_t time) { return RunningWeeks::RowAt(call.content, "InvasionSeason", "Start", "End", time); }
Value SeasonNow(const Call& call)
{
    return SeasonAt(call, IsInAttack(call) ? std::min(NowSeconds(), FindInvasion(call).end - 1) : NowSeconds());
}

// His own, or the one that he has left during the battle; guests without any fight for that of their team.
std::string FactionFoughtFor(const Call& call)
{
    const Value invasion = call.player["invasion"];
    if (const Value* left = invasion.Find("fights_for")) return left->To<std::string>();
    const std::string own = OwnFactionId(call);
    return KeyInSeason(call, !own.empty() ? own : FactionIn(invasion["team"].Text()));
}

} // namespace

std::string KeyInSeason(const Call& call, const std::string& faction)
{
    const int number = FindFaction(call, faction).number;
    return number == Faction::kNone ? "" : number == Faction::kReserve ? faction : std::to_string(number);
}

void EndInvasionSeason(Call& call)
{
    if (call.player.Contains("invasion_season")) OwnSeason(call, SeasonNow(call));
}

Value FactionInSeason(Call& call)
{
    const Value season = SeasonNow(call);
    OwnSeason(call, season);
    if (!season || call.player["faction"].IsNull()) return ValueMap{{"rank", 0}, {"point", 0}};
    const Standing standing = StandingAt(call, season, NowSeconds());
    return ValueMap{{"rank", standing.rank}, {"point", standing.points}};
}

// The season may have ended since, unseen by the player, and he may have left that faction.
std::string LeagueInSeason(Call& call, int64_t time)
{
    const Value* left = call.player["invasion"].Find("fights_for");
    const Value own = MapIn(MapIn(call.player, "invasion_season"), "row");
    const bool isOwn = own && RunningWeeks::SecondsOf(own["Start"]) <= time && time < RunningWeeks::SecondsOf(own["End"]);
    const Value season = isOwn ? own : SeasonAt(call, time);
    return season ? StandingAt(call, season, time, left ? left->To<std::string>() : FactionOfPlayer(call)).league : LeagueOf(call, 0);
}

void KeepInvasionPoints(Call& call)
{
    if (const Value season = MapIn(MapIn(call.player, "invasion_season"), "row")) StandingAt(call, season, NowSeconds());
}

void CountInvasionPoints(Call& call, int points)
{
    const Value own = OwnSeason(call, SeasonNow(call));
    own.Set("points", own["points"].To<int>() + points);
    // The last attack may outlast the battle, whose points have been added up meanwhile.
    own["won"].Map().Remove(call.player["invasion"]["id"].Text());
    const Value faction = FactionFoughtFor(call);
    own.Set("faction", faction);
    if (!own.Contains("fought_for")) own.Set("fought_for", ValueList());
    if (ValueList& all = own["fought_for"].List(); !all.Contains(faction)) all.push_back(faction);
}

Value SeasonRanks(Call& call, const char* name, bool onlyOwnLeague)
{
    constexpr size_t kShown = 100;
    const Value season = SeasonNow(call);
    const Value own = OwnSeason(call, season);
    const Standing standing = season ? StandingAt(call, season, NowSeconds()) : Standing{.league = "Bronze"};
    const Standing prize = season ? StandingForPrize(call, own, NowSeconds()) : standing;
    const Club club = FindClub(call, FactionOfPlayer(call));
    ValueList rows;
    for (const auto& [who, points] : standing.places) {
        if (rows.size() == kShown) break;
        if (onlyOwnLeague && LeagueOf(call, points) != standing.league) continue;
        const bool isOwn = club && who == club.Base().number;
        rows.push_back(ValueMap{{"faction_name", isOwn ? club.Name() : Faction(who).Name()}, {"faction_point", points},
            {"faction_member", isOwn ? int(club.Members().size()) + !club.OwnRole().empty() : Faction(who).Size()},
            {"faction_tier", isOwn ? club.Level() : Club::UsualLevelOf(Faction(who))}, {"faction_symbol", club.EmblemOf(Faction(who))}});
    }
    return ValueMap{
        {name, rows}, {"my_rank", ValueMap{{"rank", standing.rank}, {"league_type", standing.league}, {"point", standing.points},
                                      {"own_point", own["points"]}, {"prize_rank", prize.rank}, {"prize_point", prize.points}}}};
}
