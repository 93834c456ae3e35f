#include "superstars/roster/RosterAnimHolder.h"

DESCRIBE(RosterAnimHolder) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }
