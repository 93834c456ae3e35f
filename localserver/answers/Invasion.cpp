#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/InvasionSeason.h"
#include "localserver/Mailbag.h"
#include "localserver/people/Club.h"
#include "localserver/people/Life.h"
#include "localserver/people/Lineup.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <array>
#include <map>

// Invasions. The map is not stored: whoever asks gets what the three teams have done since the battle began, played from the start,
// with the player's own attacks at their time. Stored are his team, his defences and his attacks.
namespace {

constexpr int kTeams = 3, kNeutral = 4, kPointsOfWin = 10, kPointsOfCity = 30;
constexpr int kSecondsBetweenAttacks = 420;
constexpr int64_t kReckoning = 60; // s from the end of the battle to the prizes

enum About : uint64_t { OfPlace = 611, OfRival, OfGuard, OfAttacks };

// ---- Which one

struct Invasion {
    std::string id, state;
    int64_t preparation = 0, battle = 0, end = 0;
    bool IsBattle() const { return state == "Battle"; }
};

// The one that runs, or the last one. With an id that one, if it has begun.
Invasion FindInvasion(const Call& call, const std::string& wanted = {})
{
    const int64_t now = NowSeconds();
    Invasion invasion;
    for (const Value& row : call.content.Table("InvasionDetail").List()) {
        const auto at = [&](const char* column) { return RunningWeeks::SecondsOf(row[column]); };
        if (at("PreparationStart") > now) continue;
        std::string day = row["PreparationStart"].Text().substr(0, 10);
        std::erase(day, '-');
        const char* state = now < at("PreparationEnd") ? "Preparation"
                            : now < at("BattleStart")  ? "MatchMaking"
                            : now < at("BattleEnd")    ? "Battle"
                                                       : "PostInvasion";
        const std::string id = row["ID"].Text() + "_" + day;
        if (wanted.empty() || id == wanted) invasion = {id, state, at("PreparationStart"), at("BattleStart"), at("BattleEnd")};
    }
    return invasion;
}

// ---- Who

std::string FactionId(const Call& call) { return call.player["faction"].IsNull() ? "" : call.player["faction"]["syndicate_id"].Text(); }

// "faction:index". The player may be a guest in another faction's, or have founded his own.
std::string FactionIn(const std::string& team) { return team.substr(0, team.find(':')); }
int IndexIn(const std::string& team) { return std::atoi(team.substr(team.find(':') + 1).c_str()); }
bool IsClub(const Call& call, const std::string& faction) { return !faction.empty() && faction == FactionId(call); }
Faction FindFaction(const Call& call, const std::string& id) { return IsClub(call, id) ? Club(call.player).Base() : Faction::Find(id); }
Faction OwnFaction(const Call& call) { return FindFaction(call, FactionId(call)); }
std::string NameOfFaction(const Call& call, const std::string& id)
{
    if (IsClub(call, id)) return Club(call.player).Name();
    const Faction faction = Faction::Find(id);
    return faction.number == Faction::kNone ? "" : faction.Name();
}

void MailPrize(Call& call);

// What the player has done in the present invasion; a new one begins without anything.
Value Own(Call& call, const Invasion& invasion)
{
    const Value* kept = call.player.Find("invasion");
    if (kept && kept->IsMap() && (*kept)["id"] == Value(invasion.id)) return *kept;
    if (kept && kept->IsMap()) MailPrize(call);
    call.player.Set(
        "invasion", ValueMap{{"id", invasion.id}, {"team", ""}, {"guards", ValueMap()}, {"attacks", ValueList()}, {"claimed", false}});
    return call.player["invasion"];
}

// Three teams, in the order in which the map counts them. The player's may be any of them.
struct Sides {
    std::array<std::string, kTeams> teams;
    std::array<Faction, kTeams> factions{Faction(0), Faction(0), Faction(0)};
    int own = 0;

    int Find(const std::string& team) const { return int(std::ranges::find(teams, team) - teams.begin()); } // kTeams: none of them
};

Sides FindSides(const Call& call, const Invasion& invasion, const std::string& ownTeam)
{
    Sides sides;
    sides.own = int(Fate(invasion.id, OfPlace) % kTeams);
    const Faction own = FindFaction(call, FactionIn(ownTeam));
    const int first = own.number == Faction::kNone ? 0 : own.number;
    for (int i = 0; i < kTeams; ++i) {
        const int steps = (i - sides.own + kTeams) % kTeams; // 0: the player's
        const int stride = 1 + int(Fate(invasion.id, OfRival) % 100);
        sides.factions[size_t(i)] = Faction((first + steps * stride) % Faction::kAll);
        sides.teams[size_t(i)] = steps == 0 ? ownTeam : sides.factions[size_t(i)].Id() + ":0";
    }
    return sides;
}

// ---- The map

// The layout is written for a player whose team is the first.
int Turned(int number, int own) { return (number - 1 - own + kTeams) % kTeams + 1; }
int TurnedBack(int number, int own) { return (number - 1 + own) % kTeams + 1; }

struct Slot {
    std::map<int, int64_t> beaten; // by which side, and when
    bool isPair = false;
};
struct City {
    int position, index; // as the server counts
    std::string layout;  // id of its row
    int owner;           // a side, or kTeams for nobody
    std::vector<std::vector<Slot>> nodes;
    std::vector<int> next; // for each node, those behind it as bits
    int64_t taken = 0;
    std::string Id() const { return std::to_string(position) + ":" + std::to_string(index); }
};

std::vector<std::string> Cells(const std::string& text, char separator)
{
    std::vector<std::string> cells(1);
    for (const char letter : text) letter == separator ? void(cells.emplace_back()) : void(cells.back() += letter);
    return cells;
}

std::vector<City> EmptyMap(const Call& call, const Sides& sides)
{
    std::vector<City> map;
    for (const Value& row : call.content.Table("InvasionMapLayout").List()) {
        const int team = row["TeamPosition"].To<int>(), index = row["ElementIndex"].To<int>();
        const bool isNeutral = team == kNeutral;
        City city{isNeutral ? kNeutral : TurnedBack(team, sides.own), isNeutral && index > 0 ? TurnedBack(index, sides.own) : index,
            row["ID"].Text(), isNeutral ? kTeams : TurnedBack(team, sides.own) - 1, {}, {}};
        const Value cityRow = call.content.Table("InvasionCityLayout")[row["InvasionCityLayoutID"].To<int>()];
        for (int node = 0; cityRow.Contains(std::to_string(node)); ++node) {
            const std::vector<std::string> cells = Cells(cityRow[std::to_string(node)].Text(), ',');
            if (cells.size() < 13 || cells[1] != "Node") continue;
            city.nodes.emplace_back(size_t(std::atoi(cells[8].c_str())), Slot{{}, cells[7] == "TagTeam"});
            int behind = 0;
            for (const std::string& id : {cells[4], cells[5]}) behind |= id.empty() ? 0 : 1 << std::atoi(id.c_str());
            city.next.push_back(behind);
        }
        map.push_back(std::move(city));
    }
    return map;
}

bool AreNeighbours(const Call& call, const City& city, const City& other, int own)
{
    const Value row = call.content.Row("InvasionMapLayout", city.layout);
    const int position = other.position == kNeutral ? kNeutral : Turned(other.position, own);
    const int index = other.position == kNeutral && other.index > 0 ? Turned(other.index, own) : other.index;
    const Value* linked = row.Find("LinkTeam" + std::to_string(position));
    const std::vector<std::string> indexes = Cells(linked ? linked->Text() : "", ',');
    return std::ranges::find(indexes, std::to_string(index)) != indexes.end();
}

bool IsBeaten(const std::vector<Slot>& node, int side)
{
    return std::ranges::all_of(node, [side](const Slot& slot) { return slot.beaten.contains(side); });
}

// A node can be attacked when one before it has fallen.
bool IsOpen(const City& city, size_t node, int side)
{
    bool hasBefore = false;
    for (size_t i = 0; i < city.nodes.size(); ++i)
        if (city.next[i] >> node & 1) {
            if (IsBeaten(city.nodes[i], side)) return true;
            hasBefore = true;
        }
    return !hasBefore;
}

struct Attack {
    int64_t time;
    int side;
    std::string player, name;
    City* city;
    size_t node, slot;
    bool isWon;
    uint64_t luck;
    int owner = kTeams; // of the city at that time
    int64_t taken = 0;  // since when
};

// The battle up to now.
struct Battle {
    std::vector<City> map;
    std::array<int, kTeams> points{};
    std::vector<Attack> attacks;

    void Play(Attack& attack)
    {
        attack.owner = attack.city->owner;
        attack.taken = attack.city->taken;
        attacks.push_back(attack);
        if (!attack.isWon) return;
        points[size_t(attack.side)] += kPointsOfWin;
        City& city = *attack.city;
        city.nodes[attack.node][attack.slot].beaten[attack.side] = attack.time;
        if (city.next[attack.node] != 0 || !IsBeaten(city.nodes[attack.node], attack.side)) return;
        city.owner = attack.side; // the last node has fallen
        city.taken = attack.time;
        points[size_t(attack.side)] += kPointsOfCity;
        for (std::vector<Slot>& node : city.nodes)
            for (Slot& slot : node) slot.beaten.clear();
    }
};

// The next place that somebody of a side can attack; what he has chosen first may have fallen meanwhile.
bool FindTarget(const Call& call, Battle& battle, int own, Attack& attack)
{
    const size_t first = size_t(attack.luck % battle.map.size());
    for (size_t i = 0; i < battle.map.size(); ++i) {
        City& city = battle.map[(first + i) % battle.map.size()];
        if (city.owner == attack.side || city.index == 0) continue; // nobody storms a headquarters
        const bool isNear = std::ranges::any_of(
            battle.map, [&](const City& other) { return other.owner == attack.side && AreNeighbours(call, city, other, own); });
        for (size_t node = 0; isNear && node < city.nodes.size(); ++node)
            for (size_t slot = 0; slot < city.nodes[node].size(); ++slot)
                if (!city.nodes[node][slot].beaten.contains(attack.side) && IsOpen(city, node, attack.side)) {
                    attack.city = &city;
                    attack.node = node;
                    attack.slot = slot;
                    return true;
                }
    }
    return false;
}

City* FindCity(std::vector<City>& map, const std::string& id)
{
    const auto city = std::ranges::find_if(map, [&](const City& one) { return one.Id() == id; });
    return city == map.end() ? nullptr : &*city;
}

Battle PlayBattle(Call& call, const Invasion& invasion, const Sides& sides, int64_t until)
{
    Battle battle;
    battle.map = EmptyMap(call, sides);
    std::vector<Attack> attacks;
    for (int side = 0; side < kTeams; ++side) {
        const Habit habit{Fate(invasion.id, OfAttacks, uint64_t(side)), Crowd::Of(sides.factions[size_t(side)]), kSecondsBetweenAttacks};
        for (const Act& act : ActsBetween(habit, invasion.battle, std::min(until, invasion.end)))
            attacks.push_back(
                {act.time, side, Person(act.who).Id(), Person(act.who).Name(), nullptr, 0, 0, act.luck % 5 < 3, act.luck / 5});
    }
    for (const Value& own : call.player["invasion"]["attacks"].List())
        if (City* city = FindCity(battle.map, own["element"].Text()); city && own["node"].To<size_t>() < city->nodes.size())
            attacks.push_back(
                {own["time"].To<int64_t>(), sides.own, call.player["id"].Text(), call.player["name"].Text(), city, own["node"].To<size_t>(),
                    std::min(own["slot"].To<size_t>(), city->nodes[own["node"].To<size_t>()].size() - 1), own["won"].Bool(), 0});
    std::ranges::stable_sort(attacks, {}, &Attack::time);
    for (Attack& attack : attacks)
        if (attack.city || FindTarget(call, battle, sides.own, attack)) battle.Play(attack);
    return battle;
}

// ---- Superstars on the map

Value Fighters(const ValueList& lineup)
{
    ValueList fighters;
    for (const Value& superstar : lineup)
        fighters.push_back(
            ValueMap{{"ss_id", superstar["ID"]}, {"level", superstar["Level"]}, {"hp", 400 + 25 * superstar["Level"].To<int>()},
                {"talent", 20 * superstar["Level"].To<int>()}, {"moves", ValueList()}, {"badges", ValueList()}});
    return fighters;
}

Value Entry(const std::string& id, const std::string& name, const char* status, const Value& loadout)
{
    return ValueMap{{"user_id", id}, {"user_name", name}, {"status", status}, {"remain_hp", ValueList()}, {"loadout", loadout}};
}

std::string PlaceOf(const City& city, size_t node, size_t slot)
{
    return city.Id() + ":" + std::to_string(node) + ":" + std::to_string(slot);
}

// Men hold the cities that belong to somebody.
Value Defender(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot)
{
    const std::string place = PlaceOf(city, node, slot);
    const bool isNobodys = city.owner == kTeams;
    if (city.owner == sides.own && city.taken == 0)
        if (const Value* guard = call.player["invasion"]["guards"].Find(place))
            return Entry(call.player["id"].Text(), call.player["name"].Text(), "NA", (*guard)["loadout"]);
    const Faction& faction = sides.factions[size_t(isNobodys ? 0 : city.owner)];
    const Person guard(
        isNobodys ? int(Fate(place, OfGuard) % Person::kAll) : faction.First() + int(Fate(place, OfGuard) % uint64_t(faction.Size())));
    const Strength strength = city.index == 0 ? Strength::Stronger : node == 0 ? Strength::Weaker : Strength::Equal;
    const GenderType gender = isNobodys ? GenderType::Universal : GenderType::Male;
    return Entry(guard.Id(), guard.Name(), "NA", Fighters(LineupOf(call, guard, city.nodes[node][slot].isPair ? 2 : 1, strength, gender)));
}

Value DescribeCity(const Call& call, const Sides& sides, const City& city, bool isPreparing)
{
    const std::string owner = city.owner == kTeams ? "Neutral" : sides.teams[size_t(city.owner)];
    ValueMap nodes;
    for (size_t node = 0; node < city.nodes.size(); ++node) {
        ValueMap slots;
        for (size_t slot = 0; slot < city.nodes[node].size(); ++slot) {
            ValueMap entries;
            // Before the battle every second place is still free.
            const bool isGuarded = !isPreparing || Fate(PlaceOf(city, node, slot), OfGuard) % 2 == 0 ||
                                   call.player["invasion"]["guards"].Contains(PlaceOf(city, node, slot));
            if (isGuarded) entries.Set(owner, Json::Write(Defender(call, sides, city, node, slot)));
            for (const auto& [side, time] : city.nodes[node][slot].beaten)
                entries.Set(sides.teams[size_t(side)], Json::Write(Entry("", "", "Defeated", ValueList())));
            slots.Set(std::to_string(slot), entries);
        }
        nodes.Set(std::to_string(node), slots);
    }
    return ValueMap{{"team_id", city.position == kNeutral ? std::string("Neutral") : sides.teams[size_t(city.position - 1)]},
        {"team_position", city.position}, {"element_index", city.index}, {"owner_team_id", owner}, {"taken_time", 0}, {"frozen_expire", 0},
        {"nodes", nodes}};
}

// ---- Answers

std::string OwnTeam(Call& call, const Invasion& invasion)
{
    const Value own = Own(call, invasion);
    if (own["team"].Text().empty() && !FactionId(call).empty() && invasion.state != "Preparation")
        own.Set("team", FactionId(call) + ":0"); // whoever has chosen none fights with the first
    return own["team"].Text();
}

Value Standings(Call& call, const Invasion& invasion, const std::string& team)
{
    const Sides sides = FindSides(call, invasion, team);
    const Battle battle = PlayBattle(call, invasion, sides, NowSeconds());
    ValueList rows;
    for (int side = 0; side < kTeams; ++side)
        rows.push_back(ValueMap{{"team_id", sides.teams[size_t(side)]}, {"invasion_point", battle.points[size_t(side)]},
            {"invasion_point_multiplier", 1}, {"faction_name", NameOfFaction(call, FactionIn(sides.teams[size_t(side)]))},
            {"controlled_city", std::ranges::count(battle.map, side, &City::owner)}});
    std::ranges::stable_sort(rows, std::greater(), [](const Value& row) { return row["invasion_point"].To<int>(); });
    return rows;
}

int RankOf(const Value& standings, const std::string& team)
{
    for (int i = 0; i < standings.Count(); ++i)
        if (standings[i]["team_id"] == Value(team)) return i + 1;
    return kTeams;
}

Value Prize(Call& call, const Invasion& invasion, const std::string& team)
{
    if (team.empty() || invasion.state != "PostInvasion" || NowSeconds() < invasion.end + kReckoning)
        return ValueMap{{"invasion_id", ""}, {"claimed", 0}, {"items", ""}};
    const Value row = call.content.Row("InvasionReward", "Bronze_" + std::to_string(RankOf(Standings(call, invasion, team), team)));
    return ValueMap{{"invasion_id", invasion.id}, {"claimed", call.player["invasion"]["claimed"].Bool() ? 1 : 0}, {"items", row["Reward"]}};
}

// Not more than a team holds, with a place for the player.
std::vector<Person> PeopleOf(const Call& call, const std::string& faction)
{
    constexpr size_t kMost = 24;
    const Faction block = FindFaction(call, faction);
    std::vector<Person> people;
    if (IsClub(call, faction)) people = Club(call.player).Members();
    else if (block.number != Faction::kNone)
        for (int number = block.First(); number < block.First() + block.Size(); ++number) people.emplace_back(number);
    while (people.size() > kMost) people.pop_back();
    return people;
}

// What nobody has claimed comes by mail when the next invasion begins.
void MailPrize(Call& call)
{
    const Value kept = call.player["invasion"];
    const Invasion invasion = FindInvasion(call, kept["id"].Text());
    if (invasion.id.empty() || kept["claimed"].Bool()) return;
    const std::string items = Prize(call, invasion, kept["team"].Text())["items"].Text();
    if (items.empty()) return;
    ValueList rewards;
    for (const std::string& item : Cells(items, ',')) rewards.push_back(item);
    SendMail(call, "Inbox",
        ValueMap{{"src_name", "System"}, {"subject", "!!INVASION_MAIL"}, {"body", "!!INVASION_MAIL_WORDS"},
            {"custom_data", ValueMap{{"notify_id", "InvasionReward"}, {"rewards", rewards}}}});
}

std::string SeasonId(const Call& call)
{
    const Value season = RunningWeeks::RowAt(call.content, "InvasionSeason", "Start", "End", NowSeconds());
    return season ? season["ID"].Text() : "";
}

void InvasionData(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnTeam(call, invasion);
    const bool isMatched = !team.empty() && invasion.state != "Preparation";
    ValueList used;
    for (const auto& [place, guard] : call.player["invasion"]["guards"].Map())
        for (const Value& superstar : invasion.state == "PostInvasion" ? ValueList() : guard["loadout"].List())
            used.push_back(ValueMap{{"ss_id", superstar["ss_id"]}});
    ValueMap user{{"user_id", call.player["id"]}, {"is_leader", false}, {"rank", 1}, {"used_wrestlers", used}};
    ValueList results;
    Value points(0), ownRank(1); // of the faction's first team
    if (!team.empty()) {
        const Value standings = isMatched ? Standings(call, invasion, team) : Value(ValueList());
        const int rank = isMatched ? RankOf(standings, team) : 1;
        user.Set("team",
            ValueMap{{"team_index", IndexIn(team)}, {"faction_id", FactionIn(team)}, {"invasion_id", invasion.id},
                {"battle_id", isMatched ? "battle-" + invasion.id : ""}, {"member_count", int(PeopleOf(call, FactionIn(team)).size()) + 1},
                {"point", isMatched ? standings[rank - 1]["invasion_point"] : Value(0)}, {"rank", rank}});
        user.Set("reward", Prize(call, invasion, team));
        if (isMatched) results = standings.List();
        if (isMatched && FactionIn(team) == FactionId(call)) points = standings[rank - 1]["invasion_point"], ownRank = rank;
    }
    const std::string faction = FactionId(call);
    const int members = int(PeopleOf(call, faction).size()) + 1;
    call.Send(Message::GET_INVASION_DATA,
        ValueMap{{"invasion_state", invasion.state}, {"invasion_id", invasion.id}, {"faction_name", NameOfFaction(call, faction)},
            {"faction_member", members}, {"faction_point_data", FactionInSeason(call)}, {"user_invasion_data", user},
            {"invasion_result", results},
            {"faction_team_data",
                ValueMap{{"invasion_id", invasion.id},
                    {"teams", ValueList{ValueMap{{"index", 0}, {"member_count", members}, {"point", points}, {"rank", ownRank}}}}}}});
}

void InvasionStateNow(Call& call) { call.Send(Message::GET_INVASION_STATE, ValueMap{{"invasion_state", FindInvasion(call).state}}); }

void InvasionResult(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    call.Send(Message::GET_INVASION_RESULT, ValueMap{{"teams", Standings(call, invasion, OwnTeam(call, invasion))}});
}

void ClaimReward(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const Value prize = Prize(call, invasion, OwnTeam(call, invasion));
    if (prize["items"].Text().empty()) return call.Refuse(Message::CLAIM_INVASION_REWARD, Refusal::CANNOTCLAIMREWARD);
    const bool isPaid = prize["claimed"].To<int>() != 0; // whoever asks again has missed the reply
    call.player["invasion"].Set("claimed", true);
    for (const std::string& item : Cells(prize["items"].Text(), ',')) {
        const Portion portion(item);
        call.Give(portion.item, isPaid ? 0 : portion.amount);
    }
    prize.Set("claimed", 1);
    call.Send(Message::CLAIM_INVASION_REWARD, ValueMap{{"reward", prize}});
}

void ResetEnergy(Call& call)
{
    constexpr int kFull = 10;
    call.Give("InvasionEnergy", std::max<int64_t>(0, kFull - call.BalanceOf("InvasionEnergy")));
    call.Send(Message::RESET_INVASION_ENERGY, ValueMap{{"id", call.Text("invasion_id")}});
}

// ---- Teams

Value DescribeTeam(const Call& call, const std::string& team, const std::string& own)
{
    const std::string faction = FactionIn(team), name = NameOfFaction(call, faction);
    ValueList members;
    for (const Person& person : PeopleOf(call, faction))
        members.push_back(ValueMap{{"player_id", person.Id()}, {"name", person.Name()}, {"level", 3}, {"elo", 1000},
            {"talent_score", 200 + int(900 * person.Ability())}, {"is_leader", members.empty()}, {"faction_id", faction},
            {"faction_name", name}});
    if (team == own)
        members.push_back(ValueMap{{"player_id", call.player["id"]}, {"name", call.player["name"]}, {"level", 3}, {"talent_score", 500},
            {"elo", 1000}, {"is_leader", false}, {"faction_id", FactionId(call)}, {"faction_name", NameOfFaction(call, FactionId(call))}});
    return ValueMap{{"team_id", team}, {"is_opened", IndexIn(team) == 0}, {"faction_name", name}, {"members", members}};
}

// The faction's first, and the player's wherever it is: the game takes him for one without a team otherwise.
void TeamsInfo(Call& call)
{
    const std::string own = OwnTeam(call, FindInvasion(call)), first = FactionId(call).empty() ? "" : FactionId(call) + ":0";
    ValueList teams;
    if (!first.empty()) teams.push_back(DescribeTeam(call, first, own));
    if (!own.empty() && own != first) teams.push_back(DescribeTeam(call, own, own));
    call.Send(Message::GET_INVASION_TEAM_INFO, teams);
}

void TeamInfo(Call& call)
{
    const std::string id = call.Text("team_id");
    if (FindFaction(call, FactionIn(id)).number == Faction::kNone)
        return call.Refuse(Message::GET_SINGLE_INVASION_TEAM_INFO, Refusal::INVASIONTEAMDATANOTFOUND);
    call.Send(Message::GET_SINGLE_INVASION_TEAM_INFO, DescribeTeam(call, id, OwnTeam(call, FindInvasion(call))));
}

void JoinTeam(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    if (invasion.state != "Preparation") return call.Refuse(Message::JOIN_INVASION_TEAM, Refusal::INVASIONINVALIDPHASE);
    const std::string team = call.Text("faction_id") + ":" + std::to_string(call.Int("team_index"));
    const Value own = Own(call, invasion);
    own.Set("team", team);
    own.Set("guards", ValueMap());
    call.Send(Message::JOIN_INVASION_TEAM, ValueMap{{"team_id", team}, {"invasion_id", invasion.id}, {"season_id", SeasonId(call)}});
}

void LeaveTeam(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    if (invasion.state != "Preparation") return call.Refuse(Message::LEAVE_INVASION_TEAM, Refusal::INVASIONINVALIDPHASE);
    const Value own = Own(call, invasion);
    const std::string team = own["team"].Text();
    own.Set("team", "");
    own.Set("guards", ValueMap());
    call.Send(Message::LEAVE_INVASION_TEAM, ValueMap{{"team_id", team}, {"invasion_id", invasion.id}, {"season_id", SeasonId(call)}});
}

void SearchTeam(Call& call)
{
    ValueList teams;
    for (int i = 0; i < 3; ++i)
        teams.push_back(
            DescribeTeam(call, Faction(int(Fate(uint64_t(NowSeconds() / 600), OfRival, uint64_t(i)) % Club::kReserve)).Id() + ":0", ""));
    call.Send(
        Message::SEARCH_INVASION_TEAM_OUTSIDE, ValueMap{{"last_talent_noise", call.Int("last_talent_noise") + 5}, {"teams_info", teams}});
}

// ---- The map

void MapData(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnTeam(call, invasion);
    if (team.empty()) return call.Refuse(Message::GET_MAP_DATA, Refusal::INVASIONUSERDATANOTFOUND);
    const Sides sides = FindSides(call, invasion, team);
    const Battle battle = PlayBattle(call, invasion, sides, NowSeconds());
    const bool isPreparing = invasion.state == "Preparation";
    ValueList cities, results;
    for (const City& city : battle.map) cities.push_back(DescribeCity(call, sides, city, isPreparing));
    for (int side = 0; side < kTeams; ++side)
        results.push_back(ValueMap{{"team_id", sides.teams[size_t(side)]}, {"invasion_point", battle.points[size_t(side)]},
            {"faction_name", NameOfFaction(call, FactionIn(sides.teams[size_t(side)]))}});
    call.Send(Message::GET_MAP_DATA,
        ValueMap{{"teams", ValueList(sides.teams.begin(), sides.teams.end())}, {"faction_name", NameOfFaction(call, FactionIn(team))},
            {"map_data", cities}, {"pings", ValueList()}, {"results", results}});
}

ValueMap PlaceIn(const Call& call)
{
    ValueMap place;
    for (const char* key : {"team_position", "element_index", "node_index", "slot_index"}) place.Set(key, call.Int(key));
    return place;
}
std::string PlaceText(const Call& call)
{
    return call.Text("team_position") + ":" + call.Text("element_index") + ":" + call.Text("node_index") + ":" + call.Text("slot_index");
}

Value FindSuperstar(const Call& call, const std::string& row)
{
    for (const Value& superstar : call.player["superstars"].List())
        if (RowOf(call, superstar)["ID"] == Value(row)) return superstar;
    return {};
}

void SetDefence(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const Value own = Own(call, invasion);
    if (invasion.state != "Preparation") return call.Refuse(Message::SET_INVASION_DEFENSE_SLOT, Refusal::INVASIONINVALIDPHASE);
    ValueList lineup;
    for (const Value& id : call.Json("wrestlers").List()) {
        const Value superstar = FindSuperstar(call, id.Text());
        if (!superstar) return call.Refuse(Message::SET_INVASION_DEFENSE_SLOT, Refusal::WRESTLERNOTFOUND);
        lineup.push_back(ValueMap{{"ID", id}, {"Level", LevelOf(call, superstar)}});
    }
    const std::string place = PlaceText(call);
    for (const auto& [other, guard] : own["guards"].Map())
        for (const Value& superstar : guard["loadout"].List())
            if (other != place && std::ranges::any_of(lineup, [&](const Value& one) { return one["ID"] == superstar["ss_id"]; }))
                return call.Refuse(Message::SET_INVASION_DEFENSE_SLOT, Refusal::WRESTLERISINANOTHERSLOT);
    const Value loadout = Fighters(lineup);
    own["guards"].Set(place, ValueMap{{"loadout", loadout}});
    ValueMap answer = PlaceIn(call);
    answer.Set("time", NowMilliseconds());
    answer.Set("slot_data", ValueMap{{"user_id", call.player["id"]}, {"user_name", call.player["name"]}, {"loadout", loadout}});
    call.Send(Message::SET_INVASION_DEFENSE_SLOT, answer);
}

void RemoveDefence(Call& call)
{
    const Value own = Own(call, FindInvasion(call));
    own["guards"].Map().Remove(PlaceText(call));
    call.Send(Message::REMOVE_INVASION_DEFENSE_SLOT, PlaceIn(call));
}

void Ping(Call& call)
{
    constexpr int kLasts = 3600;
    call.Send(Message::INVASION_PING_SIGNAL, ValueMap{{"team_position", call.Int("team_position")},
                                                 {"element_index", call.Int("element_index")}, {"ping_time", NowSeconds() + kLasts}});
}

Value Side(const Call& call, const Sides& sides, int side, const std::string& id, const std::string& name, const Value& loadout, int points)
{
    const std::string team = side == kTeams ? "Neutral" : sides.teams[size_t(side)];
    return ValueMap{
        {"team_id", team}, {"user_id", id}, {"user_name", name}, {"point", ValueList{points}}, {"multiplier", 1}, {"loadout", loadout}};
}

Value Log(const Call& call, const Sides& sides, const Attack& attack)
{
    City city = *attack.city; // as it was
    city.owner = attack.owner;
    city.taken = attack.taken;
    const Value defender = Defender(call, sides, city, attack.node, attack.slot);
    const int person = Person::Find(attack.player).number;
    const int count = attack.city->nodes[attack.node][attack.slot].isPair ? 2 : 1;
    const Value fighters = person == Person::kNobody ? Value(ValueList()) : Fighters(LineupOf(call, Person(person), count));
    return ValueMap{{"time", attack.time}, {"element_id", attack.city->Id()}, {"node_id", std::to_string(attack.node)},
        {"slot_id", std::to_string(attack.slot)}, {"result", attack.isWon ? "Win" : "Defeat"},
        {"attack", Side(call, sides, attack.side, attack.player, attack.name, fighters, attack.isWon ? kPointsOfWin : 0)},
        {"defend", Side(call, sides, attack.owner, defender["user_id"].Text(), defender["user_name"].Text(), defender["loadout"], 0)}};
}

void BattleLogs(Call& call)
{
    constexpr size_t kShown = 40;
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnTeam(call, invasion);
    const Sides sides = FindSides(call, invasion, team);
    const Battle battle = PlayBattle(call, invasion, sides, NowSeconds());
    ValueList logs;
    for (size_t i = battle.attacks.size(); i > 0 && logs.size() < kShown; --i)
        if (const Attack& attack = battle.attacks[i - 1]; attack.side == sides.own || attack.owner == sides.own)
            logs.push_back(Log(call, sides, attack));
    call.Send(Message::INVASION_BATTLE_LOGS, ValueMap{{"teams_info", Standings(call, invasion, team)}, {"battle_logs", logs}});
}

// ---- Attacks

void StartMatch(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    if (!invasion.IsBattle()) return call.Refuse(Message::INVASION_START_MATCH, Refusal::INVASIONINVALIDPHASE);
    if (!call.Pay("InvasionEnergy", 1)) return call.Refuse(Message::INVASION_START_MATCH, Refusal::INVALIDINPUT);
    constexpr int kLongest = 600; // s
    const Value own = Own(call, invasion);
    own.Set("fights", true);
    call.Send(Message::INVASION_START_MATCH, ValueMap{{"expected_end", NowSeconds() + kLongest}, {"match", NewId()}});
}

// Whoever asks again has missed the reply: it comes once more, and pays nothing.
void EndMatch(Call& call)
{
    const Value* kept = call.player.Find("invasion");
    const bool isKnown = kept && kept->IsMap(), fights = isKnown && kept->Contains("fights") && (*kept)["fights"].Bool();
    if (isKnown && !fights && kept->Contains("result")) {
        call.Give("SoftCurrency", 0);
        return call.Send(Message::INVASION_END_MATCH, (*kept)["result"]);
    }
    if (!fights) return call.Refuse(Message::INVASION_END_MATCH, Refusal::MATCHNOTSTARTED);
    const bool isWon = call.Text("win") == "1";
    const Value own = Own(call, FindInvasion(call));
    own["attacks"].List().push_back(ValueMap{{"time", NowSeconds()}, {"element", call.Text("element_id")}, {"node", call.Int("node_id")},
        {"slot", call.Int("slot_id")}, {"won", isWon}});
    ValueList rewards;
    if (isWon) {
        constexpr int kCoins = 300;
        call.Give("SoftCurrency", kCoins);
        CountInvasionPoints(call, kPointsOfWin);
        rewards.push_back(ValueMap{{"id", "SoftCurrency"}, {"amount", kCoins}});
    }
    own.Set("fights", false);
    own.Set("result", ValueMap{{"points", ValueList{isWon ? kPointsOfWin : 0}}, {"rewards", rewards}});
    call.Send(Message::INVASION_END_MATCH, own["result"]);
}

// ---- The season

void TopLeague(Call& call) { call.Send(Message::GET_INVASION_LEADERBOARD_TOP_LEAGUE, SeasonRanks(call, "top_league", false)); }
void OwnLeague(Call& call) { call.Send(Message::GET_INVASION_LEADERBOARD_MY_LEAGUE, SeasonRanks(call, "my_league", true)); }

// ---- What happens while the player looks on

Habit Fighting(const Call& call)
{
    const Value* own = call.player.Find("invasion");
    const Invasion invasion = FindInvasion(call);
    if (!own || !own->IsMap() || (*own)["team"].Text().empty() || (*own)["id"] != Value(invasion.id) || !invasion.IsBattle())
        return {.crowd = {.count = 0}};
    return {Fate(invasion.id, OfAttacks, kTeams), Crowd{}, kSecondsBetweenAttacks / kTeams};
}

// The newest attack, to those who follow the battle.
void TellAttack(Call& call, const Act& act)
{
    const Invasion invasion = FindInvasion(call);
    const Sides sides = FindSides(call, invasion, call.player["invasion"]["team"].Text());
    const Battle battle = PlayBattle(call, invasion, sides, act.time);
    if (battle.attacks.empty()) return;
    const Attack& attack = battle.attacks.back();
    const auto publish = [&](int code, const Value& data) {
        call.Publish("invasion_battle_battle-" + invasion.id, ValueMap{{"timetoken", attack.time}, {"code", code}, {"data", data}});
    };
    publish(28352, ValueMap{{"log", Log(call, sides, attack)}});
    const City& city = *attack.city;
    if (city.taken != attack.time) return;
    const std::string& winner = sides.teams[size_t(city.owner)];
    publish(28353,
        ValueMap{{"points", ValueMap{{winner, kPointsOfCity}}},
            {"updates", ValueList{ValueMap{{"team_position", city.position}, {"element_index", city.index}, {"owner_team_id", winner}}}}});
}

const Answer kAnswers[] = {
    {"POST lk_invasion/overall/get_invasion_data/", InvasionData},
    {"POST lk_invasion/overall/get_invasion_state/", InvasionStateNow},
    {"POST lk_invasion/overall/get_invasion_result/", InvasionResult},
    {"POST lk_invasion/overall/claim_invasion_reward/", ClaimReward},
    {"POST lk_invasion/overall/reset_energy/", ResetEnergy},
    {"POST lk_invasion/overall/get_syndicates_symbol/",
        R"([28006, 0, {"symbols": ["!!ALLIANCELOGOS_L1_NAME", "!!ALLIANCELOGOS_L2_NAME", "!!ALLIANCELOGOS_L3_NAME"]}])"},
    {"POST lk_invasion/team/get_teams_info/", TeamsInfo},
    {"POST lk_invasion/team/get_a_team_info/", TeamInfo},
    {"POST lk_invasion/team/join_team/", JoinTeam},
    {"POST lk_invasion/team/leave_team/", LeaveTeam},
    {"POST lk_invasion/team/player_search_team/", SearchTeam},
    {"POST lk_invasion/map/get_map_data/", MapData},
    {"POST lk_invasion/map/get_element_data_detail/", "[28204, 0, {}]"},
    {"POST lk_invasion/map/set_defensive_slot/", SetDefence},
    {"POST lk_invasion/map/remove_defensive_slot/", RemoveDefence},
    {"POST lk_invasion/map/ping_signal/", Ping},
    {"POST lk_invasion/map/remove_ping_signal/", "[28212, 0, {}]"},
    {"POST lk_invasion/map/get_battle_logs/", BattleLogs},
    {"POST lk_invasion/match/start_match/", StartMatch},
    {"POST lk_invasion/match/end_match/", EndMatch},
    {"POST lk_invasion/match/disrupt_match/", "[28303, 0, {}]"},
    {"POST lk_invasion/leaderboard/get_top_100_highest_league/", TopLeague},
    {"POST lk_invasion/leaderboard/get_top_100_my_league/", OwnLeague},
};
const Doing kDoings[] = {{Fighting, TellAttack}};

} // namespace

extern const Answers kInvasionAnswers = kAnswers;
extern const Doings kInvasionDoings = kDoings;
