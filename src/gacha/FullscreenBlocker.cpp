#include "gacha/FullscreenBlocker.h"

DESCRIBE(FullscreenBlocker) {}
