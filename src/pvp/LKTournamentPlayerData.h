#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Forward.h"

class LKOpponentData;
class VersusLeagueData;
class VersusTourneyItemData;

// Where the player stands in one tourney, as the server tells it. The line-ups hold the owned superstars themselves, so whatever
// makes these stronger shows there, too.
class LKTournamentPlayerData {
public:
    LKTournamentPlayerData() = default;
    explicit LKTournamentPlayerData(const Value& record) { ParseData(record); }

    void Populate(const Value& record);                          // all of it
    void ParseData(const Value& record);                         // the few figures that come with the login
    void SetVersusTournamentData(std::string_view newTourneyID); // for a tourney that the player has not joined

    void UpdateOpponentsData(List<Ptr<LKOpponentData>> found) { opponents = std::move(found); }
    void UpdateRewardData(int eloDelta, int versusCoins); // of a battle
    void UpdateManualRefreshmatchMakingCount(int count) { manualMatchmakingRefreshCount = count; }
    void ResetManualmatchMakingRefreshCount(); // the next choice of opponents costs as little as the first
    void ResetEarnedVSC() { earnedVersusCoins = 0; }
    void UpdateWrestlerData(const Ptr<WrestlerItem>& wrestler); // takes the place of an earlier form of the same superstar

    bool HasInvalidWrestlerInDefensives() const; // lent by a subscription that has ended
    bool HasInvalidWrestlerInOffensive() const;  // may not fight now
    void ReplaceInvalidWrestlerInOffensive();    // and tells the server

    std::string LeagueID() const;      // empty without a league
    int CoinLimitOfDailyClaim() const; // which the claim fills up; 0 where it brings none

    std::string tourneyID, playerName;
    int elo = 0, rank = 999;
    int earnedVersusCoins = 0; // in this period
    uint32_t lastAttend = 0;
    int manualMatchmakingRefreshCount = 0;
    List<Ptr<LKOpponentData>> opponents;
    List<Ptr<WrestlerItem>> defensiveSS, offensiveSS; // by slot; a free one is empty
    Ptr<VersusLeagueData> versusLeague;
    int odv = 0;
    uint32_t nextMatchmakingRefreshTime = 0; // Unix seconds of the server

private:
    Ptr<VersusTourneyItemData> Tourney() const; // the first of all for an unknown id
    void ReadOffence(const Value& ids);
};
