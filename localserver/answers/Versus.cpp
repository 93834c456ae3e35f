#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/battle/Fighter.h"
#include "localserver/Campaign.h"
#include "localserver/Contests.h"
#include "localserver/people/Club.h"
#include "localserver/people/Life.h"
#include "localserver/people/Lineup.h"
#include "localserver/people/Race.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"
#include "localserver/Showdowns.h"

#include <algorithm>
#include <cmath>

// Showdowns: two superstars of one player against two of another. The player's own record of each stands under "versus", by tourney:
// {"begin", "end", "from", "elo", "defence", "offence", "coins", "period", "refreshes", "hour", "fights", "lost", "attacks", "defences"}.
// Line-ups name superstars by their group, which stays the same however far they climb.
namespace {

enum About : uint64_t { OfRivals = 401, OfResult, OfChoice, OfLook };

constexpr int kFirstElo = 1000, kHighestChange = 32;
constexpr double kGoodDay = 35; // elo that a day brings to whoever plays well
constexpr int kShownRanks = 100, kShownBattles = 30;
constexpr int kMostLostAway = 30;                    // elo, until the player looks again
constexpr const char *kGroup = "E8", *kStars = "A0"; // in the table "Wrestler"

// ---- The weeks

struct Week {
    int64_t begin = 0, end = 0;
    bool Holds(int64_t now) const { return begin <= now && now < end; }
};

// The one that runs, or else the last that has; one that never began has no times.
Week WeekOf(const Value& tourney, int64_t now)
{
    Week last;
    for (const std::string& text : Split(tourney["Schedule"].Text(), ';')) {
        const List<std::string> dates = Split(text, '_');
        const Week week{RunningWeeks::SecondsOf(Value(dates[0])), RunningWeeks::SecondsOf(Value(dates[1]))};
        if (week.begin <= now && week.begin > last.begin) last = week;
    }
    return last;
}

Value Setting(const Call& call, const char* key, const Value& otherwise)
{
    const Value row = call.content.Row("VersusConfig", key);
    return row ? row["Value"] : otherwise;
}

Value Tourney(const Call& call, const std::string& id) { return call.content.Row("VersusTourney", id); }

Race RaceOf(const std::string& tourney, const Week& week)
{
    return {.seed = Fate(tourney, uint64_t(week.begin)), .begin = week.begin, .end = week.end, .goodDay = kGoodDay};
}

// Where the player began the week. Those whom he meets there, and has his rank among, began at the same place.
int64_t FirstElo(const Value& own) { return own && own.Contains("from") ? AmountIn(own, "from") : kFirstElo; }
int64_t EloOf(int person, const Value& own, const Race& race, int64_t now) { return FirstElo(own) + PointsOf(person, race, now); }

Value LeagueOf(const Call& call, const Value& tourney, int64_t elo)
{
    Value league;
    for (const Value& row : call.content.Table("VersusLeagueConfiguration").List())
        if (row["LeagueConfigurationID"] == tourney["LeagueConfigurationID"] && (!league || AmountIn(row, "NotorietyMin") <= elo))
            league = row;
    return league;
}

// ---- The player's place in them

// What only the best get, beside the prize of their league.
std::string PrizeOfRank(const Call& call, int rank)
{
    for (const int last : {1, 3, 10})
        if (rank <= last) return Setting(call, ("WeeklyRewardOfRank" + std::to_string(last)).c_str(), "").Text();
    return "";
}

void CloseWeek(Call& call, const Value& tourney, const Value& own)
{
    if (own.Contains("paid") || AmountIn(own, "fights") == 0) return;
    own.Set("paid", true);
    if (!call.player.Contains("versus_rewards")) call.player.Set("versus_rewards", ValueList{});
    const std::string id = tourney["TourneyID"].Text();
    const int64_t begin = AmountIn(own, "begin"), end = AmountIn(own, "end"), elo = AmountIn(own, "elo");
    const int rank = Ladder(RaceOf(id, {begin, end}), Crowd(), end, std::max<int64_t>(elo - FirstElo(own), 0)).OwnRank();
    const Value items = ValueMap{};
    for (const std::string& prizes : {LeagueOf(call, tourney, elo)["WeeklyReward"].Text(), PrizeOfRank(call, rank)})
        for (const std::string& prize : Split(prizes, ';'))
            if (const Portion portion(prize); !prize.empty()) AddTo(items, portion.item, portion.amount);
    call.player["versus_rewards"].List().push_back(ValueMap{{"id", id + "_" + std::to_string(begin)}, {"s", ""}, {"t", end * 1000},
        {"r", items}, {"tourney", id}, {"rank", rank}, {"elo", elo}});
}

constexpr int64_t kOthersCome = 1800; // seconds; after as many the game shows the first price for others again

// Each has a limit of coins of its own.
int64_t PeriodOf(const Value& tourney, int64_t time)
{
    const int64_t length = AmountIn(tourney, "VSCLimitResetPeriod");
    return time / (length > 0 ? length : kSecondsPerDay);
}

// Null before the player has joined. A new week takes him halfway back to the first elo, up or down; who defends stays.
Value StandingIn(Call& call, const Value& tourney)
{
    const Value own = tourney ? MapIn(MapIn(call.player, "versus"), tourney["TourneyID"].Text()) : Value();
    if (!own) return {};
    const int64_t now = TimeOfPlay(call);
    const Week week = WeekOf(tourney, now);
    const int64_t begin = AmountIn(own, "begin"), realNow = NowSeconds() + ClockAt::SecondsBack();
    // A week that lies back far is in no calendar any more. One that is still to come was begun by a clock that was ahead.
    const bool isOver = begin < week.begin || begin > realNow;
    if (isOver || now >= AmountIn(own, "end")) CloseWeek(call, tourney, own);
    if (isOver) {
        for (const char* key : {"paid", "attacks", "defences"}) own.Map().Remove(key);
        for (const char* key : {"coins", "refreshes", "fights", "lost"}) own.Set(key, 0);
        own.Set("begin", week.begin);
        own.Set("end", week.end);
        own.Set("from", kFirstElo + (AmountIn(own, "elo") - kFirstElo) / 2);
        own.Set("elo", own["from"]);
    }
    const int64_t period = PeriodOf(tourney, now), hour = now / kOthersCome;
    if (AmountIn(own, "period") != period) own.Set("coins", 0);
    own.Set("period", period);
    if (AmountIn(own, "hour") != hour) own.Set("refreshes", 0);
    own.Set("hour", hour);
    return own;
}

int64_t EarnCoins(Call& call, const Value& tourney, const Value& own, const char* column, int64_t time)
{
    const Value league = LeagueOf(call, tourney, AmountIn(own, "elo"));
    const bool isToday = PeriodOf(tourney, time) == AmountIn(own, "period"); // what came before it takes nothing from its limit
    const int64_t room = std::max<int64_t>(AmountIn(league, "VSCLimitPerPeriod") - (isToday ? AmountIn(own, "coins") : 0), 0);
    const int64_t earned = std::min(AmountIn(league, column), room);
    if (isToday) AddTo(own, "coins", earned);
    if (earned > 0) call.Give("VSC", earned);
    return earned;
}

// ---- Line-ups

Value SuperstarOf(const Call& call, const std::string& group)
{
    for (const Value& superstar : call.player["superstars"].List())
        if (const Value row = RowOf(call, superstar); row && row[kGroup].Text() == group) return superstar;
    return {};
}

// The long ids of those who are still there.
Value IdsOf(const Call& call, const Value& groups)
{
    ValueList ids;
    for (const Value& group : groups.List())
        if (const Value superstar = SuperstarOf(call, group.Text())) ids.push_back(superstar["ID"]);
    return Json::Write(ids);
}

// Two different superstars of the player's, of the genders that the tourney asks for; else nothing.
ValueList ReadLineup(const Call& call, const Value& tourney)
{
    const std::string rule = tourney["RequirementGender"].Text();
    ValueList groups;
    const Value ids = call.Json("ss_ids");
    if (!ids.IsList() || ids.Count() != 2) return {};
    for (const Value& id : ids.List()) {
        const Value row = call.content.Row("Wrestler", id.Text());
        if (!row || groups.Contains(row[kGroup]) || !SuperstarOf(call, row[kGroup].Text())) return {};
        const bool wantsWoman = rule == "Female" || rule == (groups.empty() ? "FemaleMale" : "MaleFemale");
        const auto gender = GenderType(call.content.Row("SSGroup", row[kGroup].Text())["Gt"].To<int>());
        if ((gender == GenderType::Female) != wantsWoman) return {};
        groups.push_back(row[kGroup]);
    }
    return groups;
}

void SetDefence(Call& call)
{
    const Value tourney = Tourney(call, call.Text("tourney_id"));
    const ValueList groups = tourney ? ReadLineup(call, tourney) : ValueList();
    if (groups.empty()) return call.Refuse(Message::VERSUS_SET_DEFENSIVE, Refusal::VERSUS_INVALID_SS_COUNT);
    if (!call.player.Contains("versus")) call.player.Set("versus", ValueMap{});
    const Value all = call.player["versus"];
    const std::string id = tourney["TourneyID"].Text();
    if (!all.Contains(id)) {
        const Week week = WeekOf(tourney, NowSeconds());
        all.Set(id, ValueMap{{"begin", week.begin}, {"end", week.end}, {"elo", kFirstElo}, {"offence", groups}});
    }
    all[id].Set("defence", groups);
    call.Send(Message::VERSUS_SET_DEFENSIVE);
}

void SetOffence(Call& call)
{
    const Value tourney = Tourney(call, call.Text("tourney_id")), own = StandingIn(call, tourney);
    const ValueList groups = own ? ReadLineup(call, tourney) : ValueList();
    if (groups.empty())
        return call.Refuse(Message::VERSUS_SET_OFFENSIVE, own ? Refusal::VERSUS_INVALID_SS_COUNT : Refusal::VERSUS_TOURNEY_NOT_JOINED);
    own.Set("offence", groups);
    call.Send(Message::VERSUS_SET_OFFENSIVE);
}

ValueList FightersOf(const Call& call, const Value& tourney, const Person& person, Strength strength)
{
    const std::string rule = tourney["RequirementGender"].Text();
    if (rule != "MaleFemale" && rule != "FemaleMale")
        return LineupOf(call, person, 2, strength, rule == "Female" ? GenderType::Female : GenderType::Male);
    ValueList fighters = LineupOf(call, person, 1, strength, GenderType::Male);
    fighters.AddAll(LineupOf(call, person, 1, strength, GenderType::Female));
    if (rule == "FemaleMale") std::ranges::reverse(fighters);
    return fighters;
}

// ---- Opponents

// Each of them has a look that he wears, the usual one or another.
std::string LookOf(const Call& call, const std::string& owner, const Value& row)
{
    ValueList looks{""};
    for (const Value& skin : call.content.Table("Skins").List())
        if (skin["SSGroupID"] == row[kGroup]) looks.push_back(skin["SkinVisualsID"]);
    return looks[Fate(owner + row["ID"].Text(), OfLook) % looks.size()].Text();
}

Value Opponent(const Call& call, const std::string& id, const std::string& name, int64_t elo, const ValueList& team)
{
    ValueList fighters;
    for (const Value& superstar : team) {
        const Value row = call.content.Row("Wrestler", superstar["ID"].Text());
        fighters.push_back(ValueMap{{"ss_id", superstar["ID"]}, {"level", superstar["Level"]}, {"talent", 0},
            {"moves", MovesOf(call, superstar["ID"].Text())}, {"badges", ValueList{}}, {"skin", LookOf(call, id, row)},
            {"start_star", row[kStars]}});
    }
    return ValueMap{{"user_id", id}, {"player_name", name}, {"elo", elo}, {"loadout", fighters}};
}

// Whoever is ahead of the player has belts and a flag as good as those that the player's own superstars bring along.
void Equip(const Call& call, const Value& opponent)
{
    ValueList worn, belts, runes;
    for (const Value& belt : call.player["belts"]["belts"].List())
        if (!belt["SuperstarID"].Text().empty()) worn.push_back(belt);
    std::ranges::stable_sort(worn, std::greater(), [](const Value& belt) { return AmountIn(belt, "TalentBoost"); });
    for (const Value& fighter : opponent["loadout"].List()) {
        if (belts.size() == worn.size()) break;
        ValueMap belt = worn[belts.size()].Map();
        for (const Value& rune : call.player["belts"]["runes"].List())
            if (rune["BeltID"] == belt["ID"]) runes.push_back(rune);
        belt.Set("SuperstarID", fighter["ss_id"]);
        belts.push_back(std::move(belt));
    }
    opponent.Set("br", ValueMap{{"belts", belts}, {"runes", runes}});
    if (const Value* flags = call.player.Find("versus_flags")) opponent.Set("flags", Json::Write(*flags));
}

// Of a few dozen who could be asked, the one whose elo comes nearest.
int FindRival(const Value& own, const Race& race, int64_t elo, uint64_t seed)
{
    const Crowd crowd = Crowd::Some(40, seed);
    int best = crowd.At(0);
    const auto distance = [&](int who) { return std::abs(EloOf(who, own, race, NowSeconds()) - elo); };
    for (int place = 1; place < crowd.count; ++place)
        if (distance(crowd.At(place)) < distance(best)) best = crowd.At(place);
    return best;
}

// One to win against, one to measure oneself with, one to grow by. Others come by themselves, after each match, and for a price.
ValueList Opponents(const Call& call, const Value& tourney, const Value& own)
{
    constexpr int kEloOfStrength = 35;
    const Race race = RaceOf(tourney["TourneyID"].Text(), WeekOf(tourney, NowSeconds()));
    ValueList opponents;
    for (const Strength strength : {Strength::Weaker, Strength::Equal, Strength::Stronger}) {
        const uint64_t hour = uint64_t(AmountIn(own, "hour")) << 16 | uint64_t(AmountIn(own, "refreshes"));
        const uint64_t seed = Fate(Fate(race.seed, OfRivals, hour), uint64_t(AmountIn(own, "fights")), opponents.size());
        const Person rival(FindRival(own, race, AmountIn(own, "elo") + int(strength) * kEloOfStrength, seed));
        opponents.push_back(Opponent(
            call, rival.Id(), rival.Name(), EloOf(rival.number, own, race, NowSeconds()), FightersOf(call, tourney, rival, strength)));
        if (strength == Strength::Stronger) Equip(call, opponents.back());
    }
    own.Set("offered", opponents); // he may start against one of them in the next hour
    return opponents;
}

void FindOthers(Call& call)
{
    const Value tourney = Tourney(call, call.Text("tourney_id")), own = StandingIn(call, tourney);
    if (!own) return call.Refuse(Message::VERSUS_REFRESH_MATCH_MAKING, Refusal::VERSUS_TOURNEY_NOT_JOINED);
    if (!WeekOf(tourney, NowSeconds()).Holds(NowSeconds()))
        return call.Refuse(Message::VERSUS_REFRESH_MATCH_MAKING, Refusal::INVALIDTOURNAMENT);
    const double base = Setting(call, "MatchmakingRefreshBaseCost", 900).To<double>();
    const double growth = std::pow(double(AmountIn(own, "refreshes")), Setting(call, "MatchmakingExponentValue", 2).To<double>());
    if (!call.Pay("SoftCurrency", int64_t(base + base * growth)))
        return call.Refuse(Message::VERSUS_REFRESH_MATCH_MAKING, Refusal::INSUFFICIENTFUNDS);
    AddTo(own, "refreshes", 1);
    call.Send(Message::VERSUS_REFRESH_MATCH_MAKING,
        ValueMap{{"manual_match_making_count", own["refreshes"]}, {"opponents", Opponents(call, tourney, own)}});
}

// ---- What the hub shows

int64_t LastRefreshOfShop(const Call& call)
{
    const int64_t interval = std::max<int64_t>(Setting(call, "VersusShopRefreshInterval", 480).To<int64_t>(), 1) * 60;
    const int64_t last = call.player.Contains("versus_shop") ? AmountIn(call.player["versus_shop"], "refreshed") : 0;
    return last + (NowSeconds() - last) / interval * interval; // what was refreshed for cash stays as long as any other
}

// Of all, or of the members of a faction.
Ladder Ranks(const Value& tourney, const Value& own, const Club* club = nullptr)
{
    const Race race = RaceOf(tourney["TourneyID"].Text(), WeekOf(tourney, NowSeconds()));
    const int64_t points = own ? std::max<int64_t>(AmountIn(own, "elo") - FirstElo(own), 0) : Ladder::kAbsent;
    const auto ofMember = [&](int person) { return club->Has(person) ? PointsOf(person, race, NowSeconds()) : Ladder::kAbsent; };
    return club ? Ladder(club->People(), ofMember, points) : Ladder(race, Crowd(), NowSeconds(), points);
}

Value Record(const Call& call, const Value& tourney, const Value& own)
{
    own.Set("lost", 0); // he has seen it
    return ValueMap{{"tourney_id", tourney["TourneyID"]}, {"player_name", call.player["name"]}, {"elo", own["elo"]},
        {"rank", Ranks(tourney, own).OwnRank()}, {"odv", 0}, {"earned_versus_currency", AmountIn(own, "coins")},
        {"last_attend", NowSeconds()}, {"manual_matchmaking_refresh_count", AmountIn(own, "refreshes")},
        {"next_matchmaking_refresh", (AmountIn(own, "hour") + 1) * kOthersCome}, {"last_shop_refresh_time", LastRefreshOfShop(call)},
        {"loadout", IdsOf(call, own["defence"])}, {"offensive", IdsOf(call, own["offence"])}, {"opponents", Opponents(call, tourney, own)}};
}

void All(Call& call)
{
    ValueList records;
    for (const Value& tourney : call.content.Table("VersusTourney").List())
        if (const Value own = StandingIn(call, tourney)) records.push_back(Record(call, tourney, own));
    call.Send(Message::GET_TOURNEY_DATA_ALL, records);
    SendWeeklyRewards(call);
}

void Single(Call& call)
{
    const Value tourney = Tourney(call, call.Text("tourney_id")), own = StandingIn(call, tourney);
    if (own) call.Send(Message::GET_TOURNEY_DATA_SINGLE, Record(call, tourney, own));
    else
        call.Refuse(Message::GET_TOURNEY_DATA_SINGLE, Refusal::VERSUS_TOURNEY_NOT_JOINED,
            ValueMap{{"elo", kFirstElo}, {"last_shop_refresh_time", LastRefreshOfShop(call)}});
}

void Leaderboard(Call& call)
{
    const Value tourney = Tourney(call, call.Text("tourney_id")), own = StandingIn(call, tourney);
    if (!tourney) return call.Refuse(Message::GET_VERSUS_LEADERBOARD, Refusal::INVALIDTOURNAMENT);
    const bool isOfFaction = call.Text("leaderboard_type") == "faction";
    const Club club(call.player);
    if (isOfFaction && !club) return call.Send(Message::GET_VERSUS_LEADERBOARD, ValueMap{{"my_rank", 0}, {"lb", ValueList{}}});
    const Ladder ranks = Ranks(tourney, own, isOfFaction ? &club : nullptr);
    ValueList rows;
    for (const Ladder::Place& place : ranks.Top(kShownRanks)) {
        const bool isPlayer = place.who == Ladder::kPlayer;
        const bool isMate = club && (isPlayer || club.Has(place.who));
        const Faction other = isPlayer ? Faction(Faction::kNone) : Faction::Of(Person(place.who));
        rows.push_back(ValueMap{{"name", isPlayer ? call.player["name"] : Value(Person(place.who).Name())}, {"rank", rows.size() + 1},
            {"elo", isPlayer ? AmountIn(own, "elo") : place.points + FirstElo(own)},
            {"alliance_name", isMate                           ? club.Name()
                              : other.number == Faction::kNone ? ""
                                                               : other.Name()}});
    }
    call.Send(Message::GET_VERSUS_LEADERBOARD, ValueMap{{"my_rank", ranks.OwnRank()}, {"lb", rows}});
}

void OfOtherPlayer(Call& call)
{
    const int who = Person::Find(call.Text("player_id")).number;
    Value ratings = ValueMap{};
    for (const Value& tourney : call.content.Table("VersusTourney").List()) {
        const Week week = WeekOf(tourney, NowSeconds());
        const std::string id = tourney["TourneyID"].Text();
        if (who != Person::kNobody && week.Holds(NowSeconds()))
            ratings.Set(id, EloOf(who, StandingIn(call, tourney), RaceOf(id, week), NowSeconds()));
    }
    call.Send(Message::GET_PLAYER_VERSUS_DATA, ratings);
}

// ---- The log

Value SideOf(const Call& call, const std::string& id, const std::string& name, int64_t elo, int64_t coins, const ValueList& team)
{
    ValueList fighters;
    for (const Value& superstar : team) {
        const bool isOwn = superstar.Contains("Xp"); // those of others are named by their rows
        const Value row = isOwn ? superstar : call.content.Row("Wrestler", superstar["ID"].Text());
        const int64_t stars = row ? AmountIn(row, isOwn ? "StartedRarity" : kStars) : 1;
        fighters.push_back(ValueMap{{"id", superstar["ID"]}, {"t", FighterOf(call, superstar).talent}, {"s", stars},
            {"l", isOwn ? Value(LevelOf(call, superstar)) : superstar["Level"]}});
    }
    return ValueMap{{"uid", id}, {"un", name}, {"e", elo}, {"v", coins}, {"me", 0}, {"mv", 0}, {"lo", fighters}};
}

ValueList OwnTeam(const Call& call, const Value& groups)
{
    ValueList team;
    for (const Value& group : groups.List())
        if (const Value superstar = SuperstarOf(call, group.Text())) team.push_back(superstar);
    return team;
}

void Note(const Value& own, const char* log, const Value& battle)
{
    if (!own.Contains(log)) own.Set(log, ValueList{});
    ValueList& battles = own[log].List();
    battles.push_back(battle);
    if (battles.size() > kShownBattles) battles.erase(battles.begin());
}

void Log(Call& call)
{
    const Value own = StandingIn(call, Tourney(call, call.Text("tourney_id")));
    const Value* battles = own ? own.Find(call.Text("type") == "Offensive" ? "attacks" : "defences") : nullptr;
    ValueList texts;
    if (battles)
        for (const Value& battle : battles->List()) texts.push_back(Json::Write(battle));
    call.Send(Message::VERSUS_GET_BATTLE_LOGS, texts);
}

// A lost defence can be repaid once.
Value OpenRevenge(const Value& own, const std::string& match)
{
    const Value* battles = own ? own.Find("defences") : nullptr;
    if (battles)
        for (const Value& battle : battles->List())
            if (battle["m"].Text() == match && battle["w"].Bool() && !battle["r"].Bool()) return battle;
    return {};
}

Value AttackerOf(const Call& call, const Value& battle)
{
    ValueList team;
    for (const Value& superstar : battle["a"]["lo"].List()) team.push_back(ValueMap{{"ID", superstar["id"]}, {"Level", superstar["l"]}});
    return Opponent(call, battle["a"]["uid"].Text(), battle["a"]["un"].Text(), AmountIn(battle["a"], "e"), team);
}

void Revenge(Call& call)
{
    const Value battle = OpenRevenge(StandingIn(call, Tourney(call, call.Text("tourney_id"))), call.Text("match_id"));
    if (battle) call.Send(Message::VERSUS_GET_REVENGE, AttackerOf(call, battle));
    else call.Refuse(Message::VERSUS_GET_REVENGE, Refusal::VERSUS_OPPONENT_SHIELDED);
}

// ---- While the player is away, others knock

int EloChange(int64_t own, int64_t other, bool isVictory)
{
    const double expected = 1 / (1 + std::pow(10, double(other - own) / 400));
    return int(std::lround(kHighestChange * ((isVictory ? 1 : 0) - expected)));
}

ValueList Attackable(Call& call)
{
    ValueList open;
    if (call.player.Contains("versus"))
        for (const Value& tourney : call.content.Table("VersusTourney").List())
            if (WeekOf(tourney, NowSeconds()).Holds(NowSeconds()) && StandingIn(call, tourney)) open.push_back(tourney);
    return open;
}

Habit Attacking(const Call& call)
{
    const bool isThere = call.player.Contains("versus") && call.player["versus"].Count() > 0;
    return {.seed = Fate("Versus", 0), .crowd = isThere ? Crowd() : Crowd{.count = 0}, .every = 5 * 3600};
}

double TalentOf(const Call& call, const ValueList& team)
{
    double talent = 0;
    for (const Value& superstar : team) talent += FighterOf(call, superstar).talent;
    return talent;
}

// Two that are as good as the attackers hold every other time. Never four alike in a row.
bool IsLost(const Call& call, const Value& own, const ValueList& attackers, uint64_t luck)
{
    constexpr int kMostAlike = 3;
    if (const Value* battles = own.Find("defences"); battles && battles->Count() >= kMostAlike) {
        const auto last = battles->List().end() - kMostAlike;
        const bool isLost = (*last)["w"].Bool();
        if (std::all_of(last, battles->List().end(), [&](const Value& battle) { return battle["w"].Bool() == isLost; })) return !isLost;
    }
    const double theirs = std::pow(TalentOf(call, attackers), 3), ours = std::pow(TalentOf(call, OwnTeam(call, own["defence"])), 3);
    return Luck(luck, OfResult) * (theirs + ours) < theirs;
}

void Attack(Call& call, const Act& act)
{
    const ValueList open = Attackable(call);
    if (open.empty()) return;
    const Value tourney = open[Fate(act.luck, OfChoice) % open.size()], own = StandingIn(call, tourney);
    if (act.time < AmountIn(own, "begin") || act.time >= AmountIn(own, "end")) return; // it was another week
    const std::string id = tourney["TourneyID"].Text();
    const Race race = RaceOf(id, WeekOf(tourney, act.time));
    const Person attacker(FindRival(own, race, AmountIn(own, "elo"), act.luck));
    const int64_t before = AmountIn(own, "elo"), his = EloOf(attacker.number, own, race, act.time);
    const ValueList team = FightersOf(call, tourney, attacker, Strength::Equal);
    const bool isLost = IsLost(call, own, team, act.luck);
    const int64_t room = kMostLostAway - AmountIn(own, "lost");
    const int64_t change =
        isLost ? -std::min<int64_t>({-EloChange(before, his, false) / 2, room, before}) : EloChange(before, his, true) / 4;
    AddTo(own, "elo", change);
    if (isLost) AddTo(own, "lost", -change);
    const int64_t coins = isLost ? 0 : EarnCoins(call, tourney, own, "VSCPerDefenseWin", act.time);
    Note(own, "defences",
        ValueMap{{"m", NewId()}, {"t", act.time}, {"i", false}, {"r", false}, {"w", isLost}, {"e", -change},
            {"a", SideOf(call, attacker.Id(), attacker.Name(), his, 0, team)},
            {"d", SideOf(call, call.player["id"].Text(), call.player["name"].Text(), before, coins, OwnTeam(call, own["defence"]))}});
}

const Doing kDoings[] = {{Attacking, Attack, Doing::Pace::OnTheWay}};

// ---- The shop

Value ShopOf(Call& call)
{
    const int64_t refreshed = LastRefreshOfShop(call);
    if (!call.player.Contains("versus_shop")) call.player.Set("versus_shop", ValueMap{});
    const Value shop = call.player["versus_shop"];
    if (AmountIn(shop, "refreshed") == refreshed && shop.Contains("bought")) return shop;
    shop.Set("refreshed", refreshed);
    shop.Map().Remove("before");
    shop.Set("bought", ValueMap{});
    return shop;
}

// Six of all bags. Those that were bought out are new again with each refresh, and whoever pays for one sees first what was not there.
ValueList Shelf(Call& call)
{
    constexpr size_t kPlaces = 6;
    const Value shop = ShopOf(call);
    std::vector<std::pair<uint64_t, Value>> bags;
    for (const Value& bag : call.content.Table("VersusShopBagList").List())
        bags.emplace_back(Fate(bag["BagID"].Text(), uint64_t(AmountIn(shop, "refreshed"))), bag);
    std::ranges::sort(bags, {}, [](const auto& bag) { return bag.first; });
    if (const Value* before = shop.Find("before"))
        std::ranges::stable_partition(bags, [&](const auto& bag) { return !before->List().Contains(bag.second["BagID"]); });
    bags.resize(std::min(bags.size(), kPlaces));
    ValueList items;
    for (const auto& [roll, bag] : bags) {
        const std::string id = bag["BagID"].Text();
        items.push_back(ValueMap{{"id", "Offer_" + id}, {"bag_id", id}, {"purchased", AmountIn(shop["bought"], id)}});
    }
    return items;
}

void ShowShop(Call& call, Message answer)
{
    const ValueList items = Shelf(call);
    call.Send(answer, ValueMap{{"last_refresh_time", ShopOf(call)["refreshed"]}, {"items", items}});
}

void RefreshShop(Call& call)
{
    const Value seen = MapIn(call.player, "versus_shop");
    if (seen && AmountIn(seen, "refreshed") != LastRefreshOfShop(call)) // new things have just come by themselves
        return ShowShop(call, Message::REFRESH_SHOP);
    if (!call.Pay("HardCurrency", Setting(call, "VersusShopManualRefreshBaseCost", 0).To<int64_t>()))
        return call.Refuse(Message::REFRESH_SHOP, Refusal::NOT_ENOUGH_HARD_CURRENCY);
    ValueList before;
    for (const Value& item : Shelf(call)) before.push_back(item["bag_id"]);
    call.player.Set("versus_shop", ValueMap{{"refreshed", NowSeconds()}, {"bought", ValueMap{}}, {"before", before}});
    ShowShop(call, Message::REFRESH_SHOP);
}

void BuyBag(Call& call)
{
    const std::string id = call.Text("id");
    for (const Value& item : Shelf(call)) {
        if (item["id"].Text() != id) continue;
        const std::string bag = item["bag_id"].Text();
        const Value row = call.content.Row("VersusShopBagList", bag), bought = ShopOf(call)["bought"];
        if (AmountIn(bought, bag) >= AmountIn(row, "PurchasableLimit")) break;
        if (!call.Pay("VSC", AmountIn(row, "Price"))) return call.Refuse(Message::BUY_VERSUS_ITEM, Refusal::INSUFFICIENTFUNDS);
        const int64_t count = AddTo(bought, bag, 1);
        GiveAll(call, ReplaceAll(row["Items"].Text(), ",", ";"));
        return call.Send(Message::BUY_VERSUS_ITEM, ValueMap{{"id", id}, {"purchased", count}});
    }
    call.Refuse(Message::BUY_VERSUS_ITEM, Refusal::CANNOTEXCEEDLIMIT);
}

// ---- The week's rewards. Each has an "s": "", "Seen" or "Claimed".

ValueList RewardsNamed(Call& call)
{
    const Value ids = call.Json("ids");
    ValueList found;
    if (ids.IsList() && call.player.Contains("versus_rewards"))
        for (const Value& reward : call.player["versus_rewards"].List())
            if (ids.List().Contains(reward["id"])) found.push_back(reward);
    return found;
}

void SendIds(Call& call, Message message, const ValueList& rewards)
{
    ValueList ids;
    for (const Value& reward : rewards) ids.push_back(reward["id"]);
    call.Send(message, ValueMap{{"ids", ids}});
}

void ReadRewards(Call& call)
{
    const ValueList rewards = RewardsNamed(call);
    for (const Value& reward : rewards)
        if (reward["s"].Text().empty()) reward.Set("s", "Seen");
    SendIds(call, Message::VERSUS_READ_WEEKLY_REWARD, rewards);
}

void ClaimRewards(Call& call)
{
    ValueList claimed;
    for (const Value& reward : RewardsNamed(call)) {
        if (reward["s"].Text() == "Claimed") continue;
        reward.Set("s", "Claimed");
        for (const auto& [item, amount] : reward["r"].Map()) GivePrize(call, {item, amount.To<int64_t>()});
        claimed.push_back(reward);
    }
    if (call.Int("allow_delete") != 0)
        for (const Value& reward : claimed) std::erase(call.player["versus_rewards"].List(), reward);
    SendIds(call, Message::VERSUS_CLAIM_WEEKLY_REWARD, claimed);
}

void DeleteRewards(Call& call)
{
    const ValueList rewards = RewardsNamed(call);
    for (const Value& reward : rewards) std::erase(call.player["versus_rewards"].List(), reward);
    SendIds(call, Message::VERSUS_DELETE_WEEKLY_REWARD, rewards);
}

const Answer kAnswers[] = {
    {"POST lk_versus/overall/get_tourney_data_all/", All},
    {"POST lk_versus/overall/get_tourney_data_single/", Single},
    {"POST lk_versus/overall/get_battle_logs/", Log},
    {"POST lk_versus/overall/get_leaderboard/", Leaderboard},
    {"POST lk_versus/overall/get_player_versus_data/", OfOtherPlayer},
    {"POST lk_versus/overall/read_weekly_reward/", ReadRewards},
    {"POST lk_versus/overall/claim_weekly_reward/", ClaimRewards},
    {"POST lk_versus/overall/delete_weekly_reward/", DeleteRewards},
    {"POST lk_versus/battle/set_defensive/", SetDefence},
    {"POST lk_versus/battle/set_offensive/", SetOffence},
    {"POST lk_versus/battle/refresh_match_making/", FindOthers},
    {"POST lk_versus/battle/get_revenge/", Revenge},
    {"POST lk_versus/shop/get_shop_data/", [](Call& call) { ShowShop(call, Message::GET_SHOP_DATA); }},
    {"POST lk_versus/shop/refresh_shop/", RefreshShop},
    {"POST lk_versus/shop/buy_item/", BuyBag},
};

} // namespace

// ---- Battles

ValueList StandingsInShowdowns(Call& call)
{
    ValueList standings;
    for (const Value& tourney : call.content.Table("VersusTourney").List())
        if (const Value own = StandingIn(call, tourney))
            standings.push_back(
                ValueMap{{"tourney_id", tourney["TourneyID"]}, {"elo", own["elo"]}, {"earned_versus_currency", AmountIn(own, "coins")}});
    return standings;
}

int64_t TakeShowdownCoins(Call& call)
{
    int64_t coins = 0;
    for (const Value& tourney : call.content.Table("VersusTourney").List()) {
        const Value own = AmountIn(tourney, "DailyClaimEnabled") ? StandingIn(call, tourney) : Value();
        if (!own) continue;
        const int64_t limit = AmountIn(LeagueOf(call, tourney, AmountIn(own, "elo")), "VSCLimitPerPeriod");
        coins += std::max<int64_t>(limit - AmountIn(own, "coins"), 0);
        own.Set("coins", std::max(limit, AmountIn(own, "coins")));
    }
    return coins;
}

Value BeginShowdown(Call& call)
{
    const Value tourney = Tourney(call, call.Text("tourney_id")), own = StandingIn(call, tourney);
    const auto refuse = [&](Refusal reason) {
        call.Refuse(Message::VERSUS_START_BATTLE, reason);
        return Value();
    };
    if (!own) return refuse(Refusal::VERSUS_TOURNEY_NOT_JOINED);
    if (!WeekOf(tourney, NowSeconds()).Holds(NowSeconds())) return refuse(Refusal::INVALIDTOURNAMENT);
    const std::string revenged = call.Text("revenge_match_id");
    Value opponent;
    if (!revenged.empty()) {
        const Value battle = OpenRevenge(own, revenged);
        if (!battle) return refuse(Refusal::VERSUS_OPPONENT_SHIELDED);
        opponent = AttackerOf(call, battle);
    } else {
        if (own.Contains("offered"))
            for (const Value& each : own["offered"].List())
                if (each["user_id"].Text() == call.Text("opponent_id")) opponent = each;
        if (const Person stranger = Person::Find(call.Text("opponent_id"));
            !opponent && stranger.number != Person::kNobody) // of an offer before the last
            opponent = Opponent(call, stranger.Id(), stranger.Name(),
                EloOf(stranger.number, own, RaceOf(tourney["TourneyID"].Text(), WeekOf(tourney, NowSeconds())), NowSeconds()),
                FightersOf(call, tourney, stranger, Strength::Equal));
        if (!opponent) return refuse(Refusal::VERSUS_OPPONENT_NOT_FOUND);
    }
    return ValueMap{{"tourney", tourney["TourneyID"]}, {"opponent", opponent}, {"revenge", revenged}};
}

int64_t HealthBonusOf(const Call& call, const Value& result)
{
    static constexpr struct {
        const char *gems, *percent;
        int usualGems, usualPercent;
    } kBoxes[] = {{"LootBoxThreshold1", "LootBoxThreshold1HealthRegainPercent", 3, 2},
        {"LootBoxThreshold2", "LootBoxThreshold2HealthRegainPercent", 6, 3},
        {"LootboxThreshold3", "LootBoxThreshold3HealthRegainPercent", 13, 5}};
    int64_t percent = 0;
    for (const auto& box : kBoxes)
        if (result["victory"].Bool() && AmountIn(result, "loot_gems") >= Setting(call, box.gems, box.usualGems).To<int64_t>())
            percent += Setting(call, box.percent, box.usualPercent).To<int64_t>();
    return percent;
}

void EndShowdown(Call& call, const Value& battle, bool isVictory, const ValueList& superstars, const ValueList& fighters)
{
    const Value showdown = battle["showdown"], opponent = showdown["opponent"];
    const Value tourney = Tourney(call, showdown["tourney"].Text()), own = StandingIn(call, tourney);
    const int64_t before = AmountIn(own, "elo"), his = AmountIn(opponent, "elo");
    const int64_t change = std::max<int64_t>(EloChange(before, his, isVictory), -before);
    AddTo(own, "elo", change);
    AddTo(own, "fights", 1);
    const std::string revenged = showdown["revenge"].Text();
    if (const Value repaid = OpenRevenge(own, revenged)) repaid.Set("r", true); // not before: the start may have been lost on the way
    const int64_t coins = isVictory ? EarnCoins(call, tourney, own, "VSCPerAttackWin", TimeOfPlay(call)) : 0;
    const int64_t xp = isVictory ? AmountIn(LeagueOf(call, tourney, before), "BasePlayerXPRewardOnWin") : 0;
    if (xp > 0) GiveRankXP(call, xp);

    ValueList team;
    for (const Value& superstar : opponent["loadout"].List())
        team.push_back(ValueMap{{"ID", superstar["ss_id"]}, {"Level", superstar["level"]}});
    Note(own, "attacks",
        ValueMap{{"m", battle["id"]}, {"t", NowSeconds()}, {"i", !revenged.empty()}, {"r", false}, {"w", isVictory}, {"e", change},
            {"a", SideOf(call, call.player["id"].Text(), call.player["name"].Text(), before, coins, OwnTeam(call, own["offence"]))},
            {"d", SideOf(call, opponent["user_id"].Text(), opponent["player_name"].Text(), his, 0, team)}});

    const ContestBonus bonus = isVictory && tourney.Contains("RBEID") ? PayContestBonus(call, tourney["RBEID"].Text(),
                                                                            tourney["CSSList"].Text(), tourney["CSSBonus"].Text(), fighters)
                                                                      : ContestBonus();
    call.Send(Message::VERSUS_END_BATTLE, isVictory, superstars,
        ValueMap{{"elo_delta", change}, {"elo", own["elo"]}, {"opponent_elo", his - change}, {"xp", xp}, {"vsc_delta", coins},
            {"extra_health", HealthBonusOf(call, call.player["battle_result"])}},
        bonus.rewards, bonus.progress);
    call.Send(Message::GET_MATCH_RESULTS, "versus", isVictory, superstars);
}

void EndShowdowns(Call& call)
{
    for (const Value& tourney : call.content.Table("VersusTourney").List()) StandingIn(call, tourney);
}

void SendWeeklyRewards(Call& call)
{
    EndShowdowns(call); // a week may just have ended
    if (const Value* rewards = call.player.Find("versus_rewards"); rewards && rewards->Count() > 0)
        call.Send(Message::VERSUS_GET_WEEKLY_REWARD, *rewards);
}

ValueList UnreadWeeklyRewards(Call& call)
{
    EndShowdowns(call);
    ValueList ids;
    if (const Value* rewards = call.player.Find("versus_rewards"))
        for (const Value& reward : rewards->List())
            if (reward["s"].Text().empty()) ids.push_back(reward["id"]);
    return ids;
}

static const bool s_added = AddAnswers(kAnswers);
extern const Doings kVersusDoings = kDoings;
