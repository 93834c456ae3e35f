#include "gacha/GachaDetailController_r7.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(GachaDetailController_r7) {}

std::string GachaDetailController_r7::EventName() const
{
    NOT_BUILT();
    return {};
}
