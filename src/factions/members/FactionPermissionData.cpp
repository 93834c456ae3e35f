#include "factions/members/FactionPermissionData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"

using Role = FactionPermissionsDataManager::Role;

BATCH_TABLE(51, FactionPermissionsDataManager, "db_FactionPermission.json", TableFormat::OldJson)
COLUMNS(FactionPermissionData)
{
    if (!record.Has("RoleID")) throw FormatError("a role has no RoleID");
    COLUMN("RoleID", ID)
    COLUMN("RoleName", m_name, ID)
    COLUMN("FactionRank", FactionRank, 999999)
    COLUMN("EditFactionDetails", EditFactionDetails)
    COLUMN("EditFactionStatus", EditFactionStatus)
    COLUMN("SendFactionMessage", SendMessage)
    COLUMN("MemberKick", MemberKick)
    COLUMN("MemberPromote", MemberPromote)
    COLUMN("MemberPromoteLeader", MemberPromoteToLeader)
    COLUMN("MemberDemote", MemberDemote)
    COLUMN("MemberAccept", MemberAccept)
    COLUMN("ItemUnlock", ItemUnlock)
    COLUMN("SkipRankIfNoneUnlocked", SkipRankIfNoneUnlocked)
    COLUMN("EnableNudge", EnableNudge)
}

std::string FactionPermissionData::Name() const { return ZQXLocalization::Get(m_name); }

// ---- The order of the roles

int FactionPermissionsDataManager::CompareRank(const FactionPermissionData& a, const FactionPermissionData& b)
{
    if (a.FactionRank == b.FactionRank) return 0;
    return a.FactionRank > b.FactionRank ? -1 : 1;
}

const List<Role>& FactionPermissionsDataManager::SortRoles()
{
    StableSort(GetDatabase(), [](const Role& a, const Role& b) { return CompareRank(*a, *b) < 0; });
    return GetDatabase();
}

Role FactionPermissionsDataManager::GetTargetRole(std::string_view current, int step)
{
    const List<Role>& roles = SortRoles();
    if (roles.empty()) return nullptr;
    const Role role = GetData(current);
    return role ? GetData(std::clamp(GetIndex(role) + step, 0, roles.Count() - 1)) : roles.front();
}

std::string FactionPermissionsDataManager::GetHighestRole()
{
    const List<Role>& roles = SortRoles();
    return roles.empty() ? "" : roles.back()->ID;
}

std::string FactionPermissionsDataManager::GetLowestRole()
{
    const List<Role>& roles = SortRoles();
    return roles.empty() ? "" : roles.front()->ID;
}

bool FactionPermissionsDataManager::IsNewRoleIsHighestRank(const Ptr<AllianceUserData>& member, int factionLevel)
{
    return AllianceUserData::GetPromotedRole(member, factionLevel) == GetHighestRole();
}

// ---- What members may do

Role FactionPermissionsDataManager::GetMemberPermissions(const Ptr<AllianceUserData>& member)
{
    return member ? Instance().GetData(member->Role) : nullptr;
}

Role FactionPermissionsDataManager::GetFactionPermission(const Ptr<AllianceUserData>& member, const Ptr<AllianceData>& faction)
{
    if (!member || !faction) return nullptr;
    const Ptr<AllianceUserData> player = AllianceManager::Instance()->GetAllianceUserData(PlayerInfoScript::Player().ID);
    if (!player || player->Id == member->Id || !faction->MemberIds.Contains(player->Id)) return nullptr;
    return GetMemberPermissions(player);
}
