#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/InvasionSeason.h"
#include "localserver/InvasionWar.h"
#include "localserver/Mailbag.h"
#include "localserver/people/Life.h"
#include "localserver/people/Lineup.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>

// The invasion as a whole, its map and its battles. Teams are in InvasionTeams.cpp.
namespace {

constexpr int kTeams = Sides::kTeams;
constexpr int64_t kReckoning = 60; // s from the end of the battle to the prizes

// ---- Superstars on the map

Value Fighters(const Call& call, const ValueList& lineup)
{
    constexpr int kUnhurt = 1'000'000; // the game knows how much that is
    ValueList fighters;
    for (const Value& superstar : lineup) {
        const Value row = call.content.Row("Wrestler", superstar["ID"].Text());
        fighters.push_back(ValueMap{{"ss_id", superstar["ID"]}, {"level", superstar["Level"]}, {"hp", kUnhurt},
            {"talent", row ? 4 * AmountIn(row, "E2") : 0}, {"moves", ValueList()}, {"badges", ValueList()}});
    }
    return fighters;
}

Value Entry(const std::string& id, const std::string& name, const char* status, const Value& loadout, const Value& left = {})
{
    return ValueMap{
        {"user_id", id}, {"user_name", name}, {"status", status}, {"remain_hp", left ? left : Value(ValueList())}, {"loadout", loadout}};
}

std::string PlaceOf(const City& city, size_t node, size_t slot)
{
    return city.Id() + ":" + std::to_string(node) + ":" + std::to_string(slot);
}

// Whom the player has put there, since the city has been his team's.
const Value* GuardAt(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot)
{
    const Value* guard = city.owner == sides.own ? call.player["invasion"]["guards"].Find(PlaceOf(city, node, slot)) : nullptr;
    return guard && AmountIn(*guard, "since") == city.taken ? guard : nullptr;
}

// Men hold the cities that belong to somebody.
Value Defender(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot)
{
    const std::string place = PlaceOf(city, node, slot);
    if (const Value* guard = GuardAt(call, sides, city, node, slot))
        return Entry(call.player["id"].Text(), call.player["name"].Text(), "NA", (*guard)["loadout"]);
    const bool isNobodys = city.owner == kTeams;
    const Faction& faction = sides.factions[size_t(isNobodys ? 0 : city.owner)];
    const Person guard(
        isNobodys ? int(Fate(place, OfGuard) % Person::kAll) : faction.First() + int(Fate(place, OfGuard) % uint64_t(faction.Size())));
    const Strength strength = city.index == 0 ? Strength::Stronger : node == 0 ? Strength::Weaker : Strength::Equal;
    const GenderType gender = isNobodys ? GenderType::Universal : GenderType::Male;
    return Entry(
        guard.Id(), guard.Name(), "NA", Fighters(call, LineupOf(call, guard, city.nodes[node][slot].isPair ? 2 : 1, strength, gender)));
}

// Before the battle, and while a city is rebuilt, every second place is still free; the last node has somebody.
bool IsGuarded(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot, bool isPreparing)
{
    const std::string place = PlaceOf(city, node, slot);
    const Value own = call.player["invasion"];
    if (city.isEmpty || (own.Contains("free") && own["free"].Contains(place))) return false;
    if (GuardAt(call, sides, city, node, slot)) return true;
    return !(isPreparing || NowSeconds() < city.rebuiltAt) || (city.IsLast(node) && slot == 0) || Fate(place, OfGuard) % 2 == 0;
}

Value Attackers(const Call& call, const Attack& attack, bool isPair)
{
    if (attack.loadout) return attack.loadout;
    const int person = Person::Find(attack.player).number;
    return person == Person::kNobody ? Value(ValueList()) : Fighters(call, LineupOf(call, Person(person), isPair ? 2 : 1));
}

Value DescribeSlot(const Call& call, const Sides& sides, const City& city, size_t node, size_t place, bool isPreparing)
{
    const Slot& slot = city.nodes[node][place];
    ValueMap entries;
    if (IsGuarded(call, sides, city, node, place, isPreparing))
        entries.Set(
            city.owner == kTeams ? "Neutral" : sides.teams[size_t(city.owner)], Json::Write(Defender(call, sides, city, node, place)));
    for (const auto& [side, attack] : slot.beaten)
        entries.Set(
            sides.teams[size_t(side)], Json::Write(Entry(attack.player, attack.name, "Defeated", Attackers(call, attack, slot.isPair))));
    if (slot.left && !slot.beaten.contains(sides.own))
        entries.Set(sides.teams[size_t(sides.own)],
            Json::Write(Entry(call.player["id"].Text(), call.player["name"].Text(), "NA", ValueList(), slot.left)));
    return entries;
}

ValueMap DescribeOwner(const Sides& sides, const City& city)
{
    const auto nameOf = [&](int side) { return side == kTeams ? std::string("Neutral") : sides.teams[size_t(side)]; };
    return {{"team_position", city.position}, {"element_index", city.index}, {"owner_team_id", nameOf(city.owner)},
        {"owner_team_id_tmp", city.winner == City::kNobody ? "" : nameOf(city.winner)}, {"taken_time", city.comesAt},
        {"frozen_expire", city.rebuiltAt}};
}

Value DescribeCity(const Call& call, const Sides& sides, const City& city, bool isPreparing)
{
    ValueMap nodes;
    for (size_t node = 0; node < city.nodes.size(); ++node) {
        ValueMap slots;
        for (size_t slot = 0; slot < city.nodes[node].size(); ++slot)
            slots.Set(std::to_string(slot), DescribeSlot(call, sides, city, node, slot, isPreparing));
        nodes.Set(std::to_string(node), slots);
    }
    ValueMap described = DescribeOwner(sides, city);
    described.Set("team_id", city.position == City::kNeutral ? std::string("Neutral") : sides.teams[size_t(city.position - 1)]);
    described.Set("nodes", nodes);
    return described;
}

// ---- Answers

Value Standings(Call& call, const Invasion& invasion, const std::string& team)
{
    const Sides sides = FindSides(call, invasion, team);
    const War battle = PlayWar(call, invasion, sides, NowSeconds());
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

Value PrizeOf(Call& call, const Invasion& invasion, const std::string& team)
{
    if (team.empty() || invasion.state != "PostInvasion" || NowSeconds() < invasion.end + kReckoning)
        return ValueMap{{"invasion_id", ""}, {"claimed", 0}, {"items", ""}};
    const Value row = call.content.Row("InvasionReward", "Bronze_" + std::to_string(RankOf(Standings(call, invasion, team), team)));
    return ValueMap{{"invasion_id", invasion.id}, {"claimed", call.player["invasion"]["claimed"].Bool() ? 1 : 0}, {"items", row["Reward"]}};
}

void InvasionData(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnInvasionTeam(call, invasion);
    const bool isMatched = !team.empty() && invasion.state != "Preparation";
    ValueList used;
    for (const auto& [place, guard] : call.player["invasion"]["guards"].Map())
        for (const Value& superstar : invasion.state == "PostInvasion" ? ValueList() : guard["loadout"].List())
            used.push_back(ValueMap{{"ss_id", superstar["ss_id"]}});
    for (const Value& attack : call.player["invasion"]["attacks"].List()) // whoever wins stays there
        if (attack["won"].Bool() && attack.Contains("loadout") && invasion.state != "PostInvasion")
            for (const Value& superstar : attack["loadout"].List()) used.push_back(ValueMap{{"ss_id", superstar["ss_id"]}});
    ValueMap user{{"user_id", call.player["id"]}, {"is_leader", LeadsTeam(call)}, {"rank", 1}, {"used_wrestlers", used}};
    ValueList results;
    Value points(0), ownRank(1); // of the faction's first team
    if (!team.empty()) {
        const Value standings = isMatched ? Standings(call, invasion, team) : Value(ValueList());
        const int rank = isMatched ? RankOf(standings, team) : 1;
        user.Set(
            "team", ValueMap{{"team_index", IndexIn(team)}, {"faction_id", FactionIn(team)}, {"invasion_id", invasion.id},
                        {"battle_id", isMatched ? "battle-" + invasion.id : ""}, {"member_count", int(PeopleIn(call, team).size()) + 1},
                        {"point", isMatched ? standings[rank - 1]["invasion_point"] : Value(0)}, {"rank", rank}});
        user.Set("reward", PrizeOf(call, invasion, team));
        if (isMatched) results = standings.List();
        if (isMatched && FactionIn(team) == OwnFactionId(call)) points = standings[rank - 1]["invasion_point"], ownRank = rank;
    }
    const std::string faction = OwnFactionId(call);
    const int members = int(PeopleIn(call, faction + ":0").size()) + 1;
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
    call.Send(Message::GET_INVASION_RESULT, ValueMap{{"teams", Standings(call, invasion, OwnInvasionTeam(call, invasion))}});
}

void ClaimReward(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const Value prize = PrizeOf(call, invasion, OwnInvasionTeam(call, invasion));
    if (prize["items"].Text().empty()) return call.Refuse(Message::CLAIM_INVASION_REWARD, Refusal::CANNOTCLAIMREWARD);
    const bool isPaid = prize["claimed"].To<int>() != 0; // whoever asks again has missed the reply
    call.player["invasion"].Set("claimed", true);
    for (const std::string& item : Split(prize["items"].Text(), ',')) {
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

// ---- The map

void MapData(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnInvasionTeam(call, invasion);
    if (team.empty()) return call.Refuse(Message::GET_MAP_DATA, Refusal::INVASIONUSERDATANOTFOUND);
    const Sides sides = FindSides(call, invasion, team);
    const War battle = PlayWar(call, invasion, sides, NowSeconds());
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

// The city in which the player may set up a defence now.
City* FindCityToGuard(const Call& call, const Invasion& invasion, const Sides& sides, War& war)
{
    City* city = war.Find(call.Text("team_position") + ":" + call.Text("element_index"));
    const size_t node = size_t(call.Int("node_index")), slot = size_t(call.Int("slot_index"));
    if (!city || city->owner != sides.own || node >= city->nodes.size() || slot >= city->nodes[node].size()) return nullptr;
    return invasion.IsPreparation() || (invasion.IsBattle() && NowSeconds() < city->rebuiltAt) ? city : nullptr;
}

// Somebody stands in another place already, or has won one.
bool IsUsed(const Value& own, const std::string& place, const Value& id)
{
    const auto isIt = [&](const Value& superstar) { return superstar["ss_id"] == id; };
    for (const auto& [other, guard] : own["guards"].Map())
        if (other != place && std::ranges::any_of(guard["loadout"].List(), isIt)) return true;
    return std::ranges::any_of(own["attacks"].List(), [&](const Value& attack) {
        return attack["won"].Bool() && attack.Contains("loadout") && std::ranges::any_of(attack["loadout"].List(), isIt);
    });
}

// The player's superstars as the map shows them. Empty when one of them can't come, which the refusal tells.
ValueList TakeLineup(Call& call, Message message, const Value& own, const std::string& place)
{
    ValueList lineup;
    for (const Value& id : call.Json("wrestlers").List()) {
        const Value superstar = FindSuperstar(call, id.Text());
        const bool isUsed = superstar && IsUsed(own, place, id);
        if (!superstar || isUsed) {
            call.Refuse(message, isUsed ? Refusal::WRESTLERISINANOTHERSLOT : Refusal::WRESTLERNOTFOUND);
            return {};
        }
        lineup.push_back(ValueMap{{"ID", id}, {"Level", LevelOf(call, superstar)}});
    }
    if (lineup.empty()) call.Refuse(message, Refusal::DATACOUNTMISMATCH);
    return lineup;
}

void SetDefence(Call& call)
{
    constexpr Message kMessage = Message::SET_INVASION_DEFENSE_SLOT;
    const Invasion invasion = FindInvasion(call);
    const Value own = OwnInvasion(call, invasion);
    const Sides sides = FindSides(call, invasion, own["team"].Text());
    War war = PlayWar(call, invasion, sides, NowSeconds());
    const City* city = FindCityToGuard(call, invasion, sides, war);
    if (!city) return call.Refuse(kMessage, Refusal::INVASIONINVALIDPHASE);
    const size_t node = size_t(call.Int("node_index")), slot = size_t(call.Int("slot_index"));
    if (!GuardAt(call, sides, *city, node, slot) && IsGuarded(call, sides, *city, node, slot, invasion.IsPreparation()))
        return call.Refuse(kMessage, Refusal::DEFENSIVESLOTISNOTEMPTY);
    const std::string place = PlaceText(call);
    const ValueList lineup = TakeLineup(call, kMessage, own, place);
    if (lineup.empty()) return;
    const Value loadout = Fighters(call, lineup);
    own["guards"].Set(place, ValueMap{{"loadout", loadout}, {"since", city->taken}});
    if (own.Contains("free")) own["free"].Map().Remove(place);
    ValueMap answer = PlaceIn(call);
    answer.Set("time", NowMilliseconds());
    answer.Set("slot_data", ValueMap{{"user_id", call.player["id"]}, {"user_name", call.player["name"]}, {"loadout", loadout}});
    call.Send(kMessage, answer);
}

// His own, and for a leader everybody's.
void RemoveDefence(Call& call)
{
    constexpr Message kMessage = Message::REMOVE_INVASION_DEFENSE_SLOT;
    const Invasion invasion = FindInvasion(call);
    const Value own = OwnInvasion(call, invasion);
    const Sides sides = FindSides(call, invasion, own["team"].Text());
    War war = PlayWar(call, invasion, sides, NowSeconds());
    const City* city = FindCityToGuard(call, invasion, sides, war);
    if (!city) return call.Refuse(kMessage, Refusal::INVASIONTEAMDATANOTFOUND);
    const size_t node = size_t(call.Int("node_index")), slot = size_t(call.Int("slot_index"));
    if (!GuardAt(call, sides, *city, node, slot) && !LeadsTeam(call)) return call.Refuse(kMessage, Refusal::NOTENOUGHPRIVILEGES);
    int guarded = 0;
    for (size_t other = 0; other < city->nodes[node].size(); ++other)
        guarded += IsGuarded(call, sides, *city, node, other, invasion.IsPreparation());
    if (city->IsLast(node) && guarded < 2) return call.Refuse(kMessage, Refusal::INVASION_FINAL_NODE_CANNOT_BE_EMPTY);
    own["guards"].Map().Remove(PlaceText(call));
    if (!own.Contains("free")) own.Set("free", ValueMap());
    own["free"].Set(PlaceText(call), true);
    call.Send(kMessage, PlaceIn(call));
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
    const Value fighters = Attackers(call, attack, city.nodes[attack.node][attack.slot].isPair);
    return ValueMap{{"time", attack.time}, {"element_id", attack.city->Id()}, {"node_id", std::to_string(attack.node)},
        {"slot_id", std::to_string(attack.slot)}, {"result", attack.isWon ? "Win" : "Defeat"},
        {"attack", Side(call, sides, attack.side, attack.player, attack.name, fighters, attack.isWon ? War::kPointsOfWin : 0)},
        {"defend", Side(call, sides, attack.owner, defender["user_id"].Text(), defender["user_name"].Text(), defender["loadout"], 0)}};
}

void BattleLogs(Call& call)
{
    constexpr size_t kShown = 40;
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnInvasionTeam(call, invasion);
    const Sides sides = FindSides(call, invasion, team);
    const War battle = PlayWar(call, invasion, sides, NowSeconds());
    ValueList logs;
    for (size_t i = battle.attacks.size(); i > 0 && logs.size() < kShown; --i)
        if (const Attack& attack = battle.attacks[i - 1]; attack.side == sides.own || attack.owner == sides.own)
            logs.push_back(Log(call, sides, attack));
    call.Send(Message::INVASION_BATTLE_LOGS, ValueMap{{"teams_info", Standings(call, invasion, team)}, {"battle_logs", logs}});
}

// ---- News, to all who follow the battle

void Publish(Call& call, const Invasion& invasion, int64_t time, int code, const Value& data)
{
    call.Publish("invasion_battle_battle-" + invasion.id, ValueMap{{"timetoken", time}, {"code", code}, {"data", data}});
}

void PublishAttack(Call& call, const Invasion& invasion, const Sides& sides, const Attack& attack)
{
    Publish(call, invasion, attack.time, 28352, ValueMap{{"log", Log(call, sides, attack)}});
}

// Cities that have been won at that moment or have changed hands shortly before.
void PublishCities(Call& call, const Invasion& invasion, const Sides& sides, const War& war, int64_t time)
{
    constexpr int64_t kShortly = 2 * War::kSecondsBetweenAttacks / kTeams;
    ValueMap points;
    ValueList updates;
    for (const City& city : war.map) {
        const bool isWon = city.winner != City::kNobody && city.comesAt == time + City::kDispute;
        if (isWon) points.Set(sides.teams[size_t(city.winner)], War::kPointsOfCity);
        if (isWon || (city.taken > 0 && city.taken > time - kShortly)) updates.push_back(DescribeOwner(sides, city));
    }
    if (!updates.empty()) Publish(call, invasion, time, 28353, ValueMap{{"points", points}, {"updates", updates}});
}

// ---- Attacks

// What speaks against a fight for that place.
Refusal ReasonAgainst(const Call& call, const Sides& sides, const War& war, const City* city, size_t node, size_t slot)
{
    if (!city || city->owner == sides.own || node >= city->nodes.size() || slot >= city->nodes[node].size()) return Refusal::INVALIDINPUT;
    if (NowSeconds() < city->rebuiltAt) return Refusal::INVASION_BATTLE_TARGET_FROZEN;
    if (city->nodes[node][slot].beaten.contains(sides.own)) return Refusal::INVASION_BATTLE_DEFEATED;
    return city->IsOpen(node, sides.own) && war.IsNear(call, *city, sides, sides.own) ? Refusal(0) : Refusal::INVASION_BATTLE_MATCH_BLOCK;
}

// Whoever asks again for the same fight has missed the reply: it comes once more, and costs nothing.
void StartMatch(Call& call)
{
    constexpr Message kMessage = Message::INVASION_START_MATCH;
    constexpr int kLongest = 600; // s
    const Invasion invasion = FindInvasion(call);
    if (!invasion.IsBattle()) return call.Refuse(kMessage, Refusal::INVASIONINVALIDPHASE);
    const std::string team = OwnInvasionTeam(call, invasion);
    if (team.empty()) return call.Refuse(kMessage, Refusal::INVASIONELEMENTDATANOTFOUND);
    const Value own = call.player["invasion"];
    const std::string place = call.Text("element_id") + ":" + call.Text("node_id") + ":" + call.Text("slot_id");
    const Value* fight = own.Find("fight");
    if (fight && fight->IsMap() && (*fight)["place"] == Value(place) && (*fight)["wrestlers"] == call.Json("wrestlers") &&
        call.player["battle_result"].IsNull()) {
        call.Give("InvasionEnergy", 0);
        return call.Send(kMessage, (*fight)["reply"]);
    }
    const Sides sides = FindSides(call, invasion, team);
    War war = PlayWar(call, invasion, sides, NowSeconds());
    const City* city = war.Find(call.Text("element_id"));
    const size_t node = size_t(call.Int("node_id")), slot = size_t(call.Int("slot_id"));
    if (const Refusal reason = ReasonAgainst(call, sides, war, city, node, slot); reason != Refusal(0))
        return call.Refuse(kMessage, reason);
    const ValueList lineup = TakeLineup(call, kMessage, own, place);
    if (lineup.empty()) return;
    if (!call.Pay("InvasionEnergy", 1)) return call.Refuse(kMessage, Refusal::INVALIDINPUT);
    const Value& left = city->nodes[node][slot].left;
    const Value reply =
        ValueMap{{"expected_end", NowSeconds() + kLongest}, {"match", NewId()}, {"opponents", left ? left : Value(ValueList())}};
    own.Set(
        "fight", ValueMap{{"place", place}, {"wrestlers", call.Json("wrestlers")}, {"loadout", Fighters(call, lineup)}, {"reply", reply}});
    call.player.Set("battle_result", nullptr);
    call.Send(kMessage, reply);
}

// Only what the battle's own server has seen counts, not what the game says.
void EndMatch(Call& call)
{
    const Value* kept = call.player.Find("invasion");
    const bool isKnown = kept && kept->IsMap(), fights = isKnown && kept->Contains("fight") && !(*kept)["fight"].IsNull();
    if (isKnown && !fights && kept->Contains("result")) { // asked for again
        call.Give("SoftCurrency", 0);
        return call.Send(Message::INVASION_END_MATCH, (*kept)["result"]);
    }
    if (!fights) return call.Refuse(Message::INVASION_END_MATCH, Refusal::MATCHNOTSTARTED);
    const Invasion invasion = FindInvasion(call);
    const Value own = OwnInvasion(call, invasion), fight = (*kept)["fight"], result = call.player["battle_result"];
    const bool isWon = !result.IsNull() && result["victory"].Bool();
    const std::vector<std::string> place = Split(fight["place"].Text(), ':');
    const int64_t now = NowSeconds();
    const Value attack = ValueMap{{"time", now}, {"element", place[0] + ":" + place[1]}, {"node", std::atoi(place[2].c_str())},
        {"slot", std::atoi(place[3].c_str())}, {"won", isWon}, {"loadout", fight["loadout"]}};
    if (!isWon && !result.IsNull() && result.Contains("foes_health")) attack.Set("left", result["foes_health"]);
    own["attacks"].List().push_back(attack);
    ValueList rewards;
    if (isWon) {
        constexpr int kCoins = 300;
        call.Give("SoftCurrency", kCoins);
        CountInvasionPoints(call, War::kPointsOfWin);
        rewards.push_back(ValueMap{{"id", "SoftCurrency"}, {"amount", kCoins}});
    }
    own.Set("fight", nullptr);

    const Sides sides = FindSides(call, invasion, own["team"].Text());
    const War war = PlayWar(call, invasion, sides, now);
    own.Set("result", ValueMap{{"team_point", war.points[size_t(sides.own)]}, {"points", ValueList{isWon ? War::kPointsOfWin : 0}},
                          {"rewards", rewards}, {"wrestler_results", result.IsNull() ? ValueList() : Survivors(call, result)}});
    call.Send(Message::INVASION_END_MATCH, own["result"]);
    const auto last = std::ranges::find_if(
        war.attacks.rbegin(), war.attacks.rend(), [&](const Attack& one) { return one.player == call.player["id"].Text(); });
    if (last == war.attacks.rend()) return;
    PublishAttack(call, invasion, sides, *last);
    PublishCities(call, invasion, sides, war, now);
}

// No battle came of it: the place is free, and the energy comes back.
void DisruptMatch(Call& call)
{
    const Value* own = call.player.Find("invasion");
    if (own && own->IsMap() && own->Contains("fight") && !(*own)["fight"].IsNull()) {
        if (call.player["battle_result"].IsNull()) call.Give("InvasionEnergy", 1);
        own->Set("fight", nullptr);
    }
    call.Send(Message::INVASION_DISRUPT_MATCH, ValueMap{{"wrestler_results", ValueList()}});
}

// A city that nobody guards belongs to whoever comes first.
void TakeOverEmptyCity(Call& call)
{
    constexpr Message kMessage = Message::INVASION_TAKE_OVER_EMPTY;
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnInvasionTeam(call, invasion);
    const Sides sides = FindSides(call, invasion, team);
    War war = PlayWar(call, invasion, sides, NowSeconds());
    const City* city = war.Find(call.Text("element_id"));
    if (!invasion.IsBattle() || team.empty() || !city || !city->isEmpty || !war.IsNear(call, *city, sides, sides.own) ||
        (city->winner != City::kNobody && city->winner != sides.own))
        return call.Refuse(kMessage, Refusal::INVASIONCITYTAKENBYANOTHER);
    if (city->winner == City::kNobody) {
        call.player["invasion"]["attacks"].List().push_back(
            ValueMap{{"time", NowSeconds()}, {"element", city->Id()}, {"node", city->nodes.size() - 1}, {"slot", 0}, {"won", true}});
        war = PlayWar(call, invasion, sides, NowSeconds());
        city = war.Find(call.Text("element_id"));
    }
    call.Send(kMessage, DescribeOwner(sides, *city));
    PublishCities(call, invasion, sides, war, NowSeconds());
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
    return {Fate(invasion.id, OfAttacks, kTeams), Crowd{}, War::kSecondsBetweenAttacks / kTeams};
}

void TellAttack(Call& call, const Act& act)
{
    const Invasion invasion = FindInvasion(call);
    const Sides sides = FindSides(call, invasion, call.player["invasion"]["team"].Text());
    const War war = PlayWar(call, invasion, sides, act.time);
    if (war.attacks.empty() || war.attacks.back().player == call.player["id"].Text()) return; // that has been told
    PublishAttack(call, invasion, sides, war.attacks.back());
    PublishCities(call, invasion, sides, war, war.attacks.back().time);
}

const Answer kAnswers[] = {
    {"POST lk_invasion/overall/get_invasion_data/", InvasionData},
    {"POST lk_invasion/overall/get_invasion_state/", InvasionStateNow},
    {"POST lk_invasion/overall/get_invasion_result/", InvasionResult},
    {"POST lk_invasion/overall/claim_invasion_reward/", ClaimReward},
    {"POST lk_invasion/overall/reset_energy/", ResetEnergy},
    {"POST lk_invasion/overall/get_syndicates_symbol/",
        R"([28006, 0, {"symbols": ["!!ALLIANCELOGOS_L1_NAME", "!!ALLIANCELOGOS_L2_NAME", "!!ALLIANCELOGOS_L3_NAME"]}])"},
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
    {"POST lk_invasion/match/disrupt_match/", DisruptMatch},
    {"POST lk_invasion/match/takeover_empty_city/", TakeOverEmptyCity},
    {"POST lk_invasion/leaderboard/get_top_100_highest_league/", TopLeague},
    {"POST lk_invasion/leaderboard/get_top_100_my_league/", OwnLeague},
};
const Doing kDoings[] = {{Fighting, TellAttack}};

} // namespace

// What nobody has claimed comes by mail when the next invasion begins.
void MailInvasionPrize(Call& call)
{
    const Value kept = call.player["invasion"];
    const Invasion invasion = FindInvasion(call, kept["id"].Text());
    if (invasion.id.empty() || kept["claimed"].Bool()) return;
    const std::string items = PrizeOf(call, invasion, kept["team"].Text())["items"].Text();
    if (items.empty()) return;
    ValueList rewards;
    for (const std::string& item : Split(items, ',')) rewards.push_back(item);
    SendMail(call, "Inbox",
        ValueMap{{"src_name", "System"}, {"subject", "!!INVASION_MAIL"}, {"body", "!!INVASION_MAIL_WORDS"},
            {"custom_data", ValueMap{{"notify_id", "InvasionReward"}, {"rewards", rewards}}}});
}

extern const Answers kInvasionAnswers = kAnswers;
extern const Doings kInvasionDoings = kDoings;
