#include "gacha/boxes/SortTypeTileScript_r32.h"

#include "ui/text/ZQXText.h"

DESCRIBE(SortTypeTileScript_r32) { FIELDS(rewardLeftText) }
