#include "battle/rules/LinkBonusController.h"

DESCRIBE(LinkBonusController) {}
