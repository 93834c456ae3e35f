/*
 * Reads the teams of an invasion and their members, and keeps the record of the player's own team
 * up to date. A team from the list is built whole by the constructor, with its members sorted. The
 * own team is instead patched by ParseData, which takes what a partial record contains, and by
 * UpdateTeamData, which copies the identity and size of a team from the list. Both finish in
 * SetMemberCount, so that isValidTeam follows the count.
 */
#include "factions/invasion/InvasionTeam_r28.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Sort.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionTeamData_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

// IsYou and OutsideFaction use PlayerId and FactionId, so those must stay declared before them.
// For a player without a faction every member counts as outside, and the test stops before it
// reads PlayerAlliance.
InvasionTeamMember_r28::InvasionTeamMember_r28(const Value& record, const std::string& teamId)
    : PlayerId(TFUtils::LoadString(record, "player_id", "")),
      Name(TFUtils::LoadString(record, "name", "")),
      FactionId(TFUtils::LoadString(record, "faction_id", "")),
      FactionName(TFUtils::LoadString(record, "faction_name", "")),
      TeamId(teamId),
      Level(TFUtils::LoadInt(record, "level", 0)),
      TalentScore(TFUtils::LoadInt(record, "talent_score", 0)),
      PvpElo(TFUtils::LoadInt(record, "elo", 0)),
      IsLeader(TFUtils::LoadBool(record, "is_leader", false)),
      IsYou(PlayerId == PlayerInfoScript::Player().ID),
      OutsideFaction(!AllianceManager::IsInFaction() || FactionId != AllianceManager::Instance()->PlayerAlliance->ID)
{
}

InvasionTeam_r28::InvasionTeam_r28(const Value& record)
    : Id(TFUtils::LoadString(record, "team_id", "")),
      FactionName(TFUtils::LoadString(record, "faction_name", "")),
      teamIndex(0),
      rank(0),
      IsOpened(TFUtils::LoadBool(record, "is_opened", false))
{
    // An id without a colon leaves factionID empty and teamIndex at 0, where InvasionTeamId alone
    // would give the whole text and -1.
    if (Id.find(':') != Id.npos) {
        const InvasionTeamId parts(Id);
        factionID = parts.faction;
        teamIndex = parts.index;
    }
    // The members take over Id, so it must be set by now. They don't go into memberCount, which
    // stays 0 for a team built here.
    if (const Value* members = record.Find("members"); members && members->IsList())
        for (const Value& member : members->List())
            Guarded("a member of an invasion's team", [&] { Members.Add(New<InvasionTeamMember_r28>(member, Id)); });
    UserInTeam = Members.Any([](const Ptr<InvasionTeamMember_r28>& member) { return member->IsYou; });
    // The numbers are compared with a and b swapped, which sorts them downwards, while names go
    // upwards. Talent decides first, then level, then elo: of two members with talent 900, level
    // 10 comes before level 8, and full equals go by name.
    StableSort(Members, [](const auto& a, const auto& b) {
        return std::tie(b->TalentScore, b->Level, b->PvpElo, a->Name) < std::tie(a->TalentScore, a->Level, a->PvpElo, b->Name);
    });
}

void InvasionTeam_r28::SetMemberCount(int count)
{
    memberCount = count;
    isValidTeam = memberCount >= MiscParams::Instance().MinMemberOfInvasionTeam;
}

// Treats a null like a missing key, so that ParseData leaves the field as it was in both cases.
static const Value* Known(const Value& record, const char* key)
{
    const Value* value = record.Find(key);
    return value && !value->IsNull() ? value : nullptr;
}

void InvasionTeam_r28::ParseData(const Value& record)
{
    constexpr int kLastTeam = 3;
    // The index must be settled before the id is put together below. Indices run from 0 to 3, and
    // a larger one becomes -1, for no team.
    if (Known(record, "team_index")) teamIndex = TFUtils::LoadInt(record, "team_index", -1);
    if (teamIndex > kLastTeam) teamIndex = -1;
    if (Known(record, "faction_id")) {
        factionID = TFUtils::LoadString(record, "faction_id", "");
        // Faction "f1" with index 2 gives "f1:2"; with index 4, already turned into -1, the id is
        // empty.
        Id = factionID.empty() || teamIndex < 0 ? "" : factionID + ":" + std::to_string(teamIndex);
    }
    if (Known(record, "invasion_id")) invasionID = TFUtils::LoadString(record, "invasion_id", "");
    if (Known(record, "battle_id")) battleID = TFUtils::LoadString(record, "battle_id", "");
    if (Known(record, "point")) point = TFUtils::LoadInt(record, "point", 0);
    if (Known(record, "rank")) rank = TFUtils::LoadInt(record, "rank", 1);
    // Without a count in the record the old one is set again, which still checks it against the
    // current minimum.
    SetMemberCount(Known(record, "member_count") ? TFUtils::LoadInt(record, "member_count", 0) : memberCount);
}

void InvasionTeam_r28::UpdateTeamData(const InvasionTeam_r28& team)
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    // Without a running invasion the previous invasionID stays.
    if (invasions && invasions->curFactionInvasion) invasionID = invasions->curFactionInvasion->invasionID;
    Id = team.Id;
    teamIndex = team.teamIndex;
    factionID = team.factionID;
    // Counts the members themselves, because the constructor for listed teams doesn't fill
    // memberCount.
    SetMemberCount(team.Members.Count());
}

InvasionTeamScoreDetail_R28::InvasionTeamScoreDetail_R28(const Value& record)
    : teamIndex(TFUtils::LoadInt(record, "index", 0)),
      memberCount(TFUtils::LoadInt(record, "member_count", 0)),
      point(TFUtils::LoadInt(record, "point", 0)),
      rank(TFUtils::LoadInt(record, "rank", 0))
{
}
