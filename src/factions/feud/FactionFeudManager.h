#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

#include <optional>

class FactionFeudData;
class FactionFeudMatchup;
class FactionFeudMember;
enum class ICMPMessageType : int;
struct FactionFeudLeaderboardEntryData;
struct FactionFeudLeaderboardMemberEntryData;

// What an update of the feud asks for, and what follows its reply.
ENUM(UnifiedUpdateCallbackFlag, None = 0, All, AllAndRefreshUI, RefreshUI, Routing_FeudHub, Routing_Brawl, Routing_Leaderboard,
    Routing_TeamSetup, Notify_Matchmade, GetCommonData, GetTeamData, Update_Leaderboard, GetClaimedOpponent, GetReleasedOpponent, End_Brawl,
    Match_Result_Broadcast)

// Feuds: for a day, teams of two factions meet in brawls of an hour. What the game knows of the present one and of the last one.
//
//     const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
//     if (feuds && feuds->IsBrawling()) Write(clock, feuds->warTimeLeftInFeudInString());
//
// Nothing is asked for by itself: somebody marks data as stale, and the next update of that kind fetches it.
//
//     feuds->SetFlagUpdateData(UnifiedUpdateCallbackFlag::Routing_FeudHub, true);
//     feuds->UnifiedUpdate(UnifiedUpdateCallbackFlag::Routing_FeudHub); // opens the feud's screen once the answer is there
//
// Whoever shows the feud on a screen derives from FeudView.
class FactionFeudManager : public Singleton<FactionFeudManager> {
    COMPONENT(FactionFeudManager, Singleton<FactionFeudManager>)
public:
    enum State {
        Inactive,  // there is none, or it has ended
        Upcoming,  // it hasn't begun; teams may form
        Searching, // the player's team looks for an opponent
        Active,    // it runs, and the player's faction has no team in a brawl
        Brawling
    };

    static constexpr const char* kLink = "larkspur://dat.Action.factionwar"; // leads to the feud's screen

    // ---- How it stands, by the server's clock
    State curState() const;
    bool IsBrawling() const { return curState() == Brawling; }
    int64_t searchElapsedTime() const; // seconds since the team began to look for an opponent
    int64_t warElapsedTime() const;    // seconds of the brawl
    int64_t warTimeLeft() const;
    int64_t warTimeLeftInFeud() const;                 // also no longer than the feud; -1 without one
    std::string warTimeLeftInFeudInString() const;     // "0:59:01"; "???" without one
    int GetMyFactionRank() const;                      // -1: none
    bool IsSettled(const FactionFeudData& feud) const; // it is over, and its last ranks are known

    // ---- The player and his line-up
    Ptr<FactionFeudMember> GetSelf() const;                                  // in his team; may be none
    Ptr<FactionFeudMember> GetClaimedOpponent() const;                       // whom he has claimed; may be none
    bool ShouldLockWrestlers() const;                                        // those of the line-up can do nothing else
    bool CheckLineupHealth() const;                                          // somebody in it is hurt
    bool ShouldShowHealthPopup() const;                                      // hurt before the first fight
    bool CheckIfOppsToClaim() const;                                         // somebody on the other side can still be claimed
    static bool CheckIfDefeated(const Ptr<const FactionFeudMember>& member); // nobody of that line-up can fight on

    // ---- What the player has seen, by the ids of brawls and feuds; the profile keeps it
    void ShowBrawlMatchMakeAnim(const std::string& brawlId) { shownAnimForBrawl.Set(brawlId, true); }
    void ShowEndBrawlAnim(const std::string& brawlId) { shownAnimForBrawlEnd.Set(brawlId, true); }
    void ShowFeudEndAnim(const std::string& feudId) { shownAnimForFeudEnd.Set(feudId, true); }
    bool HasSeenBrawlMatchMakeAnim(std::string_view brawlId) const { return IsMarked(shownAnimForBrawl, brawlId); }
    bool HasSeenBrawlEndBrawlAnim(std::string_view brawlId) const { return IsMarked(shownAnimForBrawlEnd, brawlId); }
    bool HasSeenFeudEndAnim(std::string_view feudId) const { return IsMarked(shownAnimForFeudEnd, feudId); }
    void LoadBrawlMatchMakeAnim(const std::string& id, bool shown) { shownAnimForBrawl.Set(id, shown); }
    void LoadBrawlEndBrawlAnim(const std::string& id, bool shown) { shownAnimForBrawlEnd.Set(id, shown); }
    void LoadFeudEndAnim(const std::string& id, bool shown) { shownAnimForFeudEnd.Set(id, shown); }
    void ClearBrawlStartAnims() { shownAnimForBrawl.clear(); }
    void ClearBrawlEndAnims();
    void ClearNotifications() { factionFeudStartNotification.clear(); }
    void ShowFeudStartNotification(const std::string& feudId) { factionFeudStartNotification.Set(feudId, false); } // it is to be shown
    void SeenFeudStartNotification(const std::string& feudId) { factionFeudStartNotification.Set(feudId, true); }
    bool HasSeenStartNotification(std::string_view feudId) const { return IsMarked(factionFeudStartNotification, feudId); }
    void LoadFeudStartNotification(const std::string& id, bool shown) { factionFeudStartNotification.Set(id, shown); }
    void CheckAndDisplayFactionFeudStartNotification();

    // ---- Updates
    static bool IsReadyToCallGetFeudState();                                        // tables, profile and faction are there
    static bool IsShown();                                                          // the feud's screen or the faction's home is open
    void UnifiedUpdate(UnifiedUpdateCallbackFlag flag, bool isAfterBattle = false); // during a battle only what comes after it
    void SetFlagUpdateData(UnifiedUpdateCallbackFlag flag, bool isStale) { m_stale.Set(flag, isStale); }
    bool CheckFlagUpdateData(UnifiedUpdateCallbackFlag flag) const { return m_stale.Get(flag, false); }
    static UnifiedUpdateCallbackFlag ConvertRoutingStringToFlag(std::string_view route);
    // Marked as stale, and asked for at once.
    void Refresh(UnifiedUpdateCallbackFlag flag, bool isAfterBattle = false);
    void ForceRefreshFeudData() { Refresh(UnifiedUpdateCallbackFlag::AllAndRefreshUI); }
    void UpdateTeam() { Refresh(UnifiedUpdateCallbackFlag::GetTeamData); }
    void UpdateAfterMatch() { Refresh(UnifiedUpdateCallbackFlag::Routing_FeudHub); }
    void UpdateLeaderboard() { Refresh(UnifiedUpdateCallbackFlag::Update_Leaderboard); }
    // Once no message is waited for. Only while the feud or the faction's home is open; else the next visit fetches it.
    void QueueUnifiedUpdate(UnifiedUpdateCallbackFlag flag);
    void QueueFeudUpdateTeam();
    void QueueClaimedOpponent(const std::string& brawlId); // somebody has claimed an opponent, or let go of him
    void QueueReleaseOpponent(const std::string& brawlId);
    Event<UnifiedUpdateCallbackFlag> getFeudDataCallback; // an update is complete

    // ---- The player's line-up
    void SavePlayerRoster(Callback<bool> done); // whether the server has it
    void RefreshPlayerRoster();                 // shows the superstars as they are now
    void CreateEmptyRoster();
    // Clears places of superstars that the player has lost, saves the line-up if there were any, and then goes on.
    void TriggerSaveLineup(Callback<> done);
    void FlagSuperstarForFactionFeud(std::string_view superstarId, bool isInFeud);

    // ---- Screens
    void DisplayFactionFeudScreen(const std::string& routing); // once, after `shouldDisplayScreen` was set; "" is its first page
    void DisplayFactionFeudLeaderboardScreen();
    void RedrawFactionFeudData(); // of the top screen, as the next three
    void UpdateLeaderboardUI();
    void JoinAttemptComplete(); // the server has answered, or never will
    void UnjoinAttemptComplete();
    bool StartFactionFeudPrepLineupTutorial(); // false when it was done before
    bool StartFactionFeudOpenLineupTutorial();

    // ---- FeudOldWay: what servers of the older kind are asked. FeudMessages hears the answers.
    bool useOldApiOndrik = false; // line-ups and claims, too, go to one of them
    void GetFactionFeudFromServer();
    void GetFactionFeudPlayerRoster();
    void GetFactionFeudLeaderboard(); // of the last feud unless one is on, as the next
    void GetFactionFeudUserLeaderboard();
    void GetPendingTeamFromServer();
    void RetrieveTeamData(const std::string& teamId);
    void RetrievePlayerTeamData();

    void ReleaseOpponent(const std::string& memberId); // lets go of whom the player has claimed
    void TriggerEndBrawl(bool win);                    // one side has nobody left
    void ClearMatchups();                              // the present teams become the last ones
    void OnLeaveFaction();                             // forgets the faction's feud

    // ---- Records: new objects after each answer
    Ptr<FactionFeudData> curFactionFeud, prevFactionFeud;
    Ptr<FactionFeudMatchup> curAllianceMatchup, curOpponentMatchup;   // the player's team and the other one
    Ptr<FactionFeudMatchup> prevAllianceMatchup, prevOpponentMatchup; // of the last brawl
    Ptr<FactionFeudMatchup> curPendingMatchup;                        // those who wait for more before they look for an opponent
    Ptr<FactionFeudMember> curPlayerRoster;                           // the player's line-up, whether he has joined or not
    List<std::string> userIDsInPendingTeam;
    List<Ptr<FactionFeudLeaderboardEntryData>> curFactionFeudLeaderBoard;             // the factions, the best first
    List<Ptr<FactionFeudLeaderboardMemberEntryData>> curFactionFeudMemberLeaderBoard; // of the player's own
    Ptr<FactionFeudLeaderboardEntryData> curFactionFeudLeaderboardUserEntry;          // where that one stands; may be none
    // What the last feud has brought the player himself, if the server tells; else it is what his faction's place brings.
    std::optional<List<std::string>> prevFeudRewards;
    int64_t warScoreFaction = 0, warScorePersonal = 0;

    // ---- What screens and requests tell each other
    bool isPlayerTeamSet = false;          // the player's team is complete, or he has joined one
    bool isSendingJoinTeamRequest = false; // until the server has answered
    int force_join = 0;                    // 1: the player wants into a team that is full
    bool isLeavingSearching = false;       // until the next data of the team
    bool shouldDisplayScreen = false;      // the next update may open the feud's screen
    bool NeedUpdateRosterFF = false;       // a superstar has changed: the next update of the team asks the server
    bool forceRequestGetFeudState = false;
    bool firstReceiveGetFeudState = false;
    std::string privateIP, privateIpWithoutPort; // the machine that holds the feud, behind its server
    Map<std::string, bool> shownAnimForBrawl, shownAnimForBrawlEnd, shownAnimForFeudEnd, factionFeudStartNotification;

    void OnFrame() override;

private:
    friend class FeudMessages; // applies what the server says

    static bool IsMarked(const Map<std::string, bool>& marks, std::string_view id) { return marks.Get(id, false); }
    void CheckInit();
    void LookForNextFeud();
    void OnStateChanged(State before, State now);

    // ---- FeudUpdates
    void Send(UnifiedUpdateCallbackFlag flag);
    bool Forget(int number);                                   // of a request that has been sent; false when its answer has come
    UnifiedUpdateCallbackFlag TakeFlag(ICMPMessageType reply); // the oldest that waits for it; None for what nobody has asked for
    void GetFeudDataCallback(UnifiedUpdateCallbackFlag flag);  // what follows its reply
    void ParseUnifiedUpdate(const Value& reply, UnifiedUpdateCallbackFlag flag);
    void ReadTeams(const Value& reply, UnifiedUpdateCallbackFlag flag);
    void UpdateCurrentFeud(const Value& record);
    void UpdatePreviousFeud(const Value& record);
    void UpdateAttempts(const Value& attempts);
    void UpdateBrawlProgress(const Value& progress);
    void SetPrivateIp(const std::string& address);

    // ---- FeudRoster
    void UpdatePlayerRoster(const Value& lineUp);
    void HandlePlayerWrestlerFactionFeudStatus();

    // ---- FeudRankings
    void ReadRankings(const Value& reply);
    void MergeMemberBoard(const Value& reply);

    // ---- FeudScreens
    Routine ShowFeud(std::string routing);
    Routine ShowLeaderboard();

    struct Waiting {
        UnifiedUpdateCallbackFlag flag;
        ICMPMessageType reply;
        int number;
    };
    List<Waiting> m_waiting; // the oldest first
    Map<UnifiedUpdateCallbackFlag, bool> m_stale{{UnifiedUpdateCallbackFlag::All, true}, {UnifiedUpdateCallbackFlag::Routing_FeudHub, true},
        {UnifiedUpdateCallbackFlag::GetTeamData, true}, {UnifiedUpdateCallbackFlag::Update_Leaderboard, true},
        {UnifiedUpdateCallbackFlag::GetCommonData, true}};
    int m_sent = 0;
    Value m_feudRecord;                   // of which the present feud was made
    double m_toldEnd = 0;                 // game time
    std::string m_released, m_endedBrawl; // told the server already: "brawl/member", and the brawl
    State prevState = Inactive;
    double m_nextLook = 0, m_nextQuestion = 0; // game time
    bool isInitialized = false;
    bool m_isShowingFeud = false, m_isShowingLeaderboard = false;
};
