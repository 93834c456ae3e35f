#include "app/startup/LoadingScreenController.h"

DESCRIBE(LoadingScreenController) { SCENE("LoadingScreen"); }
