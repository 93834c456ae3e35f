#pragma once
#include "core/Singleton.h"

// The pause menu of a battle.
class BattlePauseController : public Singleton<BattlePauseController> {
    COMPONENT(BattlePauseController, Singleton<BattlePauseController>)
public:
    bool PauseMenuOpen = false;
};
