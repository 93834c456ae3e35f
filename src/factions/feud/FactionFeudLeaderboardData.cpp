#include "factions/feud/FactionFeudLeaderboardData.h"

#include "data/ProtoTable.h"
#include "data/tables/FactionWarsLeaderboardsProtobuf.pb.h"
#include "engine/core/Text.h"

TABLE(FactionFeudLeaderboardDataManager, "db_FactionWarsLeaderboards.data", TableFormat::Protobuf)

// Each record is a tier. "^" means the leaderboard of the record before; a leaderboard may also go on further down.
void FactionFeudLeaderboardDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    const auto list = ReadProto<FactionWarsLeaderboardsProto>(*bytes);
    Ptr<FactionFeudLeaderboardData> current;
    for (const FactionWarsLeaderboardsDataRaw& raw : list.items()) {
        if (raw.leaderboardid() != "^") current = Find([&](const Row& row) { return row.ID == raw.leaderboardid(); });
        if (!current && raw.leaderboardid() != "^") {
            Row& row = MakeRow();
            row.ID = raw.leaderboardid();
            row.gate = raw.gate();
            AddRow(row, {.emptyIsId = true});
            current = GetDatabase().back();
        }
        if (current)
            current->Tiers.Add({.MinimumRank = raw.minimumrank(),
                .TrophyID = raw.trophyreward(),
                .rewards = raw.tierseasonendreward().empty() ? RewardTexts() : Split(raw.tierseasonendreward(), ';')});
    }
}

const FactionFeudLeaderboardTierData* FactionFeudLeaderboardData::GetTier(int rank) const
{
    const FactionFeudLeaderboardTierData* reached = nullptr;
    for (const FactionFeudLeaderboardTierData& tier : Tiers)
        if (rank >= std::max(tier.MinimumRank, 1)) reached = &tier;
    return reached;
}
