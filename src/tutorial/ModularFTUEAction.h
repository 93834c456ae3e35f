#pragma once
#include "engine/core/Enum.h"

// What may lead the guided way on.
ENUM(ModularFTUEAction, None = 0, skip, onPlayerTurnStart, onOppTurnStart, onScreenLoad, onButtonTap, onDestroyBlockDone, onTap, onSwipeGem,
    onAbilityAnimDone, onWrestlerRecruitFinish)
