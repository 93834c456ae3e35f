#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/battle/Fighter.h"
#include "localserver/Campaign.h"
#include "localserver/Deeds.h"
#include "localserver/InvasionSeason.h"
#include "localserver/InvasionWar.h"
#include "localserver/Mailbag.h"
#include "localserver/people/Club.h"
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
constexpr int64_t kReckoning = 20; // s from the end of the battle to the prizes; the game asks after half a minute

// ---- Superstars on the map

Value Fighters(const Call& call, const ValueList& lineup)
{
    constexpr int kUnhurt = 1'000'000; // the game knows how much that is
    ValueList fighters;
    for (const Value& superstar : lineup) {
        const Value talent = superstar.Contains("talent") ? superstar["talent"] : Value(FighterOf(call, superstar).talent);
        fighters.push_back(ValueMap{{"ss_id", superstar["ID"]}, {"level", superstar["Level"]}, {"hp", kUnhurt}, {"talent", talent},
            {"moves", ValueList()}, {"badges", ValueList()}});
    }
    return fighters;
}

Value Entry(const std::string& id, const std::string& name, const char* status, const Value& loadout, const Value& left = {})
{
    return ValueMap{
        {"user_id", id}, {"user_name", name}, {"status", status}, {"remain_hp", left ? left : Value(ValueList())}, {"loadout", loadout}};
}

// Whoever has won a place for its present owner stays there. Men hold the cities that belong to somebody.
Value Defender(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot)
{
    if (const Value* guard = GuardAt(call, sides, city, node, slot))
        return Entry(call.player["id"].Text(), call.player["name"].Text(), "NA", (*guard)["loadout"]);
    const std::shared_ptr<const Attack>& holder = city.nodes[node][slot].holder;
    if (holder && holder->loadout) return Entry(holder->player, holder->name, "NA", holder->loadout);
    const bool isNobodys = city.owner == kTeams;
    const Person guard = UsualGuard(sides, city, node, slot);
    const Strength strength = city.index == 0 ? Strength::Stronger : node == 0 ? Strength::Weaker : Strength::Equal;
    const GenderType gender = isNobodys ? GenderType::Universal : GenderType::Male;
    return Entry(
        guard.Id(), guard.Name(), "NA", Fighters(call, LineupOf(call, guard, city.nodes[node][slot].isPair ? 2 : 1, strength, gender)));
}

// Before the battle, and while a city is rebuilt, every second place is still free; the last node has somebody.
bool IsGuarded(const Call& call, const Sides& sides, const City& city, size_t node, size_t slot, bool isPreparing)
{
    if (city.isEmpty || IsFree(call, sides, city, node, slot)) return false;
    if (GuardAt(call, sides, city, node, slot) || city.nodes[node][slot].holder) return true;
    return !(isPreparing || NowSeconds() < city.rebuiltAt) || (city.IsLast(node) && slot == 0) ||
           Fate(city.PlaceId(node, slot), OfGuard) % 2 == 0;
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
            {"invasion_point_multiplier", battle.MultiplierOf(call, sides, side)},
            {"faction_name", NameOfFaction(call, FactionIn(sides.teams[size_t(side)]))},
            {"controlled_city", std::ranges::count(battle.map, side, &City::owner)}});
    std::ranges::stable_sort(rows, std::greater(), [](const Value& row) { return row["invasion_point"].To<int>(); });
    return rows;
}

int RankOf(const Value& standings, const std::string& team) // 0: it has not fought
{
    for (int i = 0; i < standings.Count(); ++i)
        if (standings[i]["team_id"] == Value(team)) return i + 1;
    return 0;
}

Value FightOf(const Call& call) { return MapIn(MapIn(call.player, "invasion"), "fight"); }
bool IsFighting(const Call& call) { return bool(FightOf(call)); }

// Whoever has chosen no team has to win his share in a fight.
bool HasShare(const Value& own) { return (own.Contains("chosen") && own["chosen"].Bool()) || !own["attacks"].List().empty(); }

// By place and league, as they are when the points have been counted: what comes later changes nothing.
Value PrizeOf(Call& call, const Invasion& invasion, const std::string& team)
{
    const Value own = call.player["invasion"];
    const bool isCounted = invasion.state == "PostInvasion" && NowSeconds() >= invasion.end + kReckoning;
    if (!isCounted || !IsLargeEnough(call, team) || !HasShare(own)) // without the id the game waits for the count
        return ValueMap{{"invasion_id", isCounted ? invasion.id : ""}, {"claimed", 0}, {"items", ""}};
    if (!own.Contains("prize"))
        own.Set("prize", LeagueInSeason(call, invasion.end) + "_" + std::to_string(RankOf(Standings(call, invasion, team), team)));
    const Value row = call.content.Row("InvasionReward", own["prize"].Text());
    return ValueMap{{"invasion_id", invasion.id}, {"claimed", own["claimed"].Bool() ? 1 : 0}, {"items", row["Reward"]}};
}

// The player's superstars on the map, by place. Whom a city has lost is home again.
ValueMap SuperstarsAway(Call& call, const Invasion& invasion)
{
    ValueMap away;
    const Value own = call.player["invasion"];
    const std::string team = own["team"].Text(), self = call.player["id"].Text();
    if (team.empty() || invasion.state == "PostInvasion") return away;
    const Sides sides = FindSides(call, invasion, team);
    for (const City& city : PlayWar(call, invasion, sides, NowSeconds()).map)
        for (size_t node = 0; node < city.nodes.size(); ++node)
            for (size_t place = 0; place < city.nodes[node].size(); ++place) {
                const Slot& slot = city.nodes[node][place];
                const std::string id = city.PlaceId(node, place);
                const auto attack = slot.beaten.find(sides.own);
                if (const Value* guard = GuardAt(call, sides, city, node, place)) away.Set(id, (*guard)["loadout"]);
                else if (slot.holder && slot.holder->player == self && city.owner == sides.own && !IsFree(call, sides, city, node, place))
                    away.Set(id, slot.holder->loadout);
                else if (attack != slot.beaten.end() && attack->second.player == self) away.Set(id, attack->second.loadout);
            }
    return away;
}

ValueList IdsOf(const ValueMap& away, const std::string& exceptAt = {})
{
    ValueList ids;
    for (const auto& [place, loadout] : away)
        for (const Value& superstar : place == exceptAt || !loadout.IsList() ? ValueList() : loadout.List())
            ids.push_back(superstar["ss_id"]);
    return ids;
}

void InvasionData(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const bool satOut = invasion.state == "PostInvasion" && !HasShare(OwnInvasion(call, invasion)) && !IsFighting(call);
    const std::string team = satOut ? "" : OwnInvasionTeam(call, invasion), faction = OwnFactionId(call);
    const std::string first = faction.empty() ? "" : faction + ":0"; // the faction's own, whoever is in it
    const bool isMatched = invasion.state != "Preparation";
    ValueList used;
    for (const Value& id : IdsOf(SuperstarsAway(call, invasion))) used.push_back(ValueMap{{"ss_id", id}});
    const auto standingsOf = [&](const std::string& id) {
        return isMatched && IsLargeEnough(call, id) ? Standings(call, invasion, id) : Value(ValueList());
    };
    const Value standings = standingsOf(team.empty() ? first : team),
                ofFaction = team.empty() || team == first ? standings : standingsOf(first);
    const auto pointsOf = [](const Value& teams, int rank) {
        return rank > 0 && rank <= teams.Count() ? teams[rank - 1]["invasion_point"] : Value(0);
    };
    const int rank = isMatched ? RankOf(standings, team) : 1, factionRank = isMatched ? RankOf(ofFaction, first) : 1;
    ValueMap user{{"user_id", call.player["id"]}, {"is_leader", LeadsTeam(call)}, {"rank", rank}, {"used_wrestlers", used}};
    if (!team.empty()) {
        user.Set("team", ValueMap{{"team_index", IndexIn(team)}, {"faction_id", FactionIn(team)}, {"invasion_id", invasion.id},
                             {"battle_id", isMatched && rank > 0 ? "battle-" + invasion.id : ""},
                             {"member_count", int(PeopleIn(call, team).size()) + 1}, {"point", pointsOf(standings, rank)}, {"rank", rank}});
        user.Set("reward", PrizeOf(call, invasion, team));
    }
    const int members = int(PeopleIn(call, first).size()) + 1;
    call.Send(Message::GET_INVASION_DATA,
        ValueMap{{"invasion_state", invasion.state}, {"invasion_id", invasion.id}, {"faction_name", NameOfFaction(call, faction)},
            {"faction_member", int(Club(call.player).Members().size()) + 1}, {"faction_point_data", FactionInSeason(call)},
            {"user_invasion_data", user}, {"invasion_result", standings},
            {"faction_team_data", ValueMap{{"invasion_id", invasion.id},
                                      {"teams", ValueList{ValueMap{{"index", 0}, {"member_count", members},
                                                    {"point", pointsOf(ofFaction, factionRank)}, {"rank", factionRank}}}}}}});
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

// Each invasion begins with all of it, once.
void ResetEnergy(Call& call)
{
    constexpr int kFull = 10;
    const std::string id = call.Text("invasion_id");
    const bool isNew = !call.player.Contains("invasion_energy_for") || call.player["invasion_energy_for"] != Value(id);
    call.Give("InvasionEnergy", isNew ? std::max<int64_t>(0, kFull - call.BalanceOf("InvasionEnergy")) : 0);
    call.player.Set("invasion_energy_for", id);
    call.Send(Message::RESET_INVASION_ENERGY, ValueMap{{"id", id}});
}

// ---- The map

void MapData(Call& call)
{
    const Invasion invasion = FindInvasion(call);
    const std::string team = OwnInvasionTeam(call, invasion);
    if (team.empty()) return call.Refuse(Message::GET_MAP_DATA, Refusal::INVASIONUSERDATANOTFOUND);
    const Sides sides = FindSides(call, invasion, team);
    const War battle = PlayWar(call, invasion, sides, NowSeconds());
    call.player["invasion"].Set("known_until", NowSeconds());
    const bool isPreparing = invasion.state == "Preparation";
    ValueList cities, results;
    for (const City& city : battle.map) cities.push_back(DescribeCity(call, sides, city, isPreparing));
    ValueList pings;
    if (const Value own = call.player["invasion"];
        own.Contains("targets") && AmountIn(own["targets"].List().back(), "until") > NowSeconds())
        pings.push_back(
            team + "," + own["targets"].List().back()["element"].Text() + "," + own["targets"].List().back()["until"].To<std::string>());
    for (int side = 0; side < kTeams; ++side)
        results.push_back(ValueMap{{"team_id", sides.teams[size_t(side)]}, {"invasion_point", battle.points[size_t(side)]},
            {"faction_name", NameOfFaction(call, FactionIn(sides.teams[size_t(side)]))}});
    call.Send(Message::GET_MAP_DATA,
        ValueMap{{"teams", ValueList(sides.teams.begin(), sides.teams.end())}, {"faction_name", NameOfFaction(call, FactionIn(team))},
            {"map_data", cities}, {"pings", pings}, {"results", results}});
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

// The player's superstars as the map shows them. Empty when one of them can't come, which the refusal tells.
ValueList TakeLineup(Call& call, Message message, const Invasion& invasion, const std::string& place)
{
    ValueList lineup;
    const ValueList busy = IdsOf(SuperstarsAway(call, invasion), place);
    for (const Value& id : call.Json("wrestlers").List()) {
        const Value superstar = FindSuperstar(call, id.Text());
        const bool isUsed = superstar && std::ranges::find(busy, id) != busy.end();
        if (!superstar || isUsed) {
            call.Refuse(message, isUsed ? Refusal::WRESTLERISINANOTHERSLOT : Refusal::WRESTLERNOTFOUND);
            return {};
        }
        const BattleServer::Fighter fighter = FighterOf(call, superstar);
        lineup.push_back(ValueMap{{"ID", id}, {"Level", fighter.level}, {"talent", fighter.talent}});
    }
    if (lineup.empty()) call.Refuse(message, Refusal::DATACOUNTMISMATCH);
    return lineup;
}

// Beside the player's best, as people have their ability.
double StrengthOf(const Call& call, const ValueList& lineup)
{
    const double best = std::max(double(BestTalentOf(call)), 1.);
    double sum = 0;
    for (const Value& superstar : lineup) sum += superstar["talent"].To<double>();
    return std::min(sum / double(lineup.size()) / best, 1.);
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
    const ValueList lineup = TakeLineup(call, kMessage, invasion, place);
    if (lineup.empty()) return;
    const Value loadout = Fighters(call, lineup);
    SetGuard(call, *city, node, slot, ValueMap{{"loadout", loadout}, {"strength", StrengthOf(call, lineup)}});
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
    const bool isOwn = Defender(call, sides, *city, node, slot)["user_id"] == call.player["id"];
    if (!isOwn && !LeadsTeam(call)) return call.Refuse(kMessage, Refusal::NOTENOUGHPRIVILEGES);
    int guarded = 0;
    for (size_t other = 0; other < city->nodes[node].size(); ++other)
        guarded += IsGuarded(call, sides, *city, node, other, invasion.IsPreparation());
    if (city->IsLast(node) && guarded < 2) return call.Refuse(kMessage, Refusal::INVASION_FINAL_NODE_CANNOT_BE_EMPTY);
    SetGuard(call, *city, node, slot, nullptr);
    call.Send(kMessage, PlaceIn(call));
}

// The city that a leader wants his team to attack. Earlier ones are kept: mates have gone there.
void EndTarget(const Call& call)
{
    const Value& own = call.player["invasion"];
    if (!own.Contains("targets")) return;
    const Value last = own["targets"].List().back();
    last.Set("until", std::min(AmountIn(last, "until"), NowSeconds()));
}
void Ping(Call& call)
{
    constexpr int kLasts = 3600;
    if (!LeadsTeam(call)) return call.Refuse(Message::INVASION_PING_SIGNAL, Refusal::NOTENOUGHPRIVILEGES);
    const int64_t until = NowSeconds() + kLasts;
    EndTarget(call);
    const Value& own = call.player["invasion"];
    if (!own.Contains("targets")) own.Set("targets", ValueList());
    own["targets"].List().push_back(
        ValueMap{{"element", call.Text("team_position") + ":" + call.Text("element_index")}, {"from", NowSeconds()}, {"until", until}});
    call.Send(Message::INVASION_PING_SIGNAL,
        ValueMap{{"team_position", call.Int("team_position")}, {"element_index", call.Int("element_index")}, {"ping_time", until}});
}
void RemovePing(Call& call)
{
    if (LeadsTeam(call)) EndTarget(call);
    call.Send(Message::INVASION_REMOVE_PING_SIGNAL, ValueMap());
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
    city.nodes[attack.node][attack.slot].holder = attack.holder;
    const Value defender = Defender(call, sides, city, attack.node, attack.slot);
    const Value fighters = Attackers(call, attack, city.nodes[attack.node][attack.slot].isPair);
    return ValueMap{{"time", attack.time}, {"element_id", attack.city->Id()}, {"node_id", std::to_string(attack.node)},
        {"slot_id", std::to_string(attack.slot)}, {"result", attack.isWon ? "Win" : "Defeat"},
        {"attack", Side(call, sides, attack.side, attack.player, attack.name, fighters, attack.points)},
        {"defend", Side(call, sides, attack.owner, defender["user_id"].Text(), defender["user_name"].Text(), defender["loadout"], 0)}};
}

void BattleLogs(Call& call)
{
    constexpr size_t kShown = 40;
    const Invasion invasion = FindInvasion(call);
    const std::string own = OwnInvasionTeam(call, invasion), wanted = call.Text("team_id");
    const std::string team = FindFaction(call, FactionIn(wanted)).number == Faction::kNone ? own : wanted;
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

int PointsFor(const War& war, const City& city)
{
    const auto last = std::ranges::find_if(
        war.attacks.rbegin(), war.attacks.rend(), [&](const Attack& one) { return one.cityPoints > 0 && one.city->Id() == city.Id(); });
    return last == war.attacks.rend() ? 0 : last->cityPoints;
}

// Cities that have been won at that moment or have changed hands shortly before.
void PublishCities(Call& call, const Invasion& invasion, const Sides& sides, const War& war, int64_t time)
{
    constexpr int64_t kShortly = 2 * War::kSecondsBetweenAttacks / kTeams;
    const Value points = ValueMap();
    ValueList updates;
    for (const City& city : war.map) {
        const bool isWon = city.winner != City::kNobody && city.comesAt == time + City::kDispute;
        if (isWon) AddTo(points, sides.teams[size_t(city.winner)], PointsFor(war, city));
        if (isWon || (city.taken > 0 && city.taken > time - kShortly)) updates.push_back(DescribeOwner(sides, city));
    }
    if (!updates.empty()) Publish(call, invasion, time, 28353, ValueMap{{"points", points}, {"updates", updates}});
}

void Emblems(Call& call)
{
    ValueList symbols;
    for (const Value& id : call.Json("syndicate_ids").List()) symbols.push_back(Club(call.player).EmblemOf(FindFaction(call, id.Text())));
    call.Send(Message::GET_SYNDICATES_SYMBOL, ValueMap{{"symbols", symbols}});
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

// No battle came of it: the place is free, and the energy comes back.
void CallOffFight(Call& call)
{
    if (!IsFighting(call)) return;
    call.Give("InvasionEnergy", call.Setting("InvasionEnergyCostPerBattle"));
    call.player["invasion"].Set("fight", nullptr);
    if (IsInvasionBattle(call)) GiveBackUnusedHelps(call);
}

// What is asked from now on is about the next match.
void ForgetLastMatch(Call& call)
{
    LeaveLastMatch(call);
    call.player["invasion"].Map().Remove("reply");
    for (const char* record : {"battle", "battle_result"}) call.player.Set(record, nullptr);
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
    const Value fight = FightOf(call);
    if (fight && fight["place"] == Value(place) && fight["wrestlers"] == call.Json("wrestlers") && call.player["battle_result"].IsNull()) {
        call.Give("InvasionEnergy", 0);
        fight["reply"].Set("match", NewId()); // what the game may still call off is the first attempt
        ForgetLastMatch(call);
        return call.Send(kMessage, fight["reply"]);
    }
    const Sides sides = FindSides(call, invasion, team);
    War war = PlayWar(call, invasion, sides, NowSeconds());
    const City* city = war.Find(call.Text("element_id"));
    const size_t node = size_t(call.Int("node_id")), slot = size_t(call.Int("slot_id"));
    if (const Refusal reason = ReasonAgainst(call, sides, war, city, node, slot); reason != Refusal(0))
        return call.Refuse(kMessage, reason);
    const ValueList lineup = TakeLineup(call, kMessage, invasion, place);
    if (lineup.empty()) return;
    CallOffFight(call); // elsewhere, of which nobody has heard any more
    LetCurrenciesGrow(call);
    if (!call.Pay("InvasionEnergy", call.Setting("InvasionEnergyCostPerBattle"))) return call.Refuse(kMessage, Refusal::INVALIDINPUT);
    LetCurrenciesGrow(call); // the next one is on its way from now on
    const Value& left = city->nodes[node][slot].left;
    const Value reply =
        ValueMap{{"expected_end", NowSeconds() + kLongest}, {"match", NewId()}, {"opponents", left ? left : Value(ValueList())}};
    own.Set("fight", ValueMap{{"place", place}, {"wrestlers", call.Json("wrestlers")}, {"loadout", Fighters(call, lineup)},
                         {"strength", StrengthOf(call, lineup)}, {"reply", reply}});
    ForgetLastMatch(call);
    call.Send(kMessage, reply);
}

// Only what the battle's own server has seen counts, not what the game says.
void Pay(Call& call)
{
    const Value own = call.player["invasion"], fight = own["fight"], result = call.player["battle_result"];
    const Invasion invasion = FindInvasion(call, own["id"].Text()); // another one may have begun meanwhile
    const bool isWon = !result.IsNull() && result["victory"].Bool();
    const std::vector<std::string> place = Split(fight["place"].Text(), ':');
    const int64_t now = NowSeconds();
    const Value attack = ValueMap{{"time", now}, {"element", place[0] + ":" + place[1]}, {"node", std::atoi(place[2].c_str())},
        {"slot", std::atoi(place[3].c_str())}, {"won", isWon}, {"loadout", fight["loadout"]},
        {"strength", fight.Contains("strength") ? fight["strength"] : Value(0.5)}};
    if (!isWon && !result.IsNull() && result.Contains("foes_health")) attack.Set("left", result["foes_health"]);
    own["attacks"].List().push_back(attack);
    own.Set("fight", nullptr);
    if (!own["claimed"].Bool()) own.Map().Remove("prize"); // somebody has asked for it during the last attack

    const Sides sides = FindSides(call, invasion, own["team"].Text());
    const War war = PlayWar(call, invasion, sides, now);
    const auto last = std::ranges::find_if(
        war.attacks.rbegin(), war.attacks.rend(), [&](const Attack& one) { return one.player == call.player["id"].Text(); });
    const bool isKnownToAll = last != war.attacks.rend();
    ValueList rewards, points{0};
    const auto give = [&](const Portion& prize) {
        GivePrize(call, prize);
        rewards.push_back(ValueMap{{"id", prize.item}, {"amount", prize.amount}});
    };
    if (isWon) {
        const int boxes = BattleServer::Tables(call.content, 0).LootBoxesFor(int(AmountIn(result, "loot_gems")));
        for (int box = 0; box < boxes; ++box) give(DrawPrize(call, "Loot_Market"));
        give({"SoftCurrency", 300});
    }
    if (isKnownToAll) {
        points = {last->points, last->cityPoints};
        CountInvasionPoints(call, last->points + last->cityPoints);
    }
    call.Send(Message::INVASION_END_MATCH, ValueMap{{"team_point", war.points[size_t(sides.own)]}, {"points", points}, {"rewards", rewards},
                                               {"wrestler_results", result.IsNull() ? ValueList() : Survivors(call, result)}});
    if (!result.IsNull()) DidMatch(call, result, {"place:invasion"});
    if (!isKnownToAll) return;
    PublishAttack(call, invasion, sides, *last);
    PublishCities(call, invasion, sides, war, now);
}

// Whatever has ended meanwhile: an attack that began in time counts.
int64_t EndOfFight(const Call& call)
{
    const Value own = call.player["invasion"], reply = own["fight"]["reply"];
    const Invasion invasion = FindInvasion(call, own["id"].Text());
    int64_t end = NowSeconds();
    if (reply.IsMap() && reply.Contains("expected_end")) end = std::min(end, AmountIn(reply, "expected_end"));
    return invasion.id.empty() ? end : std::min(end, invasion.end - 1);
}

void EndMatch(Call& call)
{
    PayInvasionFight(call); // what the game has lost without a word of the battle's server
    const Value own = MapIn(call.player, "invasion");
    if (!own || !own.Contains("reply")) return call.Refuse(Message::INVASION_END_MATCH, Refusal::MATCHNOTSTARTED);
    TellResults(call, "invasion");
}

// It may come late, when the next one is on already. Whoever has missed the reply to the start knows no number.
void DisruptMatch(Call& call)
{
    const std::string match = call.Text("match_id");
    const bool isMeant =
        IsFighting(call) && (match.empty() ? !IsInvasionBattle(call) : call.player["invasion"]["fight"]["reply"]["match"] == Value(match));
    if (isMeant) CallOffFight(call);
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
        CountInvasionPoints(call, war.attacks.back().points + war.attacks.back().cityPoints);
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
    const Value own = MapIn(call.player, "invasion");
    const Invasion invasion = FindInvasion(call);
    if (!own || own["team"].Text().empty() || own["id"] != Value(invasion.id) || !invasion.IsBattle()) return {.crowd = {.count = 0}};
    return {Fate(invasion.id, OfAttacks, kTeams), Crowd{}, War::kSecondsBetweenAttacks / kTeams};
}

// Those who were on the map when it was last looked at, and are not any more.
void TellWhoIsHome(Call& call, const Invasion& invasion)
{
    const Value own = call.player["invasion"];
    const ValueList away = IdsOf(SuperstarsAway(call, invasion)), before = own.Contains("away") ? own["away"].List() : ValueList();
    if (away == before) return;
    ValueList home;
    for (const Value& id : before)
        if (std::ranges::find(away, id) == away.end()) home.push_back(ValueMap{{"WrestlerId", id}});
    own.Set("away", away);
    if (!home.empty()) call.Send(Message::INVASION_RELEASE_WRESTLER, home);
}

void TellAttack(Call& call, const Act& act)
{
    const Invasion invasion = FindInvasion(call);
    const Sides sides = FindSides(call, invasion, call.player["invasion"]["team"].Text());
    TellWhoIsHome(call, invasion);
    const Value own = call.player["invasion"];
    const int64_t known = AmountIn(own, "known_until");
    if (known == 0 || act.time <= known) return; // the map holds it already, or is still to be asked for
    own.Set("known_until", act.time);
    const War war = PlayWar(call, invasion, sides, act.time);
    bool isQuiet = true;
    for (const Attack& attack : war.attacks) {
        if (attack.time <= known || attack.player == call.player["id"].Text()) continue; // his own he has been told at once
        PublishAttack(call, invasion, sides, attack);
        PublishCities(call, invasion, sides, war, attack.time);
        isQuiet = false;
    }
    if (isQuiet) PublishCities(call, invasion, sides, war, act.time);
}

const Answer kAnswers[] = {
    {"POST lk_invasion/overall/get_invasion_data/", InvasionData},
    {"POST lk_invasion/overall/get_invasion_state/", InvasionStateNow},
    {"POST lk_invasion/overall/get_invasion_result/", InvasionResult},
    {"POST lk_invasion/overall/claim_invasion_reward/", ClaimReward},
    {"POST lk_invasion/overall/reset_energy/", ResetEnergy},
    {"POST lk_invasion/overall/get_syndicates_symbol/", Emblems},
    {"POST lk_invasion/map/get_map_data/", MapData},
    {"POST lk_invasion/map/get_element_data_detail/", "[28204, 0, {}]"},
    {"POST lk_invasion/map/set_defensive_slot/", SetDefence},
    {"POST lk_invasion/map/remove_defensive_slot/", RemoveDefence},
    {"POST lk_invasion/map/ping_signal/", Ping},
    {"POST lk_invasion/map/remove_ping_signal/", RemovePing},
    {"POST lk_invasion/map/get_battle_logs/", BattleLogs},
    {"POST lk_invasion/match/start_match/", StartMatch},
    {"POST lk_invasion/match/end_match/", EndMatch},
    {"POST lk_invasion/match/disrupt_match/", DisruptMatch},
    {"POST lk_invasion/match/takeover_empty_city/", TakeOverEmptyCity},
    {"POST lk_invasion/leaderboard/get_top_100_highest_league/", TopLeague},
    {"POST lk_invasion/leaderboard/get_top_100_my_league/", OwnLeague},
};
const Doing kDoings[] = {{Fighting, TellAttack}};

} // namespace

// What nobody has claimed comes by mail when the next invasion begins, or when he leaves his faction.
void MailInvasionPrize(Call& call)
{
    const Value kept = call.player["invasion"];
    const Invasion invasion = FindInvasion(call, kept["id"].Text());
    if (invasion.id.empty() || kept["claimed"].Bool()) return;
    const std::string items = PrizeOf(call, invasion, kept["team"].Text())["items"].Text();
    if (items.empty()) return;
    const Value row = RunningWeeks::RowOf(call.content, "InvasionDetail", invasion.id);
    const std::string prize = kept["prize"].Text(); // "Bronze_2": a league, and the team's place
    kept.Set("claimed", true);
    ValueList rewards;
    for (const std::string& item : Split(items, ',')) rewards.push_back(item);
    MailPrizes(
        call, "INVASION_MAIL", "InvasionReward", rewards, {row ? row["Name"].Text() : "", std::atoi(prize.c_str() + prize.rfind('_') + 1)});
}

void EndInvasion(Call& call)
{
    const Invasion now = FindInvasion(call);
    if (MapIn(call.player, "invasion") && !IsFighting(call) && !now.id.empty()) OwnInvasion(call, now);
}

bool IsInAttack(const Call& call) { return IsFighting(call) && IsInvasionBattle(call); }

void PayInvasionFight(Call& call)
{
    if (!IsInAttack(call)) return;
    const ClockAt then(EndOfFight(call));
    PayResults(call, "invasion", "lk_invasion/match/end_match", Pay);
}

void NoteStoppedInvasionFight(const Value& player)
{
    const Value fight = MapIn(MapIn(player, "invasion"), "fight");
    if (fight && player["battle_result"].IsNull()) fight.Set("is_stopped", true);
}

void EndLeftInvasionFight(const Call& call)
{
    Call unheard(call.request, call.player, call.content);
    if (IsFighting(call) && (!IsInvasionBattle(call) || call.player["invasion"]["fight"].Contains("is_stopped"))) CallOffFight(unheard);
    PayInvasionFight(unheard);
    MailUnseenResults(call, "invasion");
}

static const bool s_added = AddAnswers(kAnswers);
extern const Doings kInvasionDoings = kDoings;
