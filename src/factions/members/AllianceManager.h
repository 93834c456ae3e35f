#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "factions/members/AllianceColorData.h"

class AllianceData;
class AllianceUserData;
class FactionPermissionData;
class QuestData;
class Value;
struct FBRoomData_R53;

// The player's faction, its members, and what else the game knows of factions.
//
//     if (AllianceManager::IsInFaction()) Write(name, AllianceManager::Instance()->PlayerAlliance->Name);
class AllianceManager : public Singleton<AllianceManager> {
    COMPONENT(AllianceManager, Singleton<AllianceManager>)
public:
    using Members = List<Ptr<AllianceUserData>>;
    using Factions = List<Ptr<AllianceData>>;

    static constexpr const char *ROLE_LEADER = "Leader", *ROLE_COLEADER = "CoLeader", *ROLE_OFFICER = "Officer",
                                *ROLE_ENFORCER = "Enforcer", *ROLE_RECRUIT = "Recruit", *ROLE_REQUEST = "Request";
    static constexpr double UPDATE_INTERVAL = 180; // s between two signs of life

    // ---- Membership
    bool HasJoinedFaction() const;
    static bool IsInFaction() { return HasInstance() && Instance()->HasJoinedFaction(); }
    void Reset(); // in no faction; asks for it again soon
    // The player's role, and the factions that he has blocked, applied to, or that invited him.
    void LoadPlayerDataFromDict(const Value& standing);
    // Enters the faction's channels. Of what was said on them before `since`, a time of the channels' service, nothing comes.
    void JoinAlliance(const std::string& factionId, int64_t since = 0);
    void LeaveAlliance(bool wasKicked);                                   // its channels too
    Ptr<AllianceData> FindAllianceData(std::string_view factionId) const; // another faction; may be none

    // ---- Members of any faction, by id
    Ptr<AllianceUserData> GetAllianceUserData(std::string_view playerId) const; // none for who isn't known
    Ptr<AllianceUserData> GetSelf() const;                                      // the player's own record; may be none
    void AddAllianceUserData(const Ptr<AllianceUserData>& member);              // in place of an older record
    void AddAllianceUserDataIfNotExist(const Ptr<AllianceUserData>& member);
    bool RemoveAllianceUserData(std::string_view playerId);
    void CleanupAllianceUserData(); // forgets all once they are too many
    Ptr<FactionPermissionData> GetPermissionData(std::string_view playerId) const;
    Members GetAvailablePlayersToInviteInFactionBoss(const List<std::string>& unavailable, const FBRoomData_R53& room) const;
    void OverwriteUserRole(std::string_view playerId, const std::string& role); // and tells everybody

    // ---- Factions that the player has applied to
    void AddPendingApplication(const std::string& factionId);
    void SetPendingApplications(const List<std::string>& factionIds);
    void RemovePendingApplication(const std::string& factionId);
    void ClearPendingApplication();
    bool IsPendingApplication(const std::string& factionId) const { return PendingApplicationAllianceIds.Contains(factionId); }
    const List<std::string>& GetPendingApplications() const { return PendingApplicationAllianceIds; }
    Event<> OnPendingApplicationAllianceIdsChanged;

    // ---- How fresh the records are
    void ForceNextUpdate() { timeUtilNextUpdate = 0; } // asks the server in the next frame
    static float PlayerFactionUpdateCycle();           // seconds for which a member counts as online
    Duration GetPlayerFactionDataUpdateDelta() const;  // since the player's faction has come
    bool IsPlayerFactionDataUpdateRequired();          // uses up `ForceUpdate`
    Event<> onAllianceForceUpdate;

    // ---- What officers do. Promoting, demoting and kicking ask first.
    void PromoteUser(const std::string& memberId, const std::string& memberName);
    void DemoteUser(const std::string& memberId);
    void KickUser(const std::string& memberId);
    void AcceptJoinRequest(const std::string& memberId);
    void RejectJoinRequest(const std::string& memberId);

    // Asks for the player's own calls for healing. `done` runs in any case; with `block` he waits for the answer.
    void UpdateHealRequestData(Callback<bool, const Value&> done = nullptr, bool block = false);
    // A comment on a faction; false when it isn't the player's, or he has blocked who wrote it.
    bool AllianceCommentHandler(const std::string& message);

    // ---- AllianceActions: what each rank once had the right to do. Rights come with roles now, see FactionPermissionData.
    void SetRankPrivileges(); // as they were
    void SetRankPrivileges(const Map<std::string, std::string>& ranks) { rankPrivileges = ranks; }
    List<std::string> GetPiviledgeActions() const;
    int GetMinimumRankForAction(const std::string& action) const;            // 1, or -1 for an unknown action
    static std::string SerializeStringArray(const List<std::string>& items); // "[a,b]"

    List<AllianceColorData> ColorBlueprints; // on sale
    void AddFreeColors(List<std::string>& colors) const;
    Ptr<QuestData> LastPVEQuest; // of the road, once somebody has looked it up

    Ptr<AllianceData> PlayerAlliance; // never none once the game has started; in no faction it has no real name
    Factions OpenAlliances;           // those that anybody may join
    Factions OtherAlliances;          // asked for by id
    Factions LastSearchResult;
    Members InviteeUserData; // players found by their name
    int PlayerRank = 1;
    std::string PlayerRole;
    List<std::string> BlockedAllianceIds, PendingInviteAllianceIds;
    Ptr<AllianceData> PreUpdateAllianceDataForAnalytics; // the faction before the last change
    DateTime PlayerFactionLastUpdatedTime;               // by the server's clock
    bool RankToastDisabled = false;                      // for the next change of the player's role
    bool ForceUpdate = false;                            // asks for the faction again at the next update
    bool IsNotBackPopupFaction = false;                  // the search lies above a faction's screen
    bool initialFactionDataLoadRequired = true;          // until the server has answered once
    bool SentGetPlayerFaction = false;
    bool PlayerAllianceLoaded = false; // the answer has come, whatever it was

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void OnProcessRemoveAllianceMember(const std::string& factionId, const std::string& playerId, bool wasKicked);
    void ProcessKickedOutMenuTransition(bool wasKicked);
    Routine TellOfKick();
    void GoBackToAllianceScreen();
    void OnKickMember(const std::string& memberId);
    void TransferLeadership(const std::string& memberId);

    Map<std::string, Ptr<AllianceUserData>> userDataCache;
    List<std::string> PendingApplicationAllianceIds;
    Map<std::string, std::string> rankPrivileges;
    double timeUtilNextUpdate = 0;
};
