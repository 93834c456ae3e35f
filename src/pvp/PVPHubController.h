#pragma once
#include "core/Singleton.h"
#include "engine/core/Ptr.h"

class LKOpponentData;
class LKTournamentPlayerData;
class VersusTourneyItemData;

// The hub of the tournaments between players.
class PVPHubController : public Singleton<PVPHubController> {
    COMPONENT(PVPHubController, Singleton<PVPHubController>)
public:
    static bool HasVersusData();
    static bool IsTournamentMark(std::string_view badge); // whether a dot belongs to a tournament
    std::string TournamentName() const;                   // a text key; empty without a tournament
    int LastElo() const;
    void StartVSCResetTimers();

    Ptr<LKOpponentData> SelectedOpponent; // of the next match, or of the last
    Ptr<VersusTourneyItemData> CurrentTournament;
    Ptr<LKTournamentPlayerData> CurrentTournamentPlayerData;
};
