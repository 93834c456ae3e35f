#include "factions/feud/FactionFeudMatchup.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "engine/core/Guard.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

// More than any team has; what a table or a reply asks for beyond it is a mistake.
static constexpr int kMostMembers = 1000;

static std::string NameOfOwnFaction() { return AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->Name : ""; }

static const Value& At(const Value& map, std::string_view key)
{
    static const Value none;
    const Value* found = map.IsMap() ? map.Find(key) : nullptr;
    return found ? *found : none;
}

static ValueList ListAt(const Value& team, std::string_view key)
{
    const Value& list = At(team, key);
    return list.IsList() ? list.List() : ValueList();
}

static int64_t NumberAt(const ValueList& list, size_t place) { return place < list.size() && list[place] ? ToLimited(list[place]) : 0; }

Ptr<FactionFeudMatchup> FactionFeudMatchup::Read(const Ptr<FactionFeudData>& feud, const Value& record)
{
    const auto team = New<FactionFeudMatchup>();
    team->name = NameOfOwnFaction();
    team->teamID = TFUtils::LoadString(record, "team_id", "");
    team->feudID = TFUtils::LoadString(record, "feud_id", "");
    team->brawlID = TFUtils::LoadString(record, "brawl_id", "");
    team->factionID = TFUtils::LoadString(record, "syndicate_id", "");
    team->factionName = TFUtils::LoadString(record, "syndicate_name", "");
    team->factionLogo = TFUtils::LoadString(record, "syndicate_symbol", "");
    team->factionLevel = TFUtils::LoadInt(record, "syndicate_level", 0);
    team->factionCount = TFUtils::LoadInt(record, "syndicate_member_count", 0);
    team->opponentTeamID = TFUtils::LoadString(record, "opponent_id", "");
    team->isActive = TFUtils::LoadBool(record, "is_active", false);
    team->factionWarScore = TFUtils::LoadLong(record, "faction_score", 0);
    team->searchStartTime = TFUtils::LoadLong(record, "matchmaker_ts", 0);
    team->totalTalent = TFUtils::LoadInt(record, "total_talent", 0);
    team->totalTalentBoost = TFUtils::LoadInt(record, "total_talent_boost", 0);

    const ValueList ids = ListAt(record, "members"), names = ListAt(record, "member_names"), scores = ListAt(record, "user_scores"),
                    brawlScores = ListAt(record, "brawl_scores");
    team->members.resize(size_t(std::clamp(feud ? feud->maxMember : int(ids.size()), 0, kMostMembers)));
    for (size_t i = 0; i < ids.size() && i < team->members.size(); ++i)
        Guarded("a member of a feud", [&] {
            const std::string id = ids[i].To<std::string>();
            const Ptr<FactionFeudMember> member =
                FactionFeudMember::Read(id, At(At(record, "team_data"), id), At(At(record, "team_flag"), id));
            member->name = i < names.size() && names[i] ? names[i].To<std::string>() : "";
            member->warScore = NumberAt(scores, i);
            member->warBrawlScore = NumberAt(brawlScores, i);
            if (const Value& holdings = At(At(record, "br"), id); holdings.IsMap()) member->PopulateBeltRuneData(holdings);
            team->members[i] = member;
        });
    return team;
}

Ptr<FactionFeudMatchup> FactionFeudMatchup::ReadPending(const FactionFeudData& feud, const Value& lineUps)
{
    const auto team = New<FactionFeudMatchup>();
    team->name = NameOfOwnFaction();
    team->members.resize(size_t(std::clamp(feud.maxMember, 0, kMostMembers)));
    size_t place = 0;
    for (const auto& [id, lineUp] : lineUps.Map())
        if (place < team->members.size()) team->members[place++] = FactionFeudMember::Read(id, lineUp, {});
    return team;
}

// ---- The brawl

void FactionFeudMatchup::UpdateMatchupProgress(const Value& progress, bool isOpponent)
{
    for (const Ptr<FactionFeudMember>& member : members)
        if (const Value* entry = member ? progress.Find(member->ID) : nullptr; entry && entry->IsMap())
            Guarded("a member's progress in a brawl", [&] { member->UpdateProgress(*entry, isOpponent); });
    CheckForRemainingOpponentsInBrawl(isOpponent);
}

// Whom the player has claimed is let go once that one, or the player, has nobody left. When a whole team has nobody left, the brawl ends.
void FactionFeudMatchup::CheckForRemainingOpponentsInBrawl(bool isOpponent) const
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    if (!feuds || !feuds->curAllianceMatchup || GetMemberCount() == 0) return;
    int fit = 0;
    for (const Ptr<FactionFeudMember>& member : members) {
        if (!member) continue;
        const int left = member->GetUninjuredWrestlerCount();
        fit += left;
        if (member->claimedID != PlayerInfoScript::Player().ID || member->claimedID.empty()) continue;
        const Ptr<FactionFeudMember> self = feuds->GetSelf();
        if (left == 0 || (self && self->GetUninjuredWrestlerCount() == 0)) return feuds->ReleaseOpponent(member->ID);
    }
    if (fit == 0) feuds->TriggerEndBrawl(/*win=*/isOpponent);
}

// ---- Questions

Ptr<FactionFeudMember> FactionFeudMatchup::GetMemberByID(std::string_view id) const
{
    return members.Find([&](const Ptr<FactionFeudMember>& member) { return member && member->ID == id; });
}

Ptr<FactionFeudMember> FactionFeudMatchup::GetClaimingMember(std::string_view claimerID) const
{
    return members.Find(
        [&](const Ptr<FactionFeudMember>& member) { return member && !claimerID.empty() && member->claimedID == claimerID; });
}

std::string FactionFeudMatchup::GetMemberIDClaimedByMemberID(std::string_view claimerID) const
{
    const Ptr<FactionFeudMember> member = GetClaimingMember(claimerID);
    return member ? member->ID : std::string();
}

void FactionFeudMatchup::SetClaimingMember(std::string_view memberID, const std::string& claimerID)
{
    for (const Ptr<FactionFeudMember>& member : members)
        if (member && member->ID == memberID) member->claimedID = claimerID;
}

int FactionFeudMatchup::GetMemberCount() const
{
    return int(std::ranges::count_if(members, [](const Ptr<FactionFeudMember>& member) { return bool(member); }));
}

int64_t FactionFeudMatchup::GetTotalCurrentBrawlScore() const
{
    int64_t score = 0;
    for (const Ptr<FactionFeudMember>& member : members) score += member ? member->warBrawlScore : 0;
    return score;
}

int64_t FactionFeudMatchup::GetMemberWarScore(std::string_view id) const
{
    const Ptr<FactionFeudMember> member = GetMemberByID(id);
    return member ? member->warScore : 0;
}
