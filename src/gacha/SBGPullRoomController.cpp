#include "gacha/SBGPullRoomController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(SBGPullRoomController) {}

void SBGPullRoomController::Setup() { NOT_BUILT(); }
