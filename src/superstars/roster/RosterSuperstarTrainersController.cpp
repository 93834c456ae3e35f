/*
 * Gives the trainers component an empty description and defines a query.
 */
#include "superstars/roster/RosterSuperstarTrainersController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(RosterSuperstarTrainersController) {}

bool RosterSuperstarTrainersController::AnyTrainerUnset()
{
    NOT_BUILT();
    return false;
}
