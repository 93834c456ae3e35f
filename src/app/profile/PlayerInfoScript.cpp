#include "app/profile/PlayerInfoScript.h"

#include "campaign/PVEManager_R46.h"

DESCRIBE(PlayerInfoScript) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

PlayerSaveData::PlayerSaveData()
    : PlayerData(New<LKPlayerData>()), ResourcesData(New<LKResourceData>()), TournamentData(New<LKTournamentData>()), PVEProgressionData(New<LKPVEProgressionData>()),
      PVEManager_R46(New<::PVEManager_R46>())
{
}
