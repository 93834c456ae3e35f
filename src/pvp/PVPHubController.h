#pragma once
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"

class LKOpponentData;
class LKTournamentPlayerData;
class RewardEntry;
class Value;
class VersusTourneyItemData;
class WrestlerItem;

// What the screens of the showdowns share for as long as the game runs: the tourney on screen, where the player stands in it, and
// against whom he fights. It lives through scene loads, so the results of a battle find it as the team screen has left it.
class PVPHubController : public Singleton<PVPHubController> {
    COMPONENT(PVPHubController, Singleton<PVPHubController>)
public:
    // ---- Questions
    static bool HasVersusData(); // whether the server has told of all tourneys since the start
    bool IsJoinedTournament(std::string_view tourneyId) const;
    std::string TournamentName() const; // a text key; empty without a tourney
    int LastElo() const;                // in the tourney on screen, or in the first that runs

    // ---- Screens
    void OnClickLeaderboard(bool deeplink);
    void OpenPVPLeague(bool deeplink); // the leagues, once the player's standing is up to date
    void OnGetPVPDataForLeaderboard(bool success, const Value& data);
    void OnClickRewardTile(const Ptr<RewardEntry>& entry); // explains the reward

    // ---- When the player has looked at the shop: Unix seconds of the server, 0 for never
    void SaveShopRefreshTime();
    int64_t LoadShopRefreshTime() const;

    // ---- The coins that a tourney pays count anew at the end of each period
    DateTime GetVSCResetTime(const Ptr<VersusTourneyItemData>& versus) const; // not set when nothing ever ends
    Routine CR_VSCResetTimer(Ptr<VersusTourneyItemData> versus);              // marks each of these moments
    void StartVSCResetTimers();                           // for all daily tourneys; one each, however often it is called
    static bool IsTournamentMark(std::string_view badge); // whether a dot belongs to a tourney

    void OnEnabled() override;

    Ptr<VersusTourneyItemData> CurrentTournament;
    Ptr<LKTournamentPlayerData> CurrentTournamentPlayerData; // of an earlier tourney until the hub has its reply
    Ptr<LKOpponentData> SelectedOpponent;                    // of the next match, or of the last
    Ptr<LKOpponentData> RevengeOpponent;
    bool InitedPlayerVSDataOnce = false;
    bool deepLink_Leaderboard = false, deepLink_LeaderboardReward = false; // a link has opened that screen
    bool isTourneyRemoved = false;                                         // leagues of ended tourneys have been forgotten

private:
    void OnSuperstarChanged(const Ptr<WrestlerItem>& superstar);
    void OnSuperstarFused(bool, const Ptr<WrestlerItem>& superstar) { OnSuperstarChanged(superstar); }

    Map<std::string, RoutineHandle> m_resetTimers; // by tourney
};
