#include "factions/feud/FactionFeudMatchup.h"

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
