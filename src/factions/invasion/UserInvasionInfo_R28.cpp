#include "factions/invasion/UserInvasionInfo_R28.h"

#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Numbers.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/InvasionTeamData_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

// A map that says something; none otherwise.
static const Value* Section(const Value& record, const char* key)
{
    const Value* section = record.Find(key);
    return section && section->IsMap() && section->size() > 0 ? section : nullptr;
}

static ValueList ListIn(const Value& record, const char* key)
{
    const Value* list = record.Find(key);
    return list && list->IsList() ? list->List() : ValueList();
}

void UserRewardInfo_R28::ParseData(const Value& record)
{
    invasionID = TFUtils::LoadString(record, "invasion_id", "");
    isClaimedReward = TFUtils::LoadLong(record, "claimed") > 0;
    listRewards = ReadInvasionRewards(TFUtils::LoadString(record, "items", ""));
}

UserInvasionInfo_R28::UserInvasionInfo_R28(const Value& payload)
{
    const Value* user = Section(payload, "user_invasion_data");
    if (!user) return;
    isLeader = TFUtils::LoadBool(*user, "is_leader", false);
    curRankInBattle = TFUtils::LoadInt(*user, "rank", 1);
    userID = TFUtils::LoadString(*user, "user_id", "");
    totalTalent = TFUtils::LoadInt(*user, "total_talent", 0);
    if (const Value* team = Section(*user, "team")) userTeam->ParseData(*team);
    for (const Value& superstar : ListIn(*user, "used_wrestlers")) usedWrestlers.Add(InvasionWrestler_R28::Read(superstar));
    if (const Value* reward = Section(*user, "reward")) userReward.ParseData(*reward);
    if (const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
        invasions && user->Contains("reformated"))
        invasions->invasionTeamReformated = TFUtils::LoadBool(*user, "reformated", false);
}

bool UserInvasionInfo_R28::isJoinedTeam() const
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    return invasions && invasions->curFactionInvasion && !userTeam->Id.empty() &&
           userTeam->invasionID == invasions->curFactionInvasion->invasionID;
}

bool UserInvasionInfo_R28::isOtherTeams() const
{
    return isJoinedTeam() && (!AllianceManager::IsInFaction() || userTeam->factionID != AllianceManager::Instance()->PlayerAlliance->ID);
}

FactionInvasionInfo_R28::FactionInvasionInfo_R28(const Value& payload)
{
    if (const Value* points = Section(payload, "faction_point_data")) {
        rankSeason = TFUtils::LoadInt(*points, "rank", 0);
        pointSeason = TFUtils::LoadInt(*points, "point", 0);
    }
    if (const Value* teams = Section(payload, "faction_team_data")) {
        invasionIdTeamFaction = TFUtils::LoadString(*teams, "invasion_id", "");
        for (const Value& team : ListIn(*teams, "teams")) allTeamScoreDetail.Add(InvasionTeamScoreDetail_R28(team));
    }
    factionName = TFUtils::LoadString(payload, "faction_name", "");
    factionSymbol = TFUtils::LoadString(payload, "faction_symbol", "");
    factionTier = TFUtils::LoadInt(payload, "faction_tier", 0);
    factionMember = TFUtils::LoadInt(payload, "faction_member", 0);
    if (payload.Contains("faction_point")) {
        pointSeasonReset = TFUtils::LoadFloat(payload, "faction_point", 0);
        pointSeason = ToInt(pointSeasonReset);
    }
    for (const Value& result : ListIn(payload, "invasion_result"))
        if (result.IsMap()) listInvasionTeamResults.Add(New<InvasionTeamData_R28>(result));
}
