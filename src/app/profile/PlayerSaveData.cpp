#include "app/profile/PlayerSaveData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "campaign/PVEManager_R46.h"

PlayerSaveData::PlayerSaveData()
    : PlayerData(New<LKPlayerData>()),
      ResourcesData(New<LKResourceData>()),
      TournamentData(New<LKTournamentData>()),
      PVEProgressionData(New<LKPVEProgressionData>()),
      PVEManager_R46(New<::PVEManager_R46>())
{
}

void PlayerSaveData::LoadFromDict(const Value& document)
{
    auto read = [&](std::string_view key, auto& record) {
        const Value* section = document.Find(key);
        if (section && !section->IsNull()) record.LoadFromDict(*section);
    };
    read("PlayerData", *PlayerData);
    read("ResourceData", *ResourcesData);
    read("TournamentData", *TournamentData);
    read("PVEProgressionData", *PVEProgressionData);
}

void PlayerSaveData::LoadFromDict_New(const Value& playerData) { PlayerData->LoadFromDict_New(playerData); }
