#include "pvp/LKTournamentPlayerData.h"

#include "core/TFUtils.h"
#include "engine/core/Reset.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"

static const OnReload s_reset([] { LKTournamentPlayerData::Known.clear(); });

LKTournamentPlayerData::LKTournamentPlayerData(const Value& record)
    : tourneyID(TFUtils::LoadString(record, "tourney_id", "")), elo(TFUtils::LoadInt(record, "elo", 0)), earnedVersusCoins(TFUtils::LoadInt(record, "earned_versus_currency", 0))
{
}

Ptr<LKTournamentPlayerData> LKTournamentPlayerData::Last()
{
    if (Known.empty()) return nullptr;
    Ptr<VersusTourneyItemData> tourney = PVPHubController::HasInstance() ? PVPHubController::Instance()->CurrentTournament : nullptr;
    if (!tourney) {
        const List<Ptr<VersusTourneyItemData>> active = VersusTourneyDataManager_R36::Instance().GetActiveTournaments();
        if (active.empty()) return nullptr;
        tourney = active[0];
    }
    return Known.Find([&](const Ptr<LKTournamentPlayerData>& record) { return record->tourneyID == tourney->TourneyID; });
}
