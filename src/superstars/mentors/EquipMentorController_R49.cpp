#include "superstars/mentors/EquipMentorController_R49.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(EquipMentorController_R49) {}

void EquipMentorController_R49::ShowEquipMentor(const Ptr<WrestlerItem>&, bool, Callback<>) { NOT_BUILT(); }
