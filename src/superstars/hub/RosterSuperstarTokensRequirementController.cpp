#include "superstars/hub/RosterSuperstarTokensRequirementController.h"

DESCRIBE(RosterSuperstarTokensRequirementController) {}
