#include "factions/boss/SetupBossModeScreenController_R53.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(SetupBossModeScreenController_R53) {}

void SetupBossModeScreenController_R53::Setup() { NOT_BUILT(); }
void SetupBossModeScreenController_R53::UpdateSetupFBPlayerStatus(const std::string& data) { NOT_BUILT(); }
void SetupBossModeScreenController_R53::PrepareToClose() { NOT_BUILT(); }
