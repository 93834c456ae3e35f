#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class LKPlayerData;
class LKPVEProgressionData;
class LKResourceData;
class PVEManager_R46;

// Where the player stands between the tournaments.
class LKTournamentData {
public:
    void LoadFromDict(const Value& section);

    std::string CurrentChapter; // the versus league
};

// Everything that belongs to the player. A part of it is saved with the server as one document (see ProfileDocument.cpp).
class PlayerSaveData {
public:
    static constexpr int PLAYERINFO_VERSION = 1;

    PlayerSaveData();
    void LoadFromDict(const Value& document);
    void LoadFromDict_New(const Value& playerData);

    int version = 0;
    Ptr<LKPlayerData> PlayerData;
    Ptr<LKResourceData> ResourcesData;
    Ptr<LKTournamentData> TournamentData;
    Ptr<LKPVEProgressionData> PVEProgressionData;
    Ptr<::PVEManager_R46> PVEManager_R46;
};
