#include "app/home/MoreMenuController.h"

DESCRIBE(MoreMenuController) {}
