#include "superstars/shards/ShardConversionPopupController.h"

#include "superstars/shards/ShardConvertTabController.h"
#include "superstars/shards/ShardsSeekingController_R56.h"

DESCRIBE(ShardConversionPopupController) {}
