#include "items/belts/TitlesTabController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(TitlesTabController) {}

void TitlesTabController::Populate(bool) { NOT_BUILT(); }
void TitlesTabController::SetBeltSeen() { NOT_BUILT(); }
