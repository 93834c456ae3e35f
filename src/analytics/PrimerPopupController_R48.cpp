#include "analytics/PrimerPopupController_R48.h"

DESCRIBE(PrimerPopupController_R48) {}
