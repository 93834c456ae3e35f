#pragma once
#include "core/Singleton.h"

class PlayerRankupController;

// Makes the panel that celebrates a new rank when it is needed.
class PlayerRankupControllerLoader : public Singleton<PlayerRankupControllerLoader> {
    COMPONENT(PlayerRankupControllerLoader, Singleton<PlayerRankupControllerLoader>)
public:
    const Ref<PlayerRankupController>& GetController();
    void DestroyController();

    Ref<PlayerRankupController> theController;
    std::string prefabName = "Prefabs/UI_PlayerRankup";
};
