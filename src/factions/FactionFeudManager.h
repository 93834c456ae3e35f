#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Map.h"

class FactionFeudData;

// What an update of the feud asks for, and what follows its reply.
ENUM(UnifiedUpdateCallbackFlag, None = 0, All, AllAndRefreshUI, RefreshUI, Routing_FeudHub, Routing_Brawl, Routing_Leaderboard,
    Routing_TeamSetup, Notify_Matchmade, GetCommonData, GetTeamData, Update_Leaderboard, GetClaimedOpponent, GetReleasedOpponent, End_Brawl,
    Match_Result_Broadcast)

// Feuds: two factions against each other for some days.
class FactionFeudManager : public Singleton<FactionFeudManager> {
    COMPONENT(FactionFeudManager, Singleton<FactionFeudManager>)
public:
    void QueueUnifiedUpdate(UnifiedUpdateCallbackFlag flag); // once no message is waited for, and only while a faction screen is open
    void UnifiedUpdate(UnifiedUpdateCallbackFlag flag, bool isAfterBattle);
    void SetFlagUpdateData(UnifiedUpdateCallbackFlag flag, bool isStale);
    static UnifiedUpdateCallbackFlag ConvertRoutingStringToFlag(std::string_view route);
    void LoadBrawlMatchMakeAnim(const std::string& id, bool shown);
    void LoadBrawlEndBrawlAnim(const std::string& id, bool shown);
    void LoadFeudEndAnim(const std::string& id, bool shown);
    void LoadFeudStartNotification(const std::string& id, bool shown);
    bool ShouldLockWrestlers();
    bool IsBrawling() const;
    bool IsStartSeen() const; // of the present feud
    void MarkStartSeen();
    void CheckAndDisplayFactionFeudStartNotification();

    Ptr<FactionFeudData> curFactionFeud;
    int curState = 0; // 0: idle
    bool NeedUpdateRosterFF = false;
    bool forceRequestGetFeudState = false;
    bool firstReceiveGetFeudState = false;
    bool isPlayerTeamSet = false;
    std::string privateIpWithoutPort;
    // What the player has seen, by the ids of brawls and feuds; a part of the saved profile.
    Map<std::string, bool> shownAnimForBrawl, shownAnimForBrawlEnd, shownAnimForFeudEnd, factionFeudStartNotification;
};
