// Feuds on servers of the older kind. The game asks nothing of this by itself.
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudRequests.h"
#include "net/RequestBuilder.h"

using Multiplayer::ExecuteWithBlocking;

// The feud of which ranks can be asked for; empty between two of them.
static std::string RunningFeud(const FactionFeudManager& feuds)
{
    const FactionFeudManager::State state = feuds.curState();
    return state == FactionFeudManager::Active || state == FactionFeudManager::Searching ? feuds.curFactionFeud->ID : "";
}

void FactionFeudManager::GetFactionFeudFromServer() { ExecuteWithBlocking(Multiplayer::GetFactionFeud()); }
void FactionFeudManager::GetFactionFeudPlayerRoster()
{
    if (curFactionFeud) ExecuteWithBlocking(Multiplayer::GetIndividualFeudRosters(curFactionFeud->ID));
}
void FactionFeudManager::GetFactionFeudLeaderboard()
{
    const std::string feud = RunningFeud(*this);
    ExecuteWithBlocking(feud.empty() ? Multiplayer::GetPreviousFactionFeudLeaderboard() : Multiplayer::GetFactionFeudLeaderboard(feud));
}
void FactionFeudManager::GetFactionFeudUserLeaderboard()
{
    const std::string feud = RunningFeud(*this);
    ExecuteWithBlocking(
        feud.empty() ? Multiplayer::GetPreviousFactionFeudUserLeaderboard() : Multiplayer::GetFactionFeudUserLeaderboard(feud));
}
void FactionFeudManager::GetPendingTeamFromServer() { ExecuteWithBlocking(Multiplayer::GetPendingTeamData()); }
void FactionFeudManager::RetrieveTeamData(const std::string& teamId) { ExecuteWithBlocking(Multiplayer::GetTeamData(teamId)); }
void FactionFeudManager::RetrievePlayerTeamData() { ExecuteWithBlocking(Multiplayer::GetPlayerTeamData()); }
