#pragma once
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "core/Singleton.h"

// What is saved of the player.
class PlayerSaveData {
public:
    Ptr<LKPlayerData> PlayerData = New<LKPlayerData>();
    Ptr<LKResourceData> ResourcesData = New<LKResourceData>();
};

// The player's profile.
class PlayerInfoScript : public Singleton<PlayerInfoScript> {
    COMPONENT(PlayerInfoScript, Singleton<PlayerInfoScript>)
public:
    // Shorter for what nearly everybody asks for.
    static LKPlayerData& Player() { return *Instance()->SaveData->PlayerData; }
    static LKResourceData& Resources() { return *Instance()->SaveData->ResourcesData; }
    static GameStateData& State() { return *Instance()->StateData; }

    // "2d 04h", "05m 10s": the two largest units that are left of so many seconds.
    static std::string BuildSeasonDaysString(int64_t seconds);

    bool HasTorvoQuest(); // the quest line of new players still runs
    void SaveLK();

    Ptr<PlayerSaveData> SaveData = New<PlayerSaveData>();
    Ptr<GameStateData> StateData = New<GameStateData>();
    bool IsInitialized = false;
};
