#include "app/home/FrontEndCameraController.h"

DESCRIBE(FrontEndCameraController) { SCENE("FrontEndScene"); }
