#include "superstars/trainers/RosterSuperstarTrainersController.h"

#include "engine/core/NotBuilt.h"
#include "engine/ui/Text.h"

DESCRIBE(RosterSuperstarTrainersController) { TEMPLATE("Prefabs/frontEnd_ss_trainers"); }
DESCRIBE(RosterSuperstarTrainersController::GemStats) { FIELDS(attack, power, agility, technique, resilience, cheat) }

void RosterSuperstarTrainersController::Populate(Ptr<ScreenInfo>) { NOT_BUILT(); }
void RosterSuperstarTrainersController::OnIntroFinished() {}
List<Ptr<WrestlerItem>> RosterSuperstarTrainersController::GetSetTrainers() const { return {}; }
List<Ptr<WrestlerItem>> RosterSuperstarTrainersController::GetSelectedTrainers() const { return {}; }
bool RosterSuperstarTrainersController::AnyTrainerUnset() const { return false; }
void RosterSuperstarTrainersController::OnTrainerSelect(RosterSuperstarTrainerTileController&) { NOT_BUILT(); }
void RosterSuperstarTrainersController::OnTrainerSet() { NOT_BUILT(); }
void RosterSuperstarTrainersController::UpdateMentorTitle() { NOT_BUILT(); }
void RosterSuperstarTrainersController::OnHideTrainersInfo() { NOT_BUILT(); }
Ref<SceneObject> RosterSuperstarTrainersController::GetTrainerSlotObject(int) const { return nullptr; }
Ref<SceneObject> RosterSuperstarTrainersController::GetTrainerSetObject(int) const { return nullptr; }
List<Ref<SceneObject>> RosterSuperstarTrainersController::GetBuffedObject() const { return {}; }
