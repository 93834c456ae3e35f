#include "devtools/DebugMenuLoader.h"

DESCRIBE(DebugMenuLoader) {}
