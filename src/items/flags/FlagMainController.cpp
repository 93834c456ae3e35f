#include "items/flags/FlagMainController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FlagMainController) {}

std::string FlagMainController::GetSlotName()
{
    NOT_BUILT();
    return {};
}
