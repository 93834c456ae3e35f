#pragma once
#include "data/DataManager.h"

class AllianceData;
class AllianceUserData;

// A role in a faction, and what its members may do.
class FactionPermissionData {
public:
    void Populate(const Record& record);
    std::string Name() const; // translated

    std::string ID;      // "Leader", "CoLeader", "Officer", "Enforcer", "Recruit", "Request"
    int FactionRank = 0; // a lower number is a higher role
    bool EditFactionDetails = false, EditFactionStatus = false;
    bool MemberAccept = false, MemberKick = false;
    bool MemberPromote = false, MemberPromoteToLeader = false, MemberDemote = false;
    bool SendMessage = false, ItemUnlock = false, EnableNudge = false;
    bool SkipRankIfNoneUnlocked = false; // promotions pass it by until the faction's level has opened it

private:
    std::string m_name;
};

class FactionPermissionsDataManager : public DataManager<FactionPermissionData> {
    TABLE_MANAGER(FactionPermissionsDataManager)
public:
    using Role = Ptr<FactionPermissionData>;

    static int CompareRank(const FactionPermissionData& a, const FactionPermissionData& b); // -1 when `a` is the lower role
    // So many roles higher, as far as there are any. The lowest for an unknown role; none only when the table is empty.
    Role GetTargetRole(std::string_view current, int step);
    std::string GetHighestRole();
    std::string GetLowestRole();
    bool IsNewRoleIsHighestRank(const Ptr<AllianceUserData>& member, int factionLevel); // after a promotion

    static Role GetMemberPermissions(const Ptr<AllianceUserData>& member);
    // What the player may do to another member; none for the player's own record, and in the factions of others.
    static Role GetFactionPermission(const Ptr<AllianceUserData>& member, const Ptr<AllianceData>& faction);

private:
    const List<Role>& SortRoles(); // the table itself, from the lowest role up
};
