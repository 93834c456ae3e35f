#include "pvp/PVPOffensiveSSController.h"

DESCRIBE(PVPOffensiveSSController) {}
