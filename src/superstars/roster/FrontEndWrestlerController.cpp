#include "superstars/roster/FrontEndWrestlerController.h"

DESCRIBE(FrontEndWrestlerController) {}
