#include "battle/fight/WrestlerModel.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(WrestlerModel) {}

void WrestlerModel::OnCreated() {}
