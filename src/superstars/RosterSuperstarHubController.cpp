#include "superstars/RosterSuperstarHubController.h"

DESCRIBE(RosterSuperstarHubController) {}
