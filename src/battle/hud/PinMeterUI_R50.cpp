#include "battle/hud/PinMeterUI_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PinMeterUI_R50) {}

void PinMeterUI_R50::FreezeForAbilityUsage() { NOT_BUILT(); }
