#include "battle/hud/PinMeterUI_R50.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Reset.h"

static const OnReload s_reset([] { PinMeterEvent::onPlayerHPChange.Clear(); });

DESCRIBE(PinMeterUI_R50) {}

void PinMeterUI_R50::FreezeForAbilityUsage() { NOT_BUILT(); }
