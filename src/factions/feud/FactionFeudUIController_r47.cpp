#include "factions/feud/FactionFeudUIController_r47.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FactionFeudUIController_r47) {}

std::string FactionFeudUIController_r47::GetCurrentRouteFromDisplayMode() const
{
    NOT_BUILT();
    return {};
}
