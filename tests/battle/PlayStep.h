#pragma once
#include "battle/session/BattleMessages.h"
#include "tests/support/TestRun.h"

// Has one step shown as if the battle server had sent it, and runs the game until its presenter says that it was; fails after
// `seconds`. No server and no session are needed:
//
//     PlayStep(*this, Steps::FillBoard, "1,2,4,8,16,32,1,2, ...");
void PlayStep(TestRun& run, Steps step, const std::string& data = {}, double seconds = 20);
