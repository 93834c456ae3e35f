#include "factions/boss/BossLeaderboardData.h"

#include "data/FlatTable.h"
#include "data/tables/BossLeaderboard_generated.h"

FLAT_TABLE(0, BossLeaderboardDataManager, "db_BossLeaderboard.bin", BossLeaderboardFlatBuffer, ID)

void BossLeaderboardData::Populate(const BossLeaderboardFlatBufferDataRaw& raw)
{
    MinRank = raw.A0();
    MaxRank = raw.A1();
    Rewards = ListOf(raw.A2());
    FactionWarBoostID = View(raw.A3());
}
