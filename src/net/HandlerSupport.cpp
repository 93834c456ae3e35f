#include "app/home/BottomMenuController.h"
#include "app/profile/PlayerReports.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/InputLock.h"
#include "engine/core/Reset.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"

// What the hub keeps and does for the message handlers of several features.

// The next session may be another player's.
static const OnReload s_reset([] {
    ICMultiplayer::tournamentPlayerDataList.clear();
    ICMultiplayer::lastPVPBattleReward = nullptr;
});

Routine ICMultiplayer::CoWaitPlayerDataInitDone(
    std::string id, int64_t delta, int64_t amount, Ptr<LKAnalyticsTransaction> transaction, std::optional<double> eventValue)
{
    while (!SpindleSessionManager::Instance()->IsPlayerDataInitDone) co_await NextFrame();
    LKAnalyticsManager::TrackCurrencyTransaction(id, delta, amount, transaction, eventValue);
}

Routine ICMultiplayer::BackToHomeScreenRoutine()
{
    while (InputLock::IsLocked()) co_await NextFrame();
    BottomMenuController::Instance()->BackToHomeMenu();
}

Ptr<LKTournamentPlayerData> ICMultiplayer::LastTournamentPlayerData()
{
    const PVPHubController* screen = PVPHubController::HasInstance() ? PVPHubController::Instance().get() : nullptr;
    if (screen && screen->CurrentTournamentPlayerData) return screen->CurrentTournamentPlayerData;
    if (tournamentPlayerDataList.empty()) return nullptr;

    Ptr<VersusTourneyItemData> tourney = screen ? screen->CurrentTournament : nullptr;
    if (!tourney) {
        const List<Ptr<VersusTourneyItemData>> active = VersusTourneyDataManager_R36::Instance().GetActiveTournaments();
        if (active.empty()) return nullptr;
        tourney = active[0];
    }
    return tournamentPlayerDataList.Find([&](const Ptr<LKTournamentPlayerData>& record) { return record->tourneyID == tourney->ID; });
}
