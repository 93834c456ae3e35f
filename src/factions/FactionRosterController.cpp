#include "factions/FactionRosterController.h"
#include "engine/core/NotBuilt.h"

std::string FactionRosterController::GetTimeAgo(const DateTime&)
{
    NOT_BUILT();
    return "";
}
