#include "factions/home/FactionHomeController_r47.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FactionHomeController_r47) {}

void FactionHomeController_r47::PopulateBossTab(bool fromFindRoom) { NOT_BUILT(); }

void FactionHomeController_r47::Setup() { NOT_BUILT(); }
