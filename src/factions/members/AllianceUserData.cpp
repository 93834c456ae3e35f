#include "factions/members/AllianceUserData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "factions/home/NudgeType.h"
#include "factions/members/AllianceData.h"
#include "factions/members/FactionPerksData.h"
#include "factions/members/FactionPermissionData.h"

Ptr<AllianceUserData> AllianceUserData::LoadFromDict(const Value& record, const Ptr<AllianceData>& faction)
{
    const auto number = [&](std::string_view key) { return TFUtils::LoadInt(record, key, 0); };
    const auto seconds = [&](std::string_view key) { return TFUtils::LoadUint(record, key, 0); };
    const auto member = New<AllianceUserData>();
    member->allianceData = faction;
    member->Name = TFUtils::LoadString(record, "name", "");
    member->Id = TFUtils::LoadString(record, "id", "");
    const Standing standing = LoadRankAndRole(record);
    member->Role = standing.role;
    member->Rank = standing.rank;
    member->X = number("x");
    member->Z = number("z");
    member->Shard = number("shard");
    member->LastOnline = TFUtils::LoadLong(record, "last_online");
    member->Helps = faction ? faction->helpsCount.Get(member->Id) : 0;
    member->PlayerPower = number("power");
    member->StorePurchase = number("store_purchase");
    member->RosterCount = number("superstar_count");
    member->PVPHighestNotoriety = number("highest_elo");
    member->PVPNotoriety = number("elo");
    member->PVPLeagueID = TFUtils::LoadString(record, "league_id", "");
    if (const Value* best = record.Find("top_superstars"))
        for (int i = 0; i < std::min(best->Count(), 3); ++i) {
            const Value& superstar = best->List()[size_t(i)];
            member->FavoriteSSList[size_t(i)] = {TFUtils::LoadString(superstar, "id", ""), TFUtils::LoadInt(superstar, "talent", 0),
                TFUtils::LoadInt(superstar, "started_rarity", 0)};
        }
    if (const Value quests = TFUtils::TryLoadDict(record, "highest_quest_ids"))
        for (const auto& [campaign, quest] : quests.Map()) member->PVE_HighestIDS.Set(campaign, quest.To<std::string>());
    member->PlayerLevel = number("level");
    member->PVEProgress = TFUtils::LoadLong(record, "xp");
    member->FightCardMatchWin = TFUtils::LoadLong(record, "fc_win");
    member->FightCardTotalPointInLifeTime = TFUtils::LoadLong(record, "fc_point_lifetime");
    member->SubscriptionEnd = seconds("subscription_end");
    member->VipEnd = seconds("vip_end");
    member->VipPoint = number("vip_point");
    member->PlayerLeague = TFUtils::LoadInt(record, "player_league", 1);
    member->NudgeCountdown = seconds("nudge_cd");
    member->MassNudgeCountdown = seconds("mass_nudge_cd");
    member->RbeNudgeCountdown = seconds("rbe_nudge_cd");
    member->FeudNudgeCountdown = seconds("ft_nudge_cd");
    return member;
}

void AllianceUserData::SetNudgeCountdown(uint32_t time, NudgeType type)
{
    switch (type) {
    case NudgeType::nudge_cd: NudgeCountdown = time; break;
    case NudgeType::mass_nudge_cd: MassNudgeCountdown = time; break;
    case NudgeType::ft_nudge_cd: FeudNudgeCountdown = time; break;
    case NudgeType::rbe_nudge_cd: RbeNudgeCountdown = time; break;
    case NudgeType::Total: break;
    }
}

std::string AllianceUserData::GetLastOnlineText() const
{
    const bool isSelf = PlayerInfoScript::HasInstance() && Id == PlayerInfoScript::Player().ID;
    return FactionR23Util::GetLastOnlineText(isSelf ? TFUtils::EpochTimeMillis() : LastOnline);
}

// ---- Roles

AllianceUserData::Standing AllianceUserData::LoadRankAndRole(const Value& member)
{
    if (const Value* role = member.Find("role")) return {role->To<std::string>(), RoleToRank(role->To<std::string>())};
    const Value* rank = member.Find("rank");
    if (!rank) return {};
    const std::string text = rank->To<std::string>(); // a number, or a role after all
    int number = 0;
    if (TryParseNumber(text, number)) return {RankToRole(number), number};
    return {text, RoleToRank(text)};
}

int AllianceUserData::RoleToRank(std::string_view role)
{
    const auto row = FactionPermissionsDataManager::Instance().GetData(role);
    return row ? row->FactionRank : kNoRank;
}
std::string AllianceUserData::RankToRole(int rank)
{
    const auto row =
        FactionPermissionsDataManager::Instance().Find([rank](const FactionPermissionData& role) { return role.FactionRank == rank; });
    return row ? row->ID : "Recruit";
}

std::string AllianceUserData::GetRoleName() const
{
    const auto row = FactionPermissionsDataManager::Instance().GetData(Role);
    return row ? row->Name() : ZQXLocalization::Get("!!ALLIANCE_RANK_RECRUITS");
}

std::string AllianceUserData::LoadLocalizedRole(std::string_view role)
{
    static constexpr struct {
        std::string_view role, name;
    } kNames[] = {{"Leader", "!!ALLIANCE_RANK_LEADER"}, {"CoLeader", "!!ALLIANCE_RANK_CO_LEADERS"}, {"Officer", "!!ALLIANCE_RANK_OFFICERS"},
        {"Enforcer", "!!ALLIANCE_RANK_ENFORCERS"}, {"Recruit", "!!ALLIANCE_RANK_RECRUITS"}, {"Request", "!!ALLIANCE_RANK_REQUESTS"}};
    for (const auto& entry : kNames)
        if (entry.role == role) return ZQXLocalization::Get(entry.name);
    return "";
}

// The next role in that direction which the faction's level has opened. The last one counts in any case.
static std::string RoleBeside(const Ptr<AllianceUserData>& member, int step, int factionLevel)
{
    if (!member) return "";
    FactionPermissionsDataManager& roles = FactionPermissionsDataManager::Instance();
    const std::string last = step > 0 ? roles.GetHighestRole() : roles.GetLowestRole();
    Ptr<FactionPermissionData> role = roles.GetTargetRole(member->Role, step);
    while (role && role->SkipRankIfNoneUnlocked && role->ID != last &&
           !FactionPerksDataManager::Instance().HasRoleAtLevel(role->ID, factionLevel))
        role = roles.GetTargetRole(role->ID, step);
    return role ? role->ID : "Recruit";
}
std::string AllianceUserData::GetPromotedRole(const Ptr<AllianceUserData>& member, int level) { return RoleBeside(member, 1, level); }
std::string AllianceUserData::GetDemotedRole(const Ptr<AllianceUserData>& member, int level) { return RoleBeside(member, -1, level); }
