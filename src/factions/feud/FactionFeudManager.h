#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Map.h"

class FactionFeudData;
class FactionFeudMatchup;

// What an update of the feud asks for, and what follows its reply.
ENUM(UnifiedUpdateCallbackFlag, None = 0, All, AllAndRefreshUI, RefreshUI, Routing_FeudHub, Routing_Brawl, Routing_Leaderboard,
    Routing_TeamSetup, Notify_Matchmade, GetCommonData, GetTeamData, Update_Leaderboard, GetClaimedOpponent, GetReleasedOpponent, End_Brawl,
    Match_Result_Broadcast)

// Feuds: two factions against each other for some days.
class FactionFeudManager : public Singleton<FactionFeudManager> {
    COMPONENT(FactionFeudManager, Singleton<FactionFeudManager>)
public:
    enum State { Inactive, Upcoming, Searching, Active, Brawling };

    static bool IsReadyToCallGetFeudState();                 // tables, profile and faction are there
    void QueueUnifiedUpdate(UnifiedUpdateCallbackFlag flag); // once no message is waited for, and only while a faction screen is open
    void UnifiedUpdate(UnifiedUpdateCallbackFlag flag, bool isAfterBattle);
    void SetFlagUpdateData(UnifiedUpdateCallbackFlag flag, bool isStale);
    static UnifiedUpdateCallbackFlag ConvertRoutingStringToFlag(std::string_view route);
    void OnLeaveFaction(); // forgets the faction's feud
    void LoadBrawlMatchMakeAnim(const std::string& id, bool shown);
    void LoadBrawlEndBrawlAnim(const std::string& id, bool shown);
    void LoadFeudEndAnim(const std::string& id, bool shown);
    void LoadFeudStartNotification(const std::string& id, bool shown);
    bool ShouldLockWrestlers();
    bool IsBrawling() const;
    bool IsStartSeen() const; // of the present feud
    void MarkStartSeen();
    void CheckAndDisplayFactionFeudStartNotification();

    // Clears places of superstars that the player has lost, saves the line-up if there were any, and then goes on.
    void TriggerSaveLineup(Callback<> done);

    static bool CheckIfDefeated(); // none of the player's line-up can fight on

    Ptr<FactionFeudMatchup> curAllianceMatchup, curOpponentMatchup;   // the player's team and the other one
    Ptr<FactionFeudMatchup> prevAllianceMatchup, prevOpponentMatchup; // of the last brawl
    Ptr<FactionFeudMatchup> curPendingMatchup;                        // the player's team before it has an opponent
    Ptr<FactionFeudData> curFactionFeud;
    State curState = Inactive;
    bool NeedUpdateRosterFF = false;
    bool forceRequestGetFeudState = false;
    bool firstReceiveGetFeudState = false;
    bool isPlayerTeamSet = false;
    std::string privateIP, privateIpWithoutPort; // the machine that holds the feud, behind its server
    // What the player has seen, by the ids of brawls and feuds; a part of the saved profile.
    Map<std::string, bool> shownAnimForBrawl, shownAnimForBrawlEnd, shownAnimForFeudEnd, factionFeudStartNotification;
};
