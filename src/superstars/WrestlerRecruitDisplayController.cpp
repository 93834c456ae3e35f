#include "superstars/WrestlerRecruitDisplayController.h"

DESCRIBE(WrestlerRecruitDisplayController) {}
