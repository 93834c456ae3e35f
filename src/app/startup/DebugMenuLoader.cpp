#include "app/startup/DebugMenuLoader.h"

DESCRIBE(DebugMenuLoader) {}
