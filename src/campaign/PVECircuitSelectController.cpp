#include "campaign/PVECircuitSelectController.h"

DESCRIBE(PVECircuitSelectController) {}
