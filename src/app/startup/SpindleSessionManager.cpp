#include "app/startup/SpindleSessionManager.h"

DESCRIBE(SpindleSessionManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }
