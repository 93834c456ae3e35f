/*
 * Gives MomentPosterInventoryController_R57 a DESCRIBE block with nothing in it.
 */
#include "items/MomentPosterInventoryController_R57.h"

DESCRIBE(MomentPosterInventoryController_R57) {}
