#include "factions/FactionHomeController_r47.h"

DESCRIBE(FactionHomeController_r47) {}
