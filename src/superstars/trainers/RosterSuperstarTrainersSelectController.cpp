#include "superstars/trainers/RosterSuperstarTrainersSelectController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RosterSuperstarTrainersSelectController) {}

void RosterSuperstarTrainersSelectController::Setup() { NOT_BUILT(); }
Ref<SceneObject> RosterSuperstarTrainersSelectController::GetOnBoardingTrainerTarget(std::string_view, std::string&) const
{
    NOT_BUILT();
    return nullptr;
}
