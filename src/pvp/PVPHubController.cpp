#include "pvp/PVPHubController.h"

DESCRIBE(PVPHubController)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}
