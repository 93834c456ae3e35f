#include "store/HomeOffersPopupController.h"

DESCRIBE(HomeOffersPopupController) {}
