#include "gacha/OpenSingleGachaController.h"

DESCRIBE(OpenSingleGachaController) { SCENE("FrontEndScene"); }
