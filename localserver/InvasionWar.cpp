#include "localserver/InvasionWar.h"

#include "localserver/Answers.h"
#include "localserver/InvasionSeason.h"
#include "localserver/people/Acts.h"
#include "localserver/people/Club.h"
#include "localserver/people/Lineup.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <cmath>

static constexpr int kTeams = Sides::kTeams;

// ---- Which one

static Invasion ReadInvasion(const Value& row)
{
    const int64_t now = NowSeconds();
    const auto at = [&](const char* column) { return RunningWeeks::SecondsOf(row[column]); };
    std::string day = row["PreparationStart"].Text().substr(0, 10);
    std::erase(day, '-');
    const char* state = now < at("PreparationEnd") ? "Preparation"
                        : now < at("BattleStart")  ? "MatchMaking"
                        : now < at("BattleEnd")    ? "Battle"
                                                   : "PostInvasion";
    return {row["ID"].Text() + "_" + day, state, at("PreparationStart"), at("BattleStart"), at("BattleEnd")};
}

std::vector<Invasion> InvasionsBetween(const Call& call, int64_t begin, int64_t end)
{
    std::vector<Invasion> found;
    for (const Value& row : call.content.Table("InvasionDetail").List())
        if (const Invasion invasion = ReadInvasion(row); begin <= invasion.battle && invasion.battle < end) found.push_back(invasion);
    return found;
}

Invasion FindInvasion(const Call& call, const std::string& wanted)
{
    // A machine may sleep in the middle of an attack until the next one has begun.
    const std::string id = wanted.empty() && IsInAttack(call) ? call.player["invasion"]["id"].Text() : wanted;
    Invasion invasion;
    for (const Value& row : call.content.Table("InvasionDetail").List())
        if (const Invasion one = ReadInvasion(row); one.preparation <= NowSeconds() && (id.empty() || one.id == id)) invasion = one;
    // After weeks it is in no calendar any more, but the player's own knows its times.
    const Value kept = MapIn(call.player, "invasion");
    if (invasion.id.empty() && !id.empty() && kept && kept["id"] == Value(id) && kept.Contains("times")) {
        const Value times = kept["times"];
        invasion = {id, "PostInvasion", times[0].To<int64_t>(), times[1].To<int64_t>(), times[2].To<int64_t>()};
    }
    return invasion;
}

Value OwnInvasion(Call& call, const Invasion& invasion)
{
    const Value kept = MapIn(call.player, "invasion"), times = ValueList{invasion.preparation, invasion.battle, invasion.end};
    if (kept && kept["id"] == Value(invasion.id)) {
        kept.Set("times", times);
        return kept;
    }
    if (kept) {
        MailInvasionPrize(call);
        KeepInvasionPoints(call);
    }
    call.player.Set(
        "invasion", ValueMap{{"id", invasion.id}, {"times", times}, {"team", ""}, {"guards", ValueMap()}, {"attacks", ValueList()},
                        {"claimed", false}, {"roles", ValueMap()}, {"gone", ValueMap()}, {"opened", true}});
    return call.player["invasion"];
}

// What the player's record of the invasion knows of a faction: its "members", or the name of one of his own.
static Value Noted(const Call& call, const char* what, const std::string& faction)
{
    const Value noted = MapIn(MapIn(call.player, "invasion"), what);
    return noted && noted.Contains(faction) ? noted[faction] : Value();
}

static void NoteTeam(const Call& call)
{
    const Value own = call.player["invasion"];
    const Club club(call.player);
    ValueList ids;
    for (const Person& member : club.Members()) ids.push_back(member.Id());
    for (const char* key : {"members", "names"})
        if (!own.Contains(key)) own.Set(key, ValueMap());
    own["members"].Set(club.Id(), ids);
    if (club.IsFounded()) own["names"].Set(club.Id(), club.Name());
}

void LeaveInvasionTeam(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    if (invasion.id.empty()) return;
    const std::string faction = FactionIn(OwnInvasionTeam(call, invasion));
    if (faction == OwnFactionId(call)) {
        if (!Noted(call, "members", faction)) NoteTeam(call);
        call.player["invasion"].Set("fights_for", KeyInSeason(call, faction)); // its league decides on the prize
    }
    MailInvasionPrize(call);
}

std::string OwnInvasionTeam(Call& call, const Invasion& invasion)
{
    const Value own = OwnInvasion(call, invasion);
    const bool wasThere = !OwnFactionId(call).empty() && AmountIn(call.player["faction"], "joined_at") < invasion.battle;
    if (own["team"].Text().empty() && wasThere && !invasion.IsPreparation())
        own.Set("team", OwnFactionId(call) + ":0"); // whoever has chosen none fights with the first
    const std::string faction = OwnFactionId(call);
    const bool isNoted = bool(Noted(call, "members", faction));
    if (isNoted && invasion.IsPreparation()) own["members"].Map().Remove(faction); // he had left it, and is back in time
    if (!isNoted && !faction.empty() && !invasion.IsPreparation()) {
        NoteTeam(call); // whoever comes or goes now has no part in it, and changes nothing that was won
        if (!own.Contains("talent")) own.Set("talent", OwnInvasionTalent(call)); // nor does whoever trains now
    }
    return own["team"].Text();
}

// ---- Who

std::string FactionIn(const std::string& team) { return team.substr(0, team.find(':')); }
int IndexIn(const std::string& team) { return std::atoi(team.substr(team.find(':') + 1).c_str()); }
std::string OwnFactionId(const Call& call) { return call.player["faction"].IsNull() ? "" : call.player["faction"]["syndicate_id"].Text(); }

static bool IsClub(const Call& call, const std::string& faction) { return !faction.empty() && faction == OwnFactionId(call); }
Faction FindFaction(const Call& call, const std::string& id)
{
    if (IsClub(call, id)) return Club(call.player).Base();
    return Noted(call, "names", id) ? Faction(Faction::kReserve) : Faction::Find(id); // of his own, which he has left since
}
std::string NameOfFaction(const Call& call, const std::string& id)
{
    if (IsClub(call, id)) return Club(call.player).Name();
    if (const Value name = Noted(call, "names", id)) return name.Text();
    const Faction faction = Faction::Find(id);
    return faction.number == Faction::kNone ? "" : faction.Name();
}

// A few visit the first team of another faction. The first of them is in none.
static std::vector<Person> GuestsOf(const Faction& host)
{
    constexpr int kAway = 7, kLastPlace = Faction::kPlaces - 1, kMember = 4;
    std::vector<Person> guests;
    for (int i = 0; i < 3; ++i) {
        const Faction home((host.number + kAway * (i + 1)) % Faction::kReserve);
        guests.emplace_back(home.First() + (i == 0 ? kLastPlace : kMember));
    }
    return guests;
}

std::string HomeOf(const Call& call, const std::string& team, const Person& person)
{
    const bool isGuest = person.number / Faction::kPlaces != FindFaction(call, FactionIn(team)).number;
    if (!isGuest) return FactionIn(team);
    const Faction home = Faction::Of(person);
    return home.number == Faction::kNone ? "" : home.Id();
}

// The people are in the first team of their faction, and not more than it holds, with a place for the player.
std::vector<Person> PeopleIn(const Call& call, const std::string& team)
{
    constexpr size_t kMost = 24;
    std::vector<Person> people;
    if (IndexIn(team) != 0) return people;
    const std::string faction = FactionIn(team);
    const Faction block = FindFaction(call, faction);
    if (const Value ids = Noted(call, "members", faction))
        for (const Value& id : ids.List()) people.push_back(Person::Find(id.Text()));
    else if (IsClub(call, faction)) people = Club(call.player).Members();
    else if (block.number != Faction::kNone)
        for (int number = block.First(); number < block.First() + block.Size(); ++number) people.emplace_back(number);
    while (people.size() >= kMost) people.pop_back(); // one guest finds a bed in any house
    for (const Person& guest : people.empty() ? std::vector<Person>() : GuestsOf(block))
        if (people.size() < kMost) people.push_back(guest);
    if (const Value own = MapIn(call.player, "invasion"); own && own.Contains("gone") && own["team"] == Value(team)) {
        const bool isClosed = own.Contains("opened") && !own["opened"].Bool();
        std::erase_if(people,
            [&](const Person& person) { return own["gone"].Contains(person.Id()) || (isClosed && HomeOf(call, team, person) != faction); });
    }
    return people;
}

int InvasionTalentOf(const Person& person) { return 200 + int(900 * person.Ability()); }
int64_t OwnInvasionTalent(const Call& call)
{
    const Value own = MapIn(call.player, "invasion");
    return own && own.Contains("talent") ? AmountIn(own, "talent") : BestTalentOf(call);
}

static int64_t SizeOf(const Call& call, const std::string& team)
{
    const Value own = MapIn(call.player, "invasion");
    const bool isIn = own && own["team"] == Value(team);
    return int64_t(PeopleIn(call, team).size()) + isIn;
}
bool IsLargeEnough(const Call& call, const std::string& team)
{
    return !team.empty() && SizeOf(call, team) >= AmountIn(call.content.Row("MiscParams", "MinNumberOfPlayerEachTeam"), "Value");
}

// As the team's page shows it.
static double BonusOf(const Call& call, const std::string& team)
{
    const std::vector<Person> people = PeopleIn(call, team);
    int64_t talent = SizeOf(call, team) > int64_t(people.size()) ? OwnInvasionTalent(call) : 0;
    for (const Person& person : people) talent += InvasionTalentOf(person);
    double bonus = 1;
    for (const Value& row : call.content.Table("InvasionTalentExtraPoint").List())
        if (const int64_t more = talent - AmountIn(row, "MinTalent"); more >= 0) {
            const int64_t steps = more / std::max<int64_t>(AmountIn(row, "StepTalent"), 1); // only whole ones count
            bonus = row["BaseMultiplier"].To<double>() + row["StepMultiplier"].To<double>() * double(steps);
        }
    return bonus;
}

// An officer leads his faction's team, and so does whoever has opened one of his own.
bool LeadsTeam(const Call& call)
{
    const Value own = MapIn(call.player, "invasion");
    if (!own || own["team"].Text().empty()) return false;
    const std::string team = own["team"].Text(), self = call.player["id"].Text();
    if (own.Contains("roles") && own["roles"].Contains(self)) return own["roles"][self].Bool();
    return IsClub(call, FactionIn(team)) && (Club(call.player).IsOfficer() || IndexIn(team) > 0);
}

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

// ---- A city

bool City::IsBeaten(size_t node, int side) const
{
    return std::ranges::all_of(nodes[node], [side](const Slot& slot) { return slot.beaten.contains(side); });
}

// A node can be attacked when one before it has fallen.
bool City::IsOpen(size_t node, int side) const
{
    bool hasBefore = false;
    for (size_t i = 0; i < nodes.size(); ++i)
        if (next[i] >> node & 1) {
            if (IsBeaten(i, side)) return true;
            hasBefore = true;
        }
    return !hasBefore;
}

void City::Settle(int64_t time)
{
    if (winner == kNobody || time < comesAt) return;
    owner = winner;
    winner = kNobody;
    taken = comesAt;
    rebuiltAt = comesAt + kRebuilding;
    comesAt = 0;
    isEmpty = false;
    for (std::vector<Slot>& node : nodes)
        for (Slot& slot : node) {
            const auto stays = slot.beaten.find(owner);
            slot.holder = stays == slot.beaten.end() ? nullptr : std::make_shared<const Attack>(stays->second);
            slot.beaten.clear();
            slot.left = {};
        }
}

// ---- The battle

City* War::Find(const std::string& id)
{
    const auto city = std::ranges::find_if(map, [&](const City& one) { return one.Id() == id; });
    return city == map.end() ? nullptr : &*city;
}

void War::Play(Attack attack, int multiplier)
{
    City& city = *attack.city;
    Slot& slot = city.nodes[attack.node][attack.slot];
    attack.owner = city.owner;
    attack.taken = city.taken;
    attack.holder = slot.holder;
    const bool isTheirs = city.owner == attack.side; // mates were faster than the player: his fight counts, and the city falls once
    if (!attack.isWon) {
        if (attack.left && !isTheirs) slot.left = attack.left;
        return attacks.push_back(attack);
    }
    attack.points = int(std::lround(kPointsOfWin * multiplier * bonus[size_t(attack.side)]));
    if (!isTheirs) slot.beaten[attack.side] = attack;
    const bool isOpen = !isTheirs && city.winner != attack.side;
    const bool hasFallen = isOpen && (city.isEmpty || (city.IsLast(attack.node) && city.IsBeaten(attack.node, attack.side)));
    if (hasFallen) attack.cityPoints = city.points * multiplier;
    points[size_t(attack.side)] += attack.points + attack.cityPoints;
    attacks.push_back(attack);
    if (!hasFallen) return;
    city.winner = attack.side;
    city.comesAt = attack.time + City::kDispute;
    for (Slot& place : city.nodes.back()) std::erase_if(place.beaten, [&](const auto& other) { return other.first != attack.side; });
}

static std::vector<std::string> Cells(const std::string& text, char separator)
{
    std::vector<std::string> cells(1);
    for (const char letter : text) letter == separator ? void(cells.emplace_back()) : void(cells.back() += letter);
    return cells;
}

// The layout is written for a player whose team is the first.
static int Turned(int number, int own) { return (number - 1 - own + kTeams) % kTeams + 1; }
static int TurnedBack(int number, int own) { return (number - 1 + own) % kTeams + 1; }

static std::vector<City> EmptyMap(const Call& call, const Sides& sides)
{
    std::vector<City> map;
    for (const Value& row : call.content.Table("InvasionMapLayout").List()) {
        const int team = row["TeamPosition"].To<int>(), index = row["ElementIndex"].To<int>();
        const bool isNeutral = team == City::kNeutral;
        City city;
        city.position = isNeutral ? City::kNeutral : TurnedBack(team, sides.own);
        city.index = isNeutral && index > 0 ? TurnedBack(index, sides.own) : index;
        city.layout = row["ID"].Text();
        city.owner = isNeutral ? kTeams : city.position - 1;
        city.isEmpty = row.Contains("Unguarded");
        city.points = row["Point"].To<int>();
        const Value cityRow = call.content.Table("InvasionCityLayout")[row["InvasionCityLayoutID"].To<int>()];
        for (int node = 0; cityRow.Contains(std::to_string(node)); ++node) {
            const std::vector<std::string> cells = Cells(cityRow[std::to_string(node)].Text(), ',');
            if (cells.size() < 13 || cells[1] != "Node") continue;
            city.nodes.emplace_back(size_t(std::atoi(cells[8].c_str())), Slot{.isPair = cells[7] == "TagTeam"});
            int behind = 0;
            for (const std::string& id : {cells[4], cells[5]}) behind |= id.empty() ? 0 : 1 << std::atoi(id.c_str());
            city.next.push_back(behind);
        }
        map.push_back(std::move(city));
    }
    return map;
}

static bool AreNeighbours(const Call& call, const City& city, const City& other, int own)
{
    const Value row = call.content.Row("InvasionMapLayout", city.layout);
    const bool isNeutral = other.position == City::kNeutral;
    const int position = isNeutral ? City::kNeutral : Turned(other.position, own);
    const int index = isNeutral && other.index > 0 ? Turned(other.index, own) : other.index;
    const Value* linked = row.Find("LinkTeam" + std::to_string(position));
    const std::vector<std::string> indexes = Cells(linked ? linked->Text() : "", ',');
    return std::ranges::find(indexes, std::to_string(index)) != indexes.end();
}

bool War::IsNear(const Call& call, const City& city, const Sides& sides, int side) const
{
    return std::ranges::any_of(map, [&](const City& other) { return other.owner == side && AreNeighbours(call, city, other, sides.own); });
}

// Over linked cities of the side, from its headquarters on.
static std::vector<const City*> JoinedLand(const Call& call, const War& war, const Sides& sides, int side)
{
    std::vector<const City*> land;
    for (const City& city : war.map)
        if (city.position == side + 1 && city.index == 0) land.push_back(&city);
    for (size_t i = 0; i < land.size(); ++i)
        for (const City& city : war.map)
            if (city.owner == side && std::ranges::find(land, &city) == land.end() && AreNeighbours(call, *land[i], city, sides.own))
                land.push_back(&city);
    return land;
}

// The same sum as on the game's map.
int War::MultiplierOf(const Call& call, const Sides& sides, int side) const
{
    const auto sumOfZones = [&](const auto& isHeld) {
        int sum = 0;
        for (const Value& zone : call.content.Table("InvasionZone").List()) {
            const bool isWhole = std::ranges::all_of(Cells(zone["ElementIndex"].Text(), ':'), [&](const std::string& place) {
                constexpr int kCitiesPerTeam = 15;
                const int position = std::atoi(place.c_str()), index = std::atoi(place.substr(place.find(',') + 1).c_str());
                const auto city = std::ranges::find(map, std::to_string((position - 1) * kCitiesPerTeam + index), &City::layout);
                return city != map.end() && isHeld(*city);
            });
            if (isWhole) sum += zone["Multiple"].To<int>();
        }
        return std::max(sum, 1);
    };
    if (sumOfZones([&](const City& city) { return city.owner == side; }) == 1) return 1; // mostly, and quickly
    const std::vector<const City*> land = JoinedLand(call, *this, sides, side);
    return sumOfZones([&](const City& city) { return std::ranges::find(land, &city) != land.end(); });
}

// ---- Who stands in a place

static bool IsOwnMap(const Call& call, const Sides& sides)
{
    const Value own = MapIn(call.player, "invasion");
    return own && own["team"] == Value(sides.teams[size_t(sides.own)]);
}
// For the time before the last one.
static std::string Earlier(const std::string& place, int64_t since) { return place + "@" + std::to_string(since); }

const Value* GuardAt(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot)
{
    if (city.owner != sides.own || !IsOwnMap(call, sides)) return nullptr;
    const Value& guards = call.player["invasion"]["guards"];
    const std::string place = city.PlaceId(node, slot);
    const Value* guard = guards.Find(place);
    return guard && AmountIn(*guard, "since") == city.taken ? guard : guards.Find(Earlier(place, city.taken));
}

bool IsFree(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot)
{
    const Value own = city.owner == sides.own && IsOwnMap(call, sides) ? call.player["invasion"] : Value();
    if (!own || !own.Contains("free")) return false;
    const std::string place = city.PlaceId(node, slot);
    const Value* since = own["free"].Find(place);
    return (since && since->To<int64_t>() == city.taken) || own["free"].Contains(Earlier(place, city.taken));
}

void SetGuard(const Call& call, const City& city, size_t node, size_t slot, const Value& guard)
{
    const Value& own = call.player["invasion"];
    if (!own.Contains("free")) own.Set("free", ValueMap());
    const std::string place = city.PlaceId(node, slot);
    const Value &guards = own["guards"], &free = own["free"];
    if (const Value* last = guards.Find(place); last && AmountIn(*last, "since") != city.taken)
        guards.Set(Earlier(place, AmountIn(*last, "since")), Value(*last));
    if (const Value* last = free.Find(place); last && last->To<int64_t>() != city.taken)
        free.Set(Earlier(place, last->To<int64_t>()), true);
    guards.Map().Remove(place);
    free.Map().Remove(place);
    if (guard) {
        guard.Set("since", city.taken);
        guards.Set(place, guard);
    } else free.Set(place, city.taken);
}

Person UsualGuard(const Sides& sides, const City& city, size_t node, size_t slot)
{
    const std::shared_ptr<const Attack>& holder = city.nodes[node][slot].holder;
    const int winner = holder ? Person::Find(holder->player).number : Person::kNobody;
    if (winner != Person::kNobody) return Person(winner);
    const uint64_t fate = Fate(city.PlaceId(node, slot), OfGuard);
    if (city.owner == kTeams) return Person(int(fate % Person::kAll));
    const Faction& faction = sides.factions[size_t(city.owner)];
    return Person(faction.First() + int(fate % uint64_t(faction.Size())));
}

// ---- Attacks

// By luck, and by who meets whom. Where nobody stands, nobody can lose.
static bool Wins(const Call& call, const Sides& sides, const Attack& attack)
{
    constexpr double kUsual = 0.6, kWeight = 0.6;
    const City& city = *attack.city;
    if (IsFree(call, sides, city, attack.node, attack.slot)) return true;
    const std::shared_ptr<const Attack>& holder = city.nodes[attack.node][attack.slot].holder;
    const Value* guard = GuardAt(call, sides, city, attack.node, attack.slot);
    const double defence = guard && guard->Contains("strength")        ? (*guard)["strength"].To<double>()
                           : !guard && holder && holder->strength >= 0 ? holder->strength
                                                                       : UsualGuard(sides, city, attack.node, attack.slot).Ability();
    return attack.roll < std::clamp(kUsual + kWeight * (Person::Find(attack.player).Ability() - defence), 0.1, 0.95);
}

// In one city. A place that nobody guards comes first.
static bool FindPlace(const Call& call, const War& war, const Sides& sides, City& city, Attack& attack)
{
    if (city.owner == attack.side || city.winner == attack.side || attack.time < city.rebuiltAt) return false;
    if (city.index == 0 && city.position != City::kNeutral) return false; // nobody storms a headquarters
    if (!war.IsNear(call, city, sides, attack.side)) return false;
    attack.city = nullptr;
    for (size_t node = 0; node < city.nodes.size(); ++node)
        for (size_t slot = 0; slot < city.nodes[node].size(); ++slot) {
            if (city.nodes[node][slot].beaten.contains(attack.side) || !city.IsOpen(node, attack.side)) continue;
            const bool isFree = IsFree(call, sides, city, node, slot);
            if (attack.city && !isFree) continue;
            attack.city = &city;
            attack.node = node;
            attack.slot = slot;
            if (isFree) return true;
        }
    return attack.city;
}

// The city that a leader of the player's team wanted to be attacked at that moment.
static std::string TargetAt(const Call& call, int64_t time)
{
    const Value& own = call.player["invasion"];
    std::string target;
    if (own.Contains("targets"))
        for (const Value& mark : own["targets"].List())
            if (AmountIn(mark, "from") <= time && time < AmountIn(mark, "until")) target = mark["element"].Text();
    return target;
}

// The next place that somebody of a side can attack; what he has chosen first may have fallen meanwhile.
static bool FindTarget(const Call& call, War& war, const Sides& sides, Attack& attack)
{
    if (attack.side == sides.own && IsOwnMap(call, sides))
        if (City* target = war.Find(TargetAt(call, attack.time)); target && FindPlace(call, war, sides, *target, attack)) return true;
    const size_t first = size_t(attack.luck % war.map.size());
    for (size_t i = 0; i < war.map.size(); ++i)
        if (FindPlace(call, war, sides, war.map[(first + i) % war.map.size()], attack)) return true;
    return false;
}

static void AddOwn(const Call& call, War& war, const Sides& sides, std::vector<Attack>& attacks)
{
    if (!IsOwnMap(call, sides)) return;
    for (const Value& own : call.player["invasion"]["attacks"].List()) {
        City* city = war.Find(own["element"].Text());
        const size_t node = own["node"].To<size_t>();
        if (!city || node >= city->nodes.size()) continue;
        Attack attack;
        attack.time = own["time"].To<int64_t>();
        attack.side = sides.own;
        attack.player = call.player["id"].Text();
        attack.name = call.player["name"].Text();
        attack.city = city;
        attack.node = node;
        attack.slot = std::min(own["slot"].To<size_t>(), city->nodes[node].size() - 1);
        attack.isWon = own["won"].Bool();
        if (own.Contains("loadout")) attack.loadout = own["loadout"];
        if (own.Contains("left")) attack.left = own["left"];
        if (own.Contains("strength")) attack.strength = own["strength"].To<double>();
        attacks.push_back(attack);
    }
}

War PlayWar(Call& call, const Invasion& invasion, const Sides& sides, int64_t until)
{
    War war;
    war.map = EmptyMap(call, sides);
    std::vector<Attack> attacks;
    for (int side = 0; side < kTeams; ++side) {
        war.bonus[size_t(side)] = BonusOf(call, sides.teams[size_t(side)]);
        const Habit habit{
            Fate(invasion.id, OfAttacks, uint64_t(side)), Crowd::Of(sides.factions[size_t(side)]), War::kSecondsBetweenAttacks};
        const std::vector<Person> team = side == sides.own ? PeopleIn(call, sides.teams[size_t(side)]) : std::vector<Person>();
        for (const Act& act : ActsBetween(habit, invasion.battle, std::min(until, invasion.end))) {
            const bool isThere = team.empty() || std::ranges::any_of(team, [&](const Person& each) { return each.number == act.who; });
            const Person person = isThere ? Person(act.who) : team[act.luck % team.size()];
            Attack attack;
            attack.time = act.time;
            attack.side = side;
            attack.player = person.Id();
            attack.name = person.Name();
            attack.roll = double(act.luck % 1000) / 1000;
            attack.luck = act.luck / 1000;
            attacks.push_back(attack);
        }
    }
    AddOwn(call, war, sides, attacks);
    std::ranges::stable_sort(attacks, {}, &Attack::time);
    for (Attack& attack : attacks) {
        for (City& city : war.map) city.Settle(attack.time);
        if (!attack.city) {
            if (!FindTarget(call, war, sides, attack)) continue;
            attack.isWon = Wins(call, sides, attack);
        }
        war.Play(attack, attack.isWon ? war.MultiplierOf(call, sides, attack.side) : 1);
    }
    for (City& city : war.map) city.Settle(until);
    return war;
}
