#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Forward.h"

class VersusLeagueData;

// Where the player stands in one tournament.
class LKTournamentPlayerData {
public:
    LKTournamentPlayerData() = default;
    explicit LKTournamentPlayerData(const Value& record);

    const std::string& LeagueID() const { return m_league; } // empty without a league
    Ptr<VersusLeagueData> versusLeague() const               // the same; may be none
    {
        NOT_BUILT();
        return nullptr;
    }
    // Whether the daily claim still has coins: the league's limit counts, for this record and for what came since.
    bool CanEarnVersusCoins(int cachedCoins) const
    {
        NOT_BUILT();
        return false;
    }

    void UpdateRewardData(int eloDelta, int versusCoins); // of a battle

    std::string tourneyID;
    int elo = 0, earnedVersusCoins = 0;
    List<Ptr<WrestlerItem>> offensiveSS, defensiveSS; // by slot

private:
    std::string m_league;
};
