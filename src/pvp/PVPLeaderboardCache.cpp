#include "pvp/PVPLeaderboardCache.h"

#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKLeaderboard.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusTourneyItemData.h"

using Type = ICMPMessageType;

Ptr<LKLeaderboard> LKLeaderboard::Read(const Value& payload)
{
    if (!payload.IsMap() || !payload["lb"].IsList()) return nullptr;
    const auto board = New<LKLeaderboard>();
    board->myrank = TFUtils::LoadInt(payload, "my_rank");
    for (const Value& row : payload["lb"].List())
        Guarded("a row of the ranks", [&] {
            const auto entry = New<LKLeaderboardEntry>();
            entry->playername = TFUtils::LoadString(row, "name");
            entry->rank = TFUtils::LoadInt(row, "rank");
            entry->rankpoint = TFUtils::LoadInt(row, "elo");
            entry->alliancename = TFUtils::LoadString(row, "alliance_name", "");
            entry->isPlayer = entry->rank == board->myrank;
            board->leaderboard.Add(entry);
        });
    return board;
}

void PVPLeaderboardCache::ApplyRankDelta(std::string_view tourneyID, const List<Ptr<LKLeaderboardEntry>>& entries)
{
    PVPLeaderboardCacheController& boards = s_tourneys.Make(tourneyID);
    Ranks& ranks = mLeaderboardCurType == LeaderboardType::Faction ? boards.faction : boards.global;
    List<Ptr<LKLeaderboardEntry>> added;
    for (const Ptr<LKLeaderboardEntry>& entry : entries) {
        int* known = ranks.Find(entry->playername);
        entry->rankpointdelta = known ? *known - entry->rank : 0;
        if (known) *known = entry->rank;
        else added.Add(entry);
    }
    if (added.size() + ranks.size() > capacity) {
        size_t excess = added.size() + ranks.size() - capacity;
        ranks.RemoveIf([&](const std::string&, int) { return excess > 0 && excess--; });
    }
    for (const Ptr<LKLeaderboardEntry>& entry : added) ranks.Set(entry->playername, entry->rank);
}

static void ProcessGetVersusLeaderboard(MessageCursor data)
{
    const Ptr<LKLeaderboard> board = LKLeaderboard::Read(data.Current());
    if (!board) return;
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const std::string tourney = hub && hub->CurrentTournament ? hub->CurrentTournament->ID : "";
    PVPLeaderboardCache::ApplyRankDelta(tourney, board->leaderboard);
    ICMultiplayerEvent::onProcessVersusLeaderboard(board);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_VERSUS_LEADERBOARD, Granted(ProcessGetVersusLeaderboard));
    // Nobody asks for these, but the server may still send them.
    hub.On(Type::TOURNAMENT_LEADERBOARD, ICMultiplayer::ReportRefusal);
    for (const Type type : {Type::USER_LEADERBOARD, Type::GLOBAL_LEADERBOARD, Type::FACTION_LEADERBOARD})
        hub.On(type, [](Type, MessageCursor) {});
});
