#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

#include <array>

class InvasionTeamChannelController;
class InvasionTeam_r28;
class InvasionTeamMember_r28;

// Why the list of teams was asked for.
ENUM(InvasionUpdateTeamInfoAction, None = 0, UpdateData, OpenTeamInfo, OpenBattleLog)
ENUM(InvasionTeamTab, Team1 = 0, Team2, Team3, Team4, Search, Count)

// The teams of the player's faction, and the search for one in another. Which team is his own stands in
// FactionInvasionManager_R28::userInvasion.
class FactionInvasionTeamManager_R28 : public Singleton<FactionInvasionTeamManager_R28> {
    COMPONENT(FactionInvasionTeamManager_R28, Singleton<FactionInvasionTeamManager_R28>)
public:
    void GetAllTeamInfoRequest(InvasionUpdateTeamInfoAction action);
    void GetSingleTeamInfoRequest(const std::string& teamId);
    void GetAllTeamInfoResponseHandler(const ValueList& teams);
    void GetSingleTeamInfoResponseHandler(const Value& team);
    int UnlockedTeamAmount() const; // that the faction is large enough for
    int GetDefaultTabIndex() const; // the player's team, else the fullest that has room
    static bool IsFull(const InvasionTeam_r28& team);

    // ---- The search. Teams are offered one by one, each for a while; those that he let pass come again when there are no others.
    void CheckAvailableSearchInvasionTeams(bool useBlackList);
    void SearchTeamResponseHandler(const Value& result);
    void NoSearchedTeamResultHandler();
    void CheckSearchTeamTimeOut();
    void RemoveSearchedTeamFull(const std::string& teamId);
    void StopSearch() { m_isStopped = true; } // the screen has closed: an answer under way asks no further

    // ---- News of the team's channel
    void PlayerJoinedTeamProcess(const std::string& teamId, int teamIndex, const std::string& playerId, int memberCount);
    void PlayerLeftTeamProcess(const std::string& teamId, int teamIndex, const std::string& playerId, int memberCount);
    void PlayerKickedFromTeamProcess(int teamIndex, const std::string& playerId);
    void PlayerPromotedLeaderProcess(int teamIndex, const std::string& playerId, const std::string& source);
    void PlayerDemotedProcess(int teamIndex, const std::string& playerId, const std::string& target, const std::string& source);

    void OnOpenPlayerInfoProcess(const Ptr<InvasionTeamMember_r28>& member);

    InvasionUpdateTeamInfoAction UpdateTeamInfoAction = InvasionUpdateTeamInfoAction::None;
    std::array<Ptr<InvasionTeam_r28>, 5> InvasionTeamList; // by tab; the last one is of another faction
    Ptr<InvasionTeam_r28> SearchedTeam;                    // on offer now; may be none
    List<Ptr<InvasionTeam_r28>> BlackListSearchTeam;       // offered before, the oldest first
    Event<int> UpdateSearchInvasionTeamTimer;              // minutes for which the offer still holds
    Event<> onTeamsChanged;                                // for the faction's home
    Ref<InvasionTeamChannelController> TeamChannelList;

    void OnCreated() override;

private:
    void Search();
    void Offer(const Ptr<InvasionTeam_r28>& team);
    void SetMemberCount(int count);
    Ptr<InvasionTeam_r28> FindTeam(const std::string& teamId) const;
    bool IsAtLeastSize(const std::string& teamId) const;
    void Place(const Ptr<InvasionTeam_r28>& team);
    Routine CheckAgainInAMinute();

    List<Value> m_candidates;
    int m_searches = 0, m_emptyAnswers = 0, m_lastTalentNoise = 5;
    bool m_isStopped = false;
    RoutineHandle m_offerTime;
};
