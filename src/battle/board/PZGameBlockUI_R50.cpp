#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PZGameBlockUI_R50) {}

float PZGameBlockUI_R50::GetInterpolatedParamsValue() const
{
    NOT_BUILT();
    return float(NumberOf(gemModifierParam1).value_or(0));
}
