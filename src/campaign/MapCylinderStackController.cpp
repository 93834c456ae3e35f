#include "campaign/MapCylinderStackController.h"

DESCRIBE(MapCylinderStackController) {}
