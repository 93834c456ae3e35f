/*
 * Turns the server's map payload into teams, cities, pings and points, then derives ranks,
 * reachable cities and zone multipliers from them. Positions are rotated so that the player's own
 * team stands at 1; the team and city lists are keyed by rotated numbers, while
 * GetInvasionElementData accepts the server's. ParseData therefore has to settle playerPosition
 * before it builds the teams, and fill in the cities before RecalculateAllData walks them. Battle
 * records parsed at the end add their points through AddPoints, which leaves ranks as they were
 * until the next recalculation.
 */
#include "factions/invasion/InvasionMapData_R28.h"

#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Numbers.h"
#include "engine/core/Reset.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionRequests.h"
#include "net/RequestBuilder.h"

static constexpr int kTeams = 3; // neutral cities are none
static const OnReload s_reset([] { InvasionMapData_R28::playerPosition = 1; });

InvasionMapData_R28::InvasionMapData_R28()
{
    // Position 1 makes the rotation change nothing. The value is static, so constructing a map
    // resets the conversion for all code that uses it, and it must precede MakeTeams, whose keys
    // are rotated.
    playerPosition = 1;
    MakeTeams();
}

void InvasionMapData_R28::MakeTeams()
{
    for (int position = 1; position <= kNeutralPosition; ++position)
        ListInvasionTeamData_R28.Set(ConvertRealPositionToRotatePosition(position), New<InvasionTeamData_R28>(position));
}

// ---- Two ways to count

static int Turn(int number)
{
    // With playerPosition 2, the positions 1, 2 and 3 become 3, 1 and 2. The 64-bit subtraction
    // keeps an extreme number from the server from overflowing. Only one wrap is made, so numbers
    // outside 1 to 3 are not forced into that range.
    const int64_t turned = int64_t(number) - (InvasionMapData_R28::playerPosition - 1);
    return int(turned < 1 ? turned + kTeams : turned);
}
int InvasionMapData_R28::ConvertRealPositionToRotatePosition(int position)
{
    return position == kNeutralPosition ? position : Turn(position);
}
int InvasionMapData_R28::ConvertRealIndexToRotateIndex(int position, int index)
{
    // Neutral cities are turned by index, since their position stays put: with playerPosition 2,
    // neutral index 2 becomes 1. Cities of teams keep their index.
    return position == kNeutralPosition && index != 0 ? Turn(index) : index;
}
std::string InvasionMapData_R28::LayoutId(int rotatedPosition, int rotatedIndex)
{
    return std::to_string((int64_t(rotatedPosition) - 1) * kCitiesPerTeam + rotatedIndex); // a server may send any number
}

// ---- From the server

// Two teams leave the third position without one.
void InvasionMapData_R28::ReadTeams(const Value& ids)
{
    teamCount = std::min(ids.Count(), kTeams);
    // A single team fills position 1 alone. Otherwise all positions are written: teams A and B
    // give A, B, an empty id and "Neutral".
    const int positions = teamCount == 1 ? 1 : kNeutralPosition;
    for (int i = 0; i < positions; ++i) {
        const std::string id = i < teamCount ? ids[i].To<std::string>() : i == kTeams ? InvasionElementData_R28::kNeutral : "";
        ListTeamID.Set(i + 1, id);
        ListTeamPosition.Set(id, i + 1);
    }
}

// "team,2:5,until"
void InvasionMapData_R28::ReadPing(const std::string& text)
{
    const List<std::string> parts = Split(text, ',');
    // Pings of other teams are dropped, as is any text without exactly three parts.
    if (parts.size() != 3 || parts[0] != FactionInvasionManager_R28::TeamId()) return;
    int until = 0;
    // The middle part uses the server's numbers, so the lookup rotates it. An unknown city or an
    // unreadable time changes nothing.
    if (const Ptr<InvasionElementData_R28> city = GetInvasionElementData(parts[1]); city && TryParseNumber(parts[2], until))
        city->ping_time = until;
}

void InvasionMapData_R28::ParseData(const Value& payload)
{
    // A missing key or a value of another type reads as an empty list, so the loops below need no
    // checks of their own.
    const auto list = [&](const char* key) {
        const Value* found = payload.Find(key);
        return found && found->IsList() ? *found : Value(ValueList());
    };
    ReadTeams(list("teams"));
    teamFactionName = TFUtils::LoadString(payload, "faction_name", "");
    // This needs the ids from ReadTeams. A team that is not listed counts as position 1, and the
    // clamp keeps the neutral position from becoming the player's.
    playerPosition = std::clamp(ListTeamPosition.Get(FactionInvasionManager_R28::TeamId(), 1), 1, kTeams);
    // The teams are built again because their keys depend on the playerPosition just set; cities
    // of an earlier payload go with the old teams.
    MakeTeams();
    for (const auto& [position, id] : ListTeamID) {
        const int rotated = ConvertRealPositionToRotatePosition(position);
        ListTeamIDRotate.Set(rotated, id);
        ListTeamPositionRotate.Set(id, rotated);
        // Relies on every new team already having a city at index 0. The rows of map_data come
        // later and may put their own object there.
        const Ptr<InvasionElementData_R28> headquarters = FindOnMap(rotated, 0);
        headquarters->team_id = headquarters->owner_team_id = id;
    }
    for (const Value& record : list("map_data").List())
        Guarded("a city of an invasion", [&] {
            const auto city = New<InvasionElementData_R28>();
            // Parsing comes first because the city's own numbers decide where it is stored; a city
            // whose rotated position has no team is left out.
            city->ParseData(record);
            if (const Ptr<InvasionTeamData_R28> team = ListInvasionTeamData_R28.Get(city->team_position_rotate()))
                team->ListInvasionElementData_R28.Set(city->element_index_rotate(), city);
        });
    // Pings wait until the cities are stored, since a row of map_data replaces the whole city
    // object and would discard a ping set earlier.
    for (const Value& ping : list("pings").List()) ReadPing(ping.To<std::string>());
    for (const Value& result : list("results").List()) {
        const Ptr<InvasionTeamData_R28> team = GetTeamByTeamId(TFUtils::LoadString(result, "team_id", ""));
        if (!team) continue;
        team->invasionPoint = TFUtils::LoadInt(result, "invasion_point", 0);
        team->factionName = TFUtils::LoadString(result, "faction_name", "");
    }
    for (const auto& [position, team] : ListInvasionTeamData_R28) team->UpdateTeamId(ListTeamIDRotate.Get(position));
    RecalculateAllData();
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (invasions && invasions->curFactionInvasion && invasions->curFactionInvasion->currentPhase() != InvasionPhase::Preparation)
        GetSyndicatesSymbol();
}

// ---- Who and where

Ptr<InvasionElementData_R28> InvasionMapData_R28::GetInvasionElementData(const std::string& elementId) const
{
    const List<std::string> parts = Split(elementId, ':');
    return parts.size() == 2 ? GetInvasionElementData(TFUtils::GetIntValue(parts[0]), TFUtils::GetIntValue(parts[1])) : nullptr;
}
Ptr<InvasionElementData_R28> InvasionMapData_R28::GetInvasionElementData(int position, int index) const
{
    // Takes the server's numbers and rotates both; callers that already hold rotated ones must use
    // FindOnMap, or they would be turned twice.
    return FindOnMap(ConvertRealPositionToRotatePosition(position), ConvertRealIndexToRotateIndex(position, index));
}
Ptr<InvasionElementData_R28> InvasionMapData_R28::FindOnMap(int rotatedPosition, int rotatedIndex) const
{
    const Ptr<InvasionTeamData_R28> team = ListInvasionTeamData_R28.Get(rotatedPosition);
    return team ? team->ListInvasionElementData_R28.Get(rotatedIndex) : nullptr;
}

Ptr<InvasionMapNodeSlotStateData> InvasionMapData_R28::GetInvasionSlotData(const InvasionSlotCoordinates& place) const
{
    const Ptr<InvasionElementData_R28> city = GetInvasionElementData(place.TeamPosition, place.ElementIndex);
    return city ? city->GetDefenseSlotData(std::to_string(place.NodeIndex), std::to_string(place.SlotIndex)) : nullptr;
}

Ptr<InvasionTeamData_R28> InvasionMapData_R28::GetTeamByTeamId(const std::string& teamId) const
{
    // An unused position is also listed under an empty id, so that id is refused here. An unknown
    // id yields position 0, which MakeTeams never fills.
    return teamId.empty() ? nullptr : ListInvasionTeamData_R28.Get(ListTeamPositionRotate.Get(teamId, 0));
}

List<std::string> InvasionMapData_R28::GetDefenders(const InvasionSlotCoordinates& place) const
{
    const Ptr<InvasionMapNodeSlotStateData> slot = GetInvasionSlotData(place);
    const Ptr<InvasionUserSlotData> defence = slot ? slot->DefenseSlot() : nullptr;
    // A slot whose defence fails IsOwner gives the same empty list as a place that does not exist.
    return defence && defence->IsOwner() ? defence->WrestlerIds() : List<std::string>();
}

// ---- After a change

void InvasionMapData_R28::SetInvasionElementData(const Ptr<InvasionElementData_R28>& city)
{
    const int position = city->team_position_rotate(), index = city->element_index_rotate();
    // Replaces a city only where one already stands, so an unknown place adds nothing to the map.
    if (FindOnMap(position, index)) ListInvasionTeamData_R28.Get(position)->ListInvasionElementData_R28.Set(index, city);
}

void InvasionMapData_R28::AddPoints(const std::string& teamId, int points)
{
    if (const Ptr<InvasionTeamData_R28> team = GetTeamByTeamId(teamId)) team->invasionPoint += points;
}

void InvasionMapData_R28::SetPing(int position, int index, int until)
{
    // Old pings go first, so one city at most stays marked, and none if the new place is unknown.
    RemovePings();
    if (const Ptr<InvasionElementData_R28> city = GetInvasionElementData(position, index)) city->ping_time = until;
}
void InvasionMapData_R28::RemovePings()
{
    ForEachCity([](InvasionElementData_R28& city) { city.ping_time = 0; });
}

void InvasionMapData_R28::RecalculateAllData()
{
    CalculateRankValue();
    // The walks below only ever set these flags, and the player's walk marks cities in other
    // teams' lists, so all must be cleared before the first walk. Zones come last because they
    // read isTransparent.
    ForEachCity([](InvasionElementData_R28& city) { city.isTransparent = city.isCanAttack = false; });
    for (const auto& [position, team] : ListInvasionTeamData_R28) CheckTransparentElementData(*team);
    CalculateMultipleValue();
}

// Equal teams share a rank. The third place is the last one, whoever else stands there.
void InvasionMapData_R28::CalculateRankValue()
{
    List<Ptr<InvasionTeamData_R28>> teams;
    for (const auto& [id, position] : ListTeamPositionRotate) teams.Add(ListInvasionTeamData_R28.Get(position));
    StableSort(teams, [](const auto& a, const auto& b) { return a->invasionPoint > b->invasionPoint; });
    int rank = 1;
    for (size_t i = 0; i < teams.size(); ++i) {
        // Points 50, 50, 30 give ranks 1, 1, 3, while 50, 30, 30 give 1, 2, 2. The list may hold
        // the neutral entry too; a fourth entry keeps the rank of the third.
        if (i > 0 && teams[i]->invasionPoint != teams[i - 1]->invasionPoint) rank = i == 2 ? 3 : i == 1 ? rank + 1 : rank;
        teams[i]->invasionRank = rank;
    }
}

// From the headquarters over linked cities of the same owner. What borders on the player's land can be attacked.
void InvasionMapData_R28::CheckTransparentElementData(InvasionTeamData_R28& team)
{
    const Ptr<InvasionElementData_R28> headquarters = team.ListInvasionElementData_R28.Get(0);
    if (!headquarters) return;
    const std::string owner = headquarters->team_id;
    const bool isPlayers = !owner.empty() && owner == FactionInvasionManager_R28::TeamId();
    List<Ptr<InvasionElementData_R28>> reached{headquarters};
    headquarters->isTransparent = true;
    // The list is both the result and the queue, and grows during the loop, hence the index
    // instead of iterators. The Contains check below ends the walk on circular links.
    for (size_t i = 0; i < reached.size(); ++i) {
        const Ptr<InvasionMapLayoutData_R28> layout = reached[i]->InvasionMapLayoutData();
        if (!layout) continue;
        for (const auto& [position, indexes] : layout->LinkTeam)
            for (const int index : indexes) {
                const Ptr<InvasionElementData_R28> city = FindOnMap(position, index);
                if (!city || city->owner_team_id.empty() || reached.Contains(city)) continue;
                if (city->owner_team_id == owner) {
                    city->isTransparent = true;
                    reached.Add(city);
                } else if (isPlayers) {
                    // The city is marked but not queued, so land behind it stays out of reach
                    // until the player's team owns it.
                    city->isCanAttack = true;
                }
            }
    }
}

// A zone pays when all its cities belong to one team, and are joined to its headquarters.
void InvasionMapData_R28::CalculateMultipleValue()
{
    for (const auto& [position, team] : ListInvasionTeamData_R28) team->MultipleValue = 0;
    for (const Ptr<InvasionZoneData_R28>& zone : InvasionZoneDataManager_R28::Instance().GetDatabase()) {
        std::string owner;
        bool isHeld = true;
        for (const auto& [position, indexes] : zone->ElementIndex)
            for (const int index : indexes) {
                const Ptr<InvasionElementData_R28> city = FindOnMap(position, index);
                // The first city sets the owner and the others must match it; once one fails,
                // isHeld stays false for the zone.
                isHeld = isHeld && city && city->isTransparent && (owner.empty() || owner == city->owner_team_id);
                if (isHeld) owner = city->owner_team_id;
            }
        const Ptr<InvasionTeamData_R28> team = isHeld ? GetTeamByTeamId(owner) : nullptr;
        // A zone without cities passes the loop but leaves owner empty, so no team is found and it
        // stays inactive.
        zone->IsActive = bool(team);
        if (!team) continue;
        team->MultipleValue += zone->Multiple;
        // Written only for active zones, so an inactive one keeps its former value; check IsActive
        // before reading it.
        zone->ActiveTeamPositionRotate = team->team_position_rotate;
    }
    // Multipliers add up from 0, and the minimum of 1 is applied only afterwards: zones of 2 and 3
    // give 5, and no zone gives 1.
    for (const auto& [position, team] : ListInvasionTeamData_R28) team->MultipleValue = std::max(team->MultipleValue, 1);
}

void InvasionMapData_R28::GetSyndicatesSymbol()
{
    List<std::string> factions;
    m_askedForSymbols.clear();
    for (const auto& [id, position] : ListTeamPositionRotate) {
        if (id.empty() || id == InvasionElementData_R28::kNeutral) continue;
        factions.Add(InvasionTeamId(id).faction);
        // Remembers which position each requested faction belongs to, as SetSymbols pairs the
        // answer with this list purely by order.
        m_askedForSymbols.Add(position);
    }
    if (!factions.empty()) Multiplayer::ExecuteWithBlocking(Multiplayer::GetSyndicateSymbols(factions));
}

void InvasionMapData_R28::SetSymbols(const ValueList& symbols)
{
    for (size_t i = 0; i < std::min(symbols.size(), m_askedForSymbols.size()); ++i)
        ListSyndicateSymbol.Set(m_askedForSymbols[i], symbols[i].To<std::string>());
}

// ---- Battles

static InvasionMapBattleSlotData_R28::Member ReadMember(const Value* record, const Value* winners)
{
    InvasionMapBattleSlotData_R28::Member member;
    if (!record || !record->IsMap()) return member;
    member.team_id = TFUtils::LoadString(*record, "team_id", "");
    member.user_id = TFUtils::LoadString(*record, "user_id", "");
    member.user_name = TFUtils::LoadString(*record, "user_name", "");
    member.multiplier = TFUtils::LoadInt(*record, "multiplier", 0);
    // The points arrive as a list and are summed: "10" and "5" make 15.
    if (const Value* points = record->Find("point"); points && points->IsList())
        for (const Value& point : points->List()) member.point += TFUtils::GetIntValue(point.To<std::string>());
    const Value* loadout = record->Find("loadout");
    if (!loadout || !loadout->IsList()) return member;
    // A given winners list replaces the loadout, but hit points are still read from the record's
    // own loadout.
    member.loadout = winners ? *winners : *loadout;
    for (const Value& superstar : loadout->List())
        member.hp.Set(TFUtils::LoadString(superstar, "ss_id", ""), TFUtils::LoadInt(superstar, "hp", 0));
    return member;
}

InvasionMapBattleSlotData_R28::InvasionMapBattleSlotData_R28(const Value& data)
{
    const Value* log = data.Find("log");
    if (!log || !log->IsMap()) return;
    time = TFUtils::LoadLong(*log, "time");
    element_id = TFUtils::LoadString(*log, "element_id", "1:0");
    // "2:5" gives position 2 and index 5, in the server's numbers; an id of another shape leaves
    // both at their defaults.
    if (const List<std::string> place = Split(element_id, ':'); place.size() == 2) {
        TryParseNumber(place[0], team_position);
        TryParseNumber(place[1], element_index);
    }
    node_id = TFUtils::LoadString(*log, "node_id", "0");
    slot_id = TFUtils::LoadString(*log, "slot_id", "0");
    result = Parse(TFUtils::LoadString(*log, "result", "NA"), InvasionMapBattleSlotEnum::NA);
    const Value* winners = data.Find("loadout");
    // Only the attacker can receive the separate loadout; the defender always keeps the one in the
    // log.
    attack = ReadMember(log->Find("attack"), winners && winners->IsList() ? winners : nullptr);
    defend = ReadMember(log->Find("defend"), nullptr);
}

void InvasionMapBattleSlotData_R28::ApplyToMap(InvasionMapData_R28& map) const
{
    // Both sides score: 15 points with multiplier 2 add 30. A record without a multiplier reads as
    // 0 and adds nothing, and an unknown team is skipped.
    for (const Member* member : {&attack, &defend}) map.AddPoints(member->team_id, member->point * member->multiplier);
}

InvasionSlotCoordinates InvasionMapBattleSlotData_R28::Place() const
{
    return {team_position, element_index, TFUtils::GetIntValue(node_id), TFUtils::GetIntValue(slot_id)};
}
