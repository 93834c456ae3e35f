#include "items/posters/MomentPosterInventoryController_R57.h"

DESCRIBE(MomentPosterInventoryController_R57) {}
