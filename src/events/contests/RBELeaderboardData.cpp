#include "events/contests/RBELeaderboardData.h"

#include "data/ProtoTable.h"
#include "data/tables/RBELeaderboardsProtobuf.pb.h"
#include "ui/text/Grouped.h"

BATCH_TABLE(59, RBELeaderboardDataManager, "db_RBELeaderboards.data", TableFormat::Protobuf)

using Bracket = RBELeaderboardData::Bracket;

std::string RBELeaderboardEntry::GetLeaderboardRankRangeString() const
{
    const std::string first = Grouped(LeaderboardMin);
    return LeaderboardMin == LeaderboardMax ? first : first + "~" + Grouped(LeaderboardMax);
}

Bracket RBELeaderboardData::GetCurrentLeaderboardEntry(int rank) const
{
    return LeaderboardEntries.Find(
        [&](const Bracket& bracket) { return bracket->LeaderboardMin <= rank && rank <= bracket->LeaderboardMax; });
}

Bracket RBELeaderboardData::GetNextLeaderboardEntry(int rank) const
{
    const Bracket current = GetCurrentLeaderboardEntry(rank);
    const auto isBetter = [&](const Bracket& bracket) { return !current || bracket->LeaderboardMin < current->LeaderboardMin; };
    const auto found = std::find_if(LeaderboardEntries.rbegin(), LeaderboardEntries.rend(), isBetter);
    return found == LeaderboardEntries.rend() ? nullptr : *found;
}

RBELeaderboardEntry& RBELeaderboardDataManager::AddBracket(std::string_view leaderboardID)
{
    const Bracket bracket = New<RBELeaderboardEntry>();
    bracket->LeaderboardID = leaderboardID;
    RowFor(leaderboardID).AddLeaderboardEntry(bracket);
    return *bracket;
}

void RBELeaderboardDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    const auto list = ReadProto<RBELeaderboardsProto>(*bytes);
    for (const RBELeaderboardsDataRaw& raw : list.items()) {
        RBELeaderboardEntry& bracket = AddBracket(raw.rbeleaderboardid());
        bracket.LeaderboardMin = raw.leaderboardmin();
        bracket.LeaderboardMax = raw.leaderboardmax();
        bracket.AddRewardEntry(raw.leaderboardrewards());
    }
}

void RBELeaderboardDataManager::ReadRecord(const Record& record)
{
    RBELeaderboardEntry& bracket = AddBracket(record.Text("RBELeaderboardID"));
    COLUMN("LeaderboardMin", bracket.LeaderboardMin)
    COLUMN("LeaderboardMax", bracket.LeaderboardMax)
    bracket.AddRewardEntry(record.Text("LeaderboardRewards"));
}
