/*
 * Builds the teams of an invasion, with cities for the map or from a ranking record, and works out
 * their ranks and their places on the player's map. Both sort functions first run
 * SetPositionAndRank, which overwrites place and rank in the shared team objects and reorders the
 * caller's list. Places are calculated from the order of the list, then replaced by those of the
 * map if it knows all the teams.
 */
#include "factions/invasion/InvasionTeamData_R28.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

InvasionTeamId::InvasionTeamId(const std::string& id) : faction(id.substr(0, id.find(':')))
{
    // Without a colon the whole text has become the faction and the index keeps its -1.
    if (id.find(':') == id.npos) return;
    // Once there is a colon, an unreadable number mustn't leave the -1 that stands for no index.
    index = 0;
    TryParseNumber(std::string_view(id).substr(id.find(':') + 1), index);
}

InvasionTeamData_R28::InvasionTeamData_R28(int position)
    : team_position_rotate(InvasionMapData_R28::ConvertRealPositionToRotatePosition(position)), invasionRank(1)
{
    const int cities = position == InvasionMapData_R28::kNeutralPosition ? 4 : InvasionMapData_R28::kCitiesPerTeam;
    for (int i = 0; i < cities; ++i) {
        const auto city = New<InvasionElementData_R28>(position, i);
        // Keyed by the city's rotated index, not by i, so lookups must use the rotated index too.
        ListInvasionElementData_R28.Set(city->element_index_rotate(), city);
    }
}

// FactionId is cut out of TeamId, which works because the class declares TeamId first: members are
// initialised in the order of declaration, not of this list. Place and rank stay 0 until the teams
// are sorted.
InvasionTeamData_R28::InvasionTeamData_R28(const Value& record)
    : TeamId(TFUtils::LoadString(record, "team_id", "")),
      FactionId(InvasionTeamId(TeamId).faction),
      factionName(TFUtils::LoadString(record, "faction_name", "")),
      invasionPoint(TFUtils::LoadInt(record, "invasion_point", 0)),
      MultipleValue(TFUtils::LoadInt(record, "invasion_point_multiplier", 0)),
      controlledCity(TFUtils::LoadInt(record, "controlled_city", 0))
{
}

void InvasionTeamData_R28::UpdateTeamId(const std::string& teamId)
{
    TeamId = teamId;
    // Only empty ids are filled, so cities held by another team keep their owner. A second call
    // with a different id changes TeamId but not the cities filled by the first.
    for (const auto& [index, city] : ListInvasionElementData_R28) {
        if (city->team_id.empty()) city->team_id = TeamId;
        if (city->owner_team_id.empty()) city->owner_team_id = TeamId;
    }
}

// ---- Rankings

static int FindOwn(const InvasionTeamDataManager_R28::Teams& teams)
{
    const std::string own = FactionInvasionManager_R28::TeamId();
    // An empty own id must match nothing, or it would pick a team whose id is missing.
    const int place = teams.FindIndex([&](const Ptr<InvasionTeamData_R28>& team) { return !own.empty() && team->TeamId == own; });
    // Leaves before PlayerAlliance is touched when the player has no faction. A result of 0 can
    // mean the first team or none found.
    if (place >= 0 || !AllianceManager::IsInFaction()) return std::max(place, 0);
    const std::string& faction = AllianceManager::Instance()->PlayerAlliance->ID;
    return std::max(teams.FindIndex([&](const Ptr<InvasionTeamData_R28>& team) { return team->FactionId == faction; }), 0);
}

// Where the map has them, once it is known: colours follow the place.
static void TakePlacesOfMap(InvasionTeamDataManager_R28::Teams& teams)
{
    const Ptr<InvasionMapData_R28> map = PlayerInfoScript::HasInstance() ? PlayerInfoScript::Instance()->invasionMapData_R28 : nullptr;
    const auto placeOf = [&](const InvasionTeamData_R28& team) { return map ? map->ListTeamPositionRotate.Get(team.TeamId, 0) : 0; };
    // All or nothing: map places start at 1, so 0 means unknown, and a single unknown team keeps
    // the calculated places for everyone. Mixing both sources could put two teams on one place.
    if (teams.Any([&](const Ptr<InvasionTeamData_R28>& team) { return placeOf(*team) == 0; })) return;
    for (const Ptr<InvasionTeamData_R28>& team : teams) team->team_position_rotate = placeOf(*team);
}

void InvasionTeamDataManager_R28::SetPositionAndRank(Teams& teams)
{
    const int own = FindOwn(teams);
    StableSort(teams, [](const auto& a, const auto& b) { return a->invasionPoint > b->invasionPoint; });
    for (int i = 0; i < teams.Count(); ++i) {
        InvasionTeamData_R28& team = *teams[size_t(i)];
        // The first three rows count on from `own` and wrap around: with `own` at 1, rows 0, 1 and
        // 2 get places 3, 1 and 2. The fourth row gets the neutral position in any case.
        team.team_position_rotate = i == 3 ? InvasionMapData_R28::kNeutralPosition : i >= own ? i - own + 1 : i - own + 4;
        // Equal points share a rank and the next one is skipped: 50, 50 and 30 points rank 1, 1
        // and 3. This needs the list still sorted by points.
        const bool isEqual = i > 0 && teams[size_t(i - 1)]->invasionPoint == team.invasionPoint;
        team.invasionRank = isEqual ? teams[size_t(i - 1)]->invasionRank : i + 1;
    }
    // Has to come before the last sort, which orders by the places this may replace.
    TakePlacesOfMap(teams);
    StableSort(teams, [](const auto& a, const auto& b) { return a->team_position_rotate < b->team_position_rotate; });
}

InvasionTeamDataManager_R28::Teams& InvasionTeamDataManager_R28::SortTeamByPosition(Teams& teams)
{
    SetPositionAndRank(teams);
    return teams;
}

InvasionTeamDataManager_R28::Teams& InvasionTeamDataManager_R28::SortTeamByRank(Teams& teams)
{
    SetPositionAndRank(teams);
    // The sort is stable, so teams that share a rank stay in order of their places.
    StableSort(teams, [](const auto& a, const auto& b) { return a->invasionRank < b->invasionRank; });
    return teams;
}
