#include "gacha/GachaContainerTileScript.h"

DESCRIBE(GachaContainerTileScript) {}
