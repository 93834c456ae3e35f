#include "pvp/LKTournamentPlayerData.h"

#include "core/TFUtils.h"

LKTournamentPlayerData::LKTournamentPlayerData(const Value& record)
    : tourneyID(TFUtils::LoadString(record, "tourney_id", "")),
      elo(TFUtils::LoadInt(record, "elo", 0)),
      earnedVersusCoins(TFUtils::LoadInt(record, "earned_versus_currency", 0))
{
}

// The league stays until the server tells the next standing.
void LKTournamentPlayerData::UpdateRewardData(int eloDelta, int versusCoins)
{
    elo += eloDelta;
    earnedVersusCoins += versusCoins;
}
