#include "social/FactionChannel.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "data/MiscParams.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPermissionData.h"

int FactionChannel::initialMessageCount() const { return MiscParams::Instance().PubnubFactionChannelInitialPull; }
int FactionChannel::loadMoreMessageCount() const { return MiscParams::Instance().PubnubFactionChannelSubsequentPull; }

// The line that tells of the player ends what was said before, and begins the list anew when it is said now.
bool FactionChannel::AddChatEntry(const Ptr<ChatEntryInfo>& entry)
{
    const bool isJoining = !isStartReached && IsOwnJoining(*entry);
    if (isJoining && (entry->timeToken == 0 || loadMoreDirection >= 1)) Clear();
    const bool isAdded = ChatChannel::AddChatEntry(entry);
    isStartReached |= isJoining;
    return isAdded;
}

bool FactionChannel::IsOwnJoining(const ChatEntryInfo& entry) const
{
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    const Ptr<AllianceData> own = factions ? factions->PlayerAlliance : nullptr;
    return own && entry.Message == ChatEntryInfo::GetJoinedMessage(NameAmongOthers(PlayerInfoScript::Player()), own->Name);
}

// ---- Who would like to join

Ptr<AllianceUserData> FactionChannel::GetOwnMember()
{
    return AllianceManager::IsInFaction() ? AllianceManager::Instance()->GetSelf() : nullptr;
}

bool FactionChannel::MayAcceptMembers()
{
    const Ptr<AllianceUserData> member = GetOwnMember();
    const Ptr<FactionPermissionData> role = member ? FactionPermissionsDataManager::GetMemberPermissions(member) : nullptr;
    return role && role->MemberAccept;
}

bool FactionChannel::ContainsRequestAcceptedOrRejectedOrRevoked(const ChatEntryInfo& entry) const
{
    for (size_t i = chatEntries().size(); i > 0 && chatEntries()[i - 1].get() != &entry; i--)
        if (EndsJoinRequest(chatEntries()[i - 1]->Type) && chatEntries()[i - 1]->UDID == entry.UDID) return true;
    return false;
}

int FactionChannel::CountOpenJoinRequests() const
{
    if (!MayAcceptMembers()) return 0;
    List<std::string> asking;
    for (const Ptr<ChatEntryInfo>& entry : chatEntries()) {
        if (EndsJoinRequest(entry->Type)) asking.Remove(entry->UDID);
        else if (IsJoinRequest(entry->Type) && !asking.Contains(entry->UDID)) asking.Add(entry->UDID);
    }
    return asking.Count();
}
