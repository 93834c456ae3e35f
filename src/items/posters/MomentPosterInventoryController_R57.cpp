#include "items/posters/MomentPosterInventoryController_R57.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MomentPosterInventoryController_R57) {}

void MomentPosterInventoryController_R57::Populate(bool) { NOT_BUILT(); }
void MomentPosterInventoryController_R57::CheckAutoConvertTokenToCoin() { NOT_BUILT(); }
void MomentPosterInventoryController_R57::OnFocus() { NOT_BUILT(); }
void MomentPosterInventoryController_R57::OnFocus(const std::string&) { NOT_BUILT(); }
