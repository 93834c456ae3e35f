#include "gacha/boxes/SBGPullRoomController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(SBGPullRoomController) {}

void SBGPullRoomController::Setup() { NOT_BUILT(); }
void SBGPullRoomController::EnableCameraAndCanvas(bool) { NOT_BUILT(); }
