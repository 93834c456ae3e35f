#include "factions/invasion/InvasionReports.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

void LKAnalyticsManager::TrackFactionInvasionActive(const InvasionMapNodeStateData& node, const List<std::string>& actions)
{
    const InvasionElementData_R28& city = node.ElementData;
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    const std::string team = FactionInvasionManager_R28::TeamId();
    const int number = InvasionTeamId(team).index + 1;
    for (const std::string& action : actions)
        Report("faction_invasion_active", [&] {
            return ReportFields{
                {"faction_invasion_id", AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->ID : ""},
                {"faction_invasion_event_id", invasions ? invasions->invasionIDfromServer : ""}, {"team_id", team},
                {"city_id", city.ElementID()}, {"is_hq", city.IsHQ()}, {"node_id", node.NodeID},
                {"team_points", invasions && invasions->userInvasion ? invasions->userInvasion->userTeam->point : 0},
                {"opponent_alliance_name", InvasionTeamId(city.owner_team_id).faction}, {"opponent_team_name", city.owner_team_id},
                {"action", action}, {"city_multiplier", map ? map->ListInvasionTeamData_R28.Get(1)->MultipleValue : 0},
                {"city_name", city.CityName()}, {"node_name", node.MapNodeLayout ? ZQXLocalization::Get(node.MapNodeLayout->Title) : ""},
                {"team_name", number > 0 ? Format("Team {0}", number) : ""}};
        });
}
