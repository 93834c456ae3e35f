#pragma once
#include "core/Singleton.h"

// The live connection of the boss lobby.
class FBLobbySocketManager : public Singleton<FBLobbySocketManager> {
    COMPONENT(FBLobbySocketManager, Singleton<FBLobbySocketManager>)
public:
    void Init();
};
