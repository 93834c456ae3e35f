#include "factions/invasion/InvasionBattleLog_R28.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

InvasionBattleLogElement_R28::InvasionBattleLogElement_R28(const Value& record)
    : teamId(TFUtils::LoadString(record, "team_id", "")),
      userId(TFUtils::LoadString(record, "user_id", "")),
      userName(TFUtils::LoadString(record, "user_name", ""))
{
    const InvasionTeamId parts(teamId);
    factionId = parts.faction;
    teamIndex = parts.index;
    if (const Value* loadout = record.Find("loadout")) wrestlers = *loadout;
}

bool InvasionBattleLogElement_R28::IsYou() const { return PlayerInfoScript::HasInstance() && userId == PlayerInfoScript::Player().ID; }
bool InvasionBattleLogElement_R28::IsYourTeam() const { return !teamId.empty() && teamId == FactionInvasionManager_R28::TeamId(); }
bool InvasionBattleLogElement_R28::IsYourFaction() const
{
    return AllianceManager::IsInFaction() && factionId == AllianceManager::Instance()->PlayerAlliance->ID;
}

InvasionBattleLog_R28::InvasionBattleLog_R28(const Value& record)
    : elementId(TFUtils::LoadString(record, "element_id", "")),
      nodeId(TFUtils::LoadString(record, "node_id", "")),
      slotId(TFUtils::LoadString(record, "slot_id", "")),
      timeStamp(TFUtils::LoadUint(record, "time", 0)),
      isWonByAttacker(TFUtils::LoadString(record, "result", "Win") == "Win")
{
    const List<std::string> place = Split(elementId, ':');
    if (place.size() != 2) throw FormatError("a battle without a city");
    teamPosition = ParseNumber<int>(place[0]);
    elementIndex = ParseNumber<int>(place[1]);
    if (const Value* side = record.Find("attack"); side && side->IsMap()) attacker = InvasionBattleLogElement_R28(*side);
    if (const Value* side = record.Find("defend"); side && side->IsMap()) defender = InvasionBattleLogElement_R28(*side);
}

std::string InvasionBattleLog_R28::OriginElementID() const
{
    return InvasionMapData_R28::LayoutId(InvasionMapData_R28::ConvertRealPositionToRotatePosition(teamPosition),
        InvasionMapData_R28::ConvertRealIndexToRotateIndex(teamPosition, elementIndex));
}

bool InvasionBattleLog_R28::CheckAllianceTeamIsAttacker(const InvasionBattleLog_R28& log, int tab)
{
    constexpr int kTeamOfOthers = 4;
    const bool isAmongOwn = log.attacker.IsYourFaction() && log.defender.IsYourFaction();
    if (tab >= 0 && tab < kTeamOfOthers && isAmongOwn) return log.attacker.teamIndex == tab;
    return log.attacker.IsYourTeam() || (log.attacker.IsYourFaction() && !log.defender.IsYourFaction());
}
