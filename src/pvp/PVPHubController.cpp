#include "pvp/PVPHubController.h"
#include "engine/core/NotBuilt.h"
#include "pvp/VersusTourneyItemData.h"

DESCRIBE(PVPHubController) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool PVPHubController::HasVersusData()
{
    NOT_BUILT();
    return true;
}
bool PVPHubController::IsTournamentMark(std::string_view)
{
    NOT_BUILT();
    return false;
}
std::string PVPHubController::TournamentName() const { return CurrentTournament ? CurrentTournament->DisplayName : ""; }
int PVPHubController::LastElo() const
{
    NOT_BUILT();
    return 0;
}
void PVPHubController::StartVSCResetTimers() { NOT_BUILT(); }
