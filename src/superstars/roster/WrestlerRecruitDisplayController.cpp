#include "superstars/roster/WrestlerRecruitDisplayController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(WrestlerRecruitDisplayController) {}

void WrestlerRecruitDisplayController::AddDeeplinkEvent(const std::string&) { NOT_BUILT(); }
