#include "superstars/mentors/ChangeMentorScreen_R49.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(ChangeMentorScreen_R49) {}

void ChangeMentorScreen_R49::Show() { NOT_BUILT(); }
void ChangeMentorScreen_R49::OnEquipOrUnequipBeltMEE(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
void ChangeMentorScreen_R49::OnUpdateEntourageOrRemoveTrainee(const std::string&) { NOT_BUILT(); }
