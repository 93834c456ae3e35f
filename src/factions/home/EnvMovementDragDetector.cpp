#include "factions/home/EnvMovementDragDetector.h"

DESCRIBE(EnvMovementDragDetector) {}
