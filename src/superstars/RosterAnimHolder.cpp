#include "superstars/RosterAnimHolder.h"

DESCRIBE(RosterAnimHolder)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}
