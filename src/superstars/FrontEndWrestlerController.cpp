#include "superstars/FrontEndWrestlerController.h"

DESCRIBE(FrontEndWrestlerController) {}
